/** What people are told of bills and transfers. Everything leads to the bills of the meeting. */
import type { Minor } from '@/lib/records'
import { formatMoney } from '@/lib/text/format'

import { notify } from '../notifications/live'
import { basicsOf } from '../people/rules'
import type { World } from '../world'
import type { Pair } from './records'

const TITLES = {
  bill_created: (_name: string, money: string) => (money ? `Новый счёт: с вас ${money}` : 'Новый счёт'),
  bill_marked: (name: string, money: string) => (money ? `${name} переводит вам ${money}` : `${name} предлагает зачёт`),
  bill_confirmed: (name: string) => `${name} подтверждает оплату`,
  bill_rejected: (name: string) => `${name} не видит вашего перевода`,
}

/** A declared payment is news to the creditor, everything else to the debtor. */
export function tell(world: World, type: keyof typeof TITLES, pair: Pair, body: string, amount: Minor = 0): void {
  const { activityId, debtorId, creditorId, currency } = pair
  const [actorId, receiverId] = type === 'bill_marked' ? [debtorId, creditorId] : [creditorId, debtorId]
  notify(world, receiverId, {
    type,
    title: TITLES[type](basicsOf(world, actorId).name, amount > 0 ? formatMoney(amount, currency) : ''),
    body,
    actorId,
    data: { activityId, userId: actorId, deepLink: `vl-app://bills/${activityId}` },
  })
}
