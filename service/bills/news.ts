/** What people are told of bills and transfers. Everything leads to the bills of the meeting. */
import type { Minor } from '@/lib/records'
import { formatMoney } from '@/lib/text/format'

import { notify } from '../notifications/live'
import { basicsOf } from '../people/rules'
import type { World } from '../world'
import type { Pair } from './records'

const TITLES = {
  bill_created: (_name: string, money: string) => (money ? `Новый счёт: с вас ${money}` : 'Новый счёт'),
  bill_changed: (_name: string, money: string) => (money ? `Счёт изменён: с вас ${money}` : 'Счёт изменён'),
  bill_marked: (name: string, money: string) => (money ? `${name} переводит вам ${money}` : `${name} предлагает зачёт`),
  bill_confirmed: (name: string) => `${name} подтверждает оплату`,
  bill_rejected: (name: string) => `${name} не видит вашего перевода`,
}

/** A declared payment is news to the creditor, everything else to the debtor. */
export function tell(world: World, news: keyof typeof TITLES, pair: Pair, body: string, amount: Minor = 0): void {
  const { activityId, debtorId, creditorId, currency } = pair
  const [actorId, receiverId] = news === 'bill_marked' ? [debtorId, creditorId] : [creditorId, debtorId]
  notify(world, receiverId, {
    type: news === 'bill_changed' ? 'bill_created' : news,
    title: TITLES[news](basicsOf(world, actorId).name, amount > 0 ? formatMoney(amount, currency) : ''),
    body,
    actorId,
    data: { activityId, userId: actorId, deepLink: `vl-app://bills/${activityId}` },
  })
}
