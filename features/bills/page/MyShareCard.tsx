import { payState } from '@/lib/bills/settlement'
import type { Bill, BillParticipant } from '@/lib/records'
import { PAY_STATE_TEXT } from '@/ui/pills/StatusPill'

import { itemsLine, shareSum } from '../shared/billRules'
import { SumCard } from '../shared/SumCard'

interface Props {
  bill: Bill
  entry: BillParticipant
  /** Empty when it is unknown. */
  payerName: string
}

/** What I owe on this bill, and what is to be done about it. */
export function MyShareCard({ bill, entry, payerName }: Props) {
  const state = payState(entry.status)
  const advice = {
    unpaid: `${payerName && `Получатель — ${payerName}. `}Переведите сами, затем нажмите кнопку ниже`,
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
