/** Whether a bill's participant has paid their share. */
import { View } from 'react-native'

import type { PayState } from '@/lib/bills/settlement'

import { Text } from '../Text'
import { SHAPE, TEXT, themedStyles } from '../theme'

/**
 * `satisfies` makes a new `PayState` without a text here a type error, while the keys stay known
 * to callers.
 */
export const PAY_STATE_TEXT = {
  paid: 'оплачено',
  pending: 'ждёт подтверждения',
  unpaid: 'не оплачено',
} satisfies Record<PayState, string>

/**
 * Paid is filled with light text and unpaid has a dashed frame. Pending matches neither condition,
 * so it keeps the plain solid frame.
 */
export function StatusPill({ state }: { state: PayState }) {
  const styles = useStyles()
  return (
    <View style={[styles.pill, state === 'paid' && styles.paid, state === 'unpaid' && styles.unpaid]}>
      <Text style={[styles.text, state === 'paid' && styles.paidText]}>{PAY_STATE_TEXT[state]}</Text>
    </View>
  )
}

/**
 * `paid` and `unpaid` override parts of `pill`, so they must come after it in the style array.
 */
const useStyles = themedStyles(theme => ({
  pill: {
    paddingVertical: 3,
    paddingHorizontal: 10,
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.ink,
  },
  paid: { backgroundColor: theme.ink },
  unpaid: { borderStyle: 'dashed' },
  text: TEXT.badge(theme),
  paidText: { color: theme.bg },
}))
