/*
 * Shows the viewer's own share as a card whose advice depends on the pay state. For an unpaid
 * share it also reads all bills of the meeting, to learn whether the payer owes the viewer in
 * turn. Until that list is there, the plain advice to transfer the money stands.
 */
import { useLoad } from '@/lib/async/useLoad'
import { listBills } from '@/lib/bills/api'
import { pairParts, payState } from '@/lib/bills/settlement'
import type { Bill, BillParticipant } from '@/lib/records'
import { PAY_STATE_TEXT } from '@/ui/pills/StatusPill'

import { itemsLine, shareSum } from '../shared/billRules'
import { SumCard } from '../shared/SumCard'

const mutualAdvice = (sum: string): string =>
  'Вы должны друг другу, и\u00a0эти расходы идут в\u00a0зачёт. Кто сколько переводит, видно в\u00a0счёте встречи. ' +
  `Если вы уже перевели ${sum}, нажмите кнопку ниже`

interface Props {
  bill: Bill
  entry: BillParticipant
  /** Empty when it is unknown. */
  payerName: string
}

/** What I owe on this bill, and what is to be done about it. */
export function MyShareCard({ bill, entry, payerName }: Props) {
  const { activityId = '', createdBy, currency = 'RUB' } = bill
  const state = payState(entry.status)
  const sum = shareSum(bill, entry)
  // The list matters only to the unpaid advice, so it isn't read for a pending or paid share,
  // without a meeting, or when the sum is empty.
  const { data: all } = useLoad(() => listBills(activityId), [activityId], {
    enabled: !!activityId && !!sum && state === 'unpaid',
    follows: bill,
  })
  const isMutual = !!all && pairParts(all.bills, entry.userId, createdBy, currency).theirs > 0
  // All three texts are made and the state picks one. An empty payerName makes its part an empty
  // string, so the sentence about the recipient drops out.
  const advice = {
    unpaid: isMutual
      ? mutualAdvice(sum)
      : `${payerName && `Получатель — ${payerName}. `}Переведите сами, затем нажмите кнопку ниже`,
    pending: 'Вы отметили, что передали деньги. Ждём подтверждения.',
    paid: null,
  }[state]
  // SumCard leaves out empty lines, so the null of a paid share takes no room.
  return <SumCard title={`Вы · ${PAY_STATE_TEXT[state]}`} sum={sum} lines={[advice, itemsLine(bill, entry.userId)]} />
}
