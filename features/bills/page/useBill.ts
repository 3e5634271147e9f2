/** One bill with the people on it, and the steps that its debtors and its payer can take. */
import { useState } from 'react'

import { loadPeople } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { changeShare, getBill, hasChangedElsewhere, type ShareStep } from '@/lib/bills/api'
import { payState } from '@/lib/bills/settlement'
import { settleErrorText } from '@/lib/bills/settlementTexts'
import { isGoneOrClosed } from '@/lib/client/api'
import { notifyRefusal } from '@/lib/client/problems'
import { unlessSilent } from '@/lib/client/whatBecameOf'
import type { Bill } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

import { entryOf, shareSum } from '../shared/billRules'
import { warnOfClosedDebt, warnOfNewSum, warnOfOtherSum } from '../shared/otherSum'
import { useMeant } from '../shared/useMeant'
import { usePeople } from '../shared/usePeople'

const TRY_AGAIN = 'Проверьте соединение и нажмите ещё раз.'

export type ShareActions = ReturnType<typeof useBill>['actions']

export function useBill(billId: string) {
  const { state, data, error, askedAt, renew, retry } = useLoad(() => getBill(billId), [billId], {
    onFocus: true,
    hears: ['bills'],
  })
  // Data of an earlier load may still be held when the bill is gone or closed to the viewer; it is
  // withheld then. After other failures it stays on show.
  const bill = isGoneOrClosed(error) ? undefined : data
  const activityId = bill?.activityId ?? ''
  const payer = bill && entryOf(bill, bill.createdBy)
  // A bill names its payer only if they share it, and that of an older service names nobody.
  const members = useLoad(() => loadPeople(activityId), [activityId], {
    enabled: !!activityId && !payer?.name,
    follows: bill,
  })
  const roster = usePeople(bill ? [bill] : [], members)
  /** Whose share each kind of step is working on. */
  const [running, setRunning] = useState<Partial<Record<ShareStep, string>>>({})
  const { meant, forget, refusals } = useMeant(bill, askedAt)

  /** A step is meant for one sum. Another one is named first. */
  async function take(step: ShareStep, userId: string, onFailure: (error: unknown) => void): Promise<void> {
    // One step of a kind runs at a time, whoever it is for; steps of different kinds don't block
    // each other.
    if (running[step]) return
    setRunning(steps => ({ ...steps, [step]: userId }))
    // Gives an empty string when the bill is unknown. Somebody without an entry is asked about
    // with a bare userId.
    const sumOn = (known?: Bill) => (known && shareSum(known, entryOf(known, userId) ?? { userId })) ?? ''
    const sum = sumOn(meant()) || sumOn(bill)
    try {
      // Read afresh right before the step, so that the checks below compare with the stored sum
      // and status and not with what the screen has held.
      const known = await unlessSilent(getBill(billId))
      const state = payState(entryOf(known, userId)?.status)
      const isClosed = step === 'mark-paid' && state === 'paid'
      const isTakenBack = step === 'confirm' && state === 'unpaid'
      const now = sumOn(known)
      const isAsMeant = now === sum
      // If 500 was meant and the bill now says 700, nothing is sent: the meant sum is forgotten,
      // the bill is reloaded and warnOfNewSum names both. A debt already closed, or a payment mark
      // taken back before it was confirmed, stops the step too.
      if (isAsMeant && !isClosed && !isTakenBack) await changeShare(billId, userId, step)
      else forget()
      // Reloaded whether or not the step went out. The sum may have changed between the check and
      // the write, so after mark-paid the stored one is handed on for comparison.
      const stored = sumOn(await renew())
      // A closed debt is told first, even if the sum differs as well. An empty new sum brings no
      // warning.
      if (isClosed) warnOfClosedDebt()
      else if (!isAsMeant && now) warnOfNewSum(sum, now)
      else if (isAsMeant && step === 'mark-paid') warnOfOtherSum(stored, sum)
    } catch (error) {
      // A change made elsewhere is answered with the fresh bill alone, without an error message.
      if (hasChangedElsewhere(error)) await renew()
      else onFailure(error)
    }
    setRunning(steps => ({ ...steps, [step]: undefined }))
  }

  const actions = {
    running,
    refusals,
    markPaid: (me: string) =>
      take('mark-paid', me, error => notifyRefusal('Не удалось отметить оплату', error, TRY_AGAIN)),
    confirm: (userId: string) =>
      take('confirm', userId, error => notifyRefusal('Не удалось подтвердить', error, TRY_AGAIN)),
    settle: (userId: string, name: string) =>
      take('settle', userId, error => {
        // The answer 'refresh' carries no words, so nothing is shown for it.
        const words = settleErrorText(error, name)
        if (words !== 'refresh') notify(words.title, words.body)
      }),
  }

  // The error is passed on even when the bill is withheld, so a screen can tell a refusal from a
  // failed load.
  return { isLoading: state === 'loading', bill, problem: error, roster, retry, actions }
}
