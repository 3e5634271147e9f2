/** The buttons that settle: which of them is at work, and the question before a declaration is taken back. */
import { useState } from 'react'

import { useBusy } from '@/lib/async/useBusy'
import type { UndoKind } from '@/lib/bills/api'
import type { TransferRow } from '@/lib/bills/settlement'
import { hasChangedSince } from '@/lib/client/changes'
import { isOfflineNow } from '@/lib/client/network'
import { nextMoment } from '@/lib/client/requests'
import { ifAnswered } from '@/lib/client/whatBecameOf'
import { useQuestion } from '@/ui/sheets/useQuestion'

import { useMeant } from '../shared/useMeant'
import { undoQuestion } from './cardTexts'
import { confirmRow, doRevert, offsetAll, settleWith } from './settling'
import type { useBills } from './useBills'

export type Settling = ReturnType<typeof useSettling>

export function useSettling(
  activityId: string,
  { tally, askedAt, nameOf, reload, renew }: ReturnType<typeof useBills>,
) {
  const question = useQuestion()
  const [isBusy, whileBusy] = useBusy()
  const [confirmingId, setConfirmingId] = useState<string>()
  const party = { activityId, me: tally.me }
  const { meant, forget, refusals } = useMeant(tally.owe.length > 0 ? tally.owe : undefined, askedAt)

  /** The button spins until the new sums are there: the old ones would invite a second press. */
  async function reloadAfter(run: Promise<void>): Promise<void> {
    const pressedAt = nextMoment()
    // What is pressed without a network never leaves, and changes nothing.
    const wasOffline = isOfflineNow()
    await run
    const mayDiffer = hasChangedSince(pressedAt) && !(await wasOffline)
    await ifAnswered<unknown>(mayDiffer ? renew() : reload())
  }

  const settle = (run: Promise<void>) => whileBusy(() => reloadAfter(run))

  async function pay(): Promise<void> {
    if (await settleWith(party, meant() ?? [])) forget()
  }

  async function confirm(row: TransferRow): Promise<void> {
    if (confirmingId) return
    setConfirmingId(row.userId)
    await reloadAfter(confirmRow(party, row))
    setConfirmingId(undefined)
  }

  return {
    isBusy,
    refusals,
    confirmingId,
    pay: () => settle(pay()),
    offset: () => settle(offsetAll(party, tally.even)),
    confirm,
    askToUndo: (kind: UndoKind, row: TransferRow) =>
      question.ask({
        ...undoQuestion(kind, row, nameOf(row.userId)),
        onConfirm: () => reloadAfter(doRevert(party, kind, row)),
      }),
    sheet: question.sheet,
  }
}
