import type { TextInputProps } from 'react-native'

import type { Currency } from '@/lib/records'
import { currencySymbol } from '@/lib/text/format'
import { fieldBox, FramedInput, InputFrame } from '@/ui/fields/InputFrame'
import { useTextScale } from '@/ui/Text'
import { themedStyles } from '@/ui/theme'

/** Lets the screen show its «Готово» over a number pad. */
export type DoneProps = Pick<TextInputProps, 'onFocus' | 'onBlur'>

interface Props extends DoneProps, Pick<TextInputProps, 'value' | 'onChangeText'> {
  label: string
  currency: Currency
}

/** Room for 12540,50 in type of the normal size. */
const WIDTH = 104

/** A share or a price at the end of its row. */
export function MoneyField({ label, currency, ...input }: Props) {
  const styles = useStyles()
  const width = WIDTH * useTextScale()
  return (
    <InputFrame style={[styles.box, { width }]}>
      <FramedInput
        {...input}
        aria-label={label}
        placeholder={currencySymbol(currency)}
        keyboardType="decimal-pad"
        style={styles.input}
      />
    </InputFrame>
  )
}

const useStyles = themedStyles(theme => ({
  box: { ...fieldBox(theme), height: 46, paddingHorizontal: 12 },
  input: { textAlign: 'right' },
}))
