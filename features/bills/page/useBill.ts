/** One bill with the people on it, and the steps that its debtors and its payer can take. */
import { useState } from 'react'

import { loadRoster } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { changeShare, getBill, hasChangedElsewhere, type ShareStep } from '@/lib/bills/api'
import { settleErrorText } from '@/lib/bills/settlementTexts'
import type { Bill } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

import { entryOf, shareSum } from '../shared/billRules'

const TRY_AGAIN = 'Проверьте соединение и нажмите ещё раз.'

export type ShareActions = ReturnType<typeof useBill>['actions']

export function useBill(billId: string) {
  const { state, data, retry, set } = useLoad<Bill | null>(() => getBill(billId), [billId], {
    onFocus: true,
    onResume: true,
  })
  const activityId = data?.activityId ?? ''
  const payer = data && entryOf(data, data.createdBy)
  // A bill names its payer only if they share it, and that of an older service names nobody.
  const { data: roster } = useLoad(() => loadRoster(activityId), [activityId], {
    enabled: !!activityId && !payer?.name,
    revision: data,
  })
  /** Whose share each kind of step is working on. */
  const [running, setRunning] = useState<Partial<Record<ShareStep, string>>>({})

  /** What is shown is out of date after a step: if the bill can't be loaded then, the page says so. */
  const refresh = () => getBill(billId).then(set, () => set(null))

  async function take(step: ShareStep, userId: string, onFailure: (error: unknown) => void): Promise<void> {
    if (running[step]) return
    setRunning(steps => ({ ...steps, [step]: userId }))
    const sumOn = (bill?: Bill | null) => bill && shareSum(bill, entryOf(bill, userId) ?? { userId })
    try {
      // A step is meant for the sum that the screen shows. Another one is shown first.
      if (sumOn(await getBill(billId)) === sumOn(data)) await changeShare(billId, userId, step)
      await refresh()
    } catch (error) {
      if (hasChangedElsewhere(error)) await refresh()
      else onFailure(error)
    }
    setRunning(steps => ({ ...steps, [step]: undefined }))
  }

  const actions = {
    running,
    markPaid: (me: string) => take('mark-paid', me, () => notify('Не удалось отметить оплату', TRY_AGAIN)),
    confirm: (userId: string) => take('confirm', userId, () => notify('Не удалось подтвердить', TRY_AGAIN)),
    settle: (userId: string, name: string) =>
      take('settle', userId, error => {
        const words = settleErrorText(error, name)
        if (words !== 'refresh') notify(words.title, words.body)
      }),
  }

  return { isLoading: state === 'loading', bill: data, roster, retry, actions }
}
