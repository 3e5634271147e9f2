import type { TextInputProps } from 'react-native'

import type { Currency } from '@/lib/records'
import { currencySymbol } from '@/lib/text/format'
import { fieldBox, FramedInput, InputFrame } from '@/ui/fields/InputFrame'
import { FONT_SCALE_CAP } from '@/ui/Text'
import { themedStyles } from '@/ui/theme'

/** Lets the screen show its «Готово» over a number pad. */
export type DoneProps = Pick<TextInputProps, 'onFocus' | 'onBlur'>

interface Props extends DoneProps, Pick<TextInputProps, 'value' | 'onChangeText'> {
  label: string
  currency: Currency
}

/** A share or a price at the end of its row. */
export function MoneyField({ label, currency, ...input }: Props) {
  const styles = useStyles()
  return (
    <InputFrame style={styles.box}>
      <FramedInput
        {...input}
        aria-label={label}
        placeholder={currencySymbol(currency)}
        keyboardType="decimal-pad"
        // Any larger, and the box hides the beginning of a sum.
        maxFontSizeMultiplier={FONT_SCALE_CAP}
        style={styles.input}
      />
    </InputFrame>
  )
}

const useStyles = themedStyles(theme => ({
  box: { ...fieldBox(theme), width: 104, height: 46, paddingHorizontal: 12 },
  input: { textAlign: 'right' },
}))
