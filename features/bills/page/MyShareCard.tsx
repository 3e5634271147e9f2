import { payState } from '@/lib/bills/settlement'
import type { Bill, BillParticipant } from '@/lib/records'
import { PAY_STATE_TEXT } from '@/ui/pills/StatusPill'

import { itemsLine, shareSum } from '../shared/billRules'
import { SumCard } from '../shared/SumCard'

const MUTUAL_ADVICE =
  'Вы должны друг другу, и\u00a0эти расходы идут в\u00a0зачёт. Кто сколько переводит, видно в\u00a0счёте встречи.'

interface Props {
  bill: Bill
  entry: BillParticipant
  /** Empty when it is unknown. */
  payerName: string
  /** The payer owes me as well. */
  isMutual: boolean
}

/** What I owe on this bill, and what is to be done about it. */
export function MyShareCard({ bill, entry, payerName, isMutual }: Props) {
  const state = payState(entry.status)
  const advice = {
    unpaid: isMutual
      ? MUTUAL_ADVICE
      : `${payerName && `Получатель — ${payerName}. `}Переведите сами, затем нажмите кнопку ниже`,
    pending: 'Вы отметили, что передали деньги. Ждём подтверждения.',
    paid: null,
  }[state]
  return (
    <SumCard
      title={`Вы · ${PAY_STATE_TEXT[state]}`}
      sum={shareSum(bill, entry)}
      lines={[advice, itemsLine(bill, entry.userId)]}
    />
  )
}
