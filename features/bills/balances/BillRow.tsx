/*
 * Draws one bill as a pressable row: the title above who paid and how the bill is split, with the
 * formatted amount beside them. A press hands the bill's id to the caller, which also decides the
 * selection, as the row keeps no state.
 */
import { View } from 'react-native'

import type { Bill } from '@/lib/records'
import { formatMoney } from '@/lib/text/format'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedRow, TEXT, themedStyles } from '@/ui/theme'

import { splitText, titleOf } from '../shared/billRules'

interface Props {
  bill: Bill
  payerName: string
  /** Whether it stands in the pane; undefined where there is none. */
  isSelected?: boolean
  onOpen: (billId: string) => void
}

/**
 * An undefined isSelected leaves aria-selected unset, whereas false tells assistive technology of
 * a choice that is not made.
 */
export function BillRow({ bill, payerName, isSelected, onOpen }: Props) {
  const styles = useStyles()
  return (
    <Pressable
      label={null}
      aria-selected={isSelected}
      onPress={() => onOpen(bill.id)}
      style={({ pressed }) => [styles.row, (pressed || isSelected) && styles.marked]}
    >
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.title}>
          {titleOf(bill)}
        </Text>
        <Text style={styles.detail}>{`оплата: ${payerName}\u00a0· ${splitText(bill)}`}</Text>
      </View>
      <Text style={styles.amount}>{formatMoney(bill.amount, bill.currency)}</Text>
    </Pressable>
  )
}

/**
 * words takes the free width, so a long title is cut short beside the amount.
 */
const useStyles = themedStyles(theme => ({
  row: { ...outlinedRow(theme), marginTop: 10 },
  marked: { backgroundColor: theme.panel },
  words: { flex: 1, gap: 2 },
  title: TEXT.strong(theme),
  detail: TEXT.meta(theme),
  amount: TEXT.sectionTitle(theme),
}))
