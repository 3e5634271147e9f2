/*
 * Draws one person's line on a bill, with what the viewer may do about it at the right end. The
 * row passes its props on to RowEnd, which picks between a sum, nothing, a confirm button and a
 * status pill. Steps go out through the two callbacks, and `running` comes back to lock the
 * buttons meanwhile.
 */
import { canSettleFor, owesNothing, payState } from '@/lib/bills/settlement'
import type { Bill, BillParticipant } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import type { GridFace } from '@/ui/faces/FaceDot'
import { StatusPill } from '@/ui/pills/StatusPill'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles } from '@/ui/theme'

import { itemsLine, shareSum } from '../shared/billRules'
import { DebtorLine } from '../shared/DebtorLine'
import type { ShareActions } from './useBill'

interface Props {
  bill: Bill
  entry: BillParticipant
  face: GridFace
  /** What the person is called here. */
  name: string
  me: string
  running: ShareActions['running']
  onConfirm: () => unknown
  onSettle: () => void
}

/** One person's share, with the step that the payer can take on it. */
export function ParticipantRow(props: Props) {
  const { bill, entry, face, name, me } = props
  // The payer owes nobody here: their face counts as paid whatever the status says, and their sum
  // stands at the right end instead of among the details.
  const isPayer = entry.userId === bill.createdBy
  return (
    <DebtorLine
      face={{ ...face, name: face.name || '?' }}
      size={36}
      state={isPayer || owesNothing(entry) ? 'paid' : payState(entry.status)}
      name={dotted(entry.userId === me ? 'Вы' : name, isPayer && 'оплата')}
      details={[isPayer ? '' : shareSum(bill, entry), itemsLine(bill, entry.userId)]}
    >
      <RowEnd {...props} />
    </DebtorLine>
  )
}

/**
 * The order of the checks matters: the payer's own row and shares that owe nothing must be out of
 * the way before a status is shown or a step offered.
 */
function RowEnd({ bill, entry, name, me, running, onConfirm, onSettle }: Props) {
  const styles = useStyles()
  const state = payState(entry.status)
  if (entry.userId === bill.createdBy) return <Text style={styles.share}>{shareSum(bill, entry)}</Text>
  if (owesNothing(entry)) return null
  if (bill.createdBy === me && state === 'pending') {
    // The spinner turns only in the row being confirmed, but every confirm button is locked,
    // because useBill ignores a second step of the same kind while one runs.
    return (
      <SecondaryAction
        size="sm"
        label="Подтвердить"
        accessibilityLabel={`Подтвердить оплату: ${name}`}
        loading={running.confirm === entry.userId}
        disabled={!!running.confirm}
        onPress={onConfirm}
      />
    )
  }
  // Whoever can't settle this share sees the same pill, only without the press.
  if (!canSettleFor(bill, me, entry)) return <StatusPill state={state} />
  return (
    <Pressable
      label={`Отметить оплату: ${name}`}
      disabled={!!running.settle}
      hitSlop={10}
      onPress={onSettle}
      style={({ pressed }) => pressed && DIMMED}
    >
      <StatusPill state={state} />
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({ share: TEXT.strong(theme) }))
