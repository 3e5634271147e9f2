/** The top of the form: the amount in large type, and its currency. */
import { useState } from 'react'
import { View } from 'react-native'

import { CURRENCIES, type Currency } from '@/lib/records'
import { currencySymbol } from '@/lib/text/format'
import { FramedInput, InputFrame } from '@/ui/fields/InputFrame'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { Text, useTextScale } from '@/ui/Text'
import { Fonts, PRESSED, raisedPill, SHAPE, TEXT, themedStyles, Type, useTheme } from '@/ui/theme'

import type { DoneProps } from './MoneyField'

export interface AmountRowProps {
  /** Stands in place of the field where the amount is not typed. */
  heading?: string
  amount: string
  onAmount: (text: string) => void
  currency: Currency
  onCurrency: (currency: Currency) => void
  doneProps: DoneProps
}

/** So many characters in type of the normal size have room on a narrow phone. */
const LARGE_FITS = 9

export function AmountRow({ heading, amount, onAmount, currency, onCurrency, doneProps }: AmountRowProps) {
  const styles = useStyles()
  const { ink } = useTheme()
  const [isChoosing, setIsChoosing] = useState(false)
  const symbol = currencySymbol(currency)
  // The first digit of a longer sum would scroll out of sight.
  const isLong = amount.length * useTextScale() > LARGE_FITS
  return (
    <View style={styles.row}>
      {heading ? (
        <Text role="heading" level={2} style={styles.heading}>
          {heading}
        </Text>
      ) : (
        <InputFrame style={styles.frame}>
          <FramedInput
            {...doneProps}
            aria-label={`Сумма, ${symbol}`}
            placeholder="0"
            keyboardType="decimal-pad"
            value={amount}
            onChangeText={onAmount}
            style={[styles.amount, isLong && styles.longAmount]}
          />
        </InputFrame>
      )}
      <Pressable
        label={`Валюта ${currency}`}
        onPress={() => setIsChoosing(true)}
        style={({ pressed }) => [styles.chip, pressed && PRESSED]}
      >
        <Text style={styles.symbol}>{symbol}</Text>
        <Icon name="chevronDown" size={16} color={ink} />
      </Pressable>
      <ActionSheet
        visible={isChoosing}
        onClose={() => setIsChoosing(false)}
        title="Валюта счёта"
        options={CURRENCIES.map(code => ({
          label: `${currencySymbol(code)} ${code}`,
          chosen: code === currency,
          onPress: () => onCurrency(code),
        }))}
      />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12 },
  heading: { ...TEXT.headline(theme), flex: 1 },
  // The digits stand in line with the fields below, and clear of the focus that is drawn around them.
  frame: {
    flex: 1,
    minHeight: 56,
    flexDirection: 'row',
    marginLeft: -6,
    paddingHorizontal: 6,
    borderRadius: SHAPE.radiusField,
  },
  amount: { fontFamily: Fonts.black, fontSize: Type.display },
  longAmount: { fontSize: Type.amount },
  chip: {
    ...raisedPill(theme),
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 14,
  },
  symbol: TEXT.cardTitle(theme),
}))
