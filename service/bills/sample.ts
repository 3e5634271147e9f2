/** Bills of the sample world: owing, being owed, even, declared by either side and settled. */
import type { Currency, ShareStatus } from '@/lib/records'

import { meetingId, type MeetingKey } from '../activities/sample/meetings'
import { HOUR, isoOf } from '../core/clock'
import { idFor } from '../core/ids'
import { personId, type PersonKey } from '../people/sample'
import type { World } from '../world'

interface Sample {
  meeting: MeetingKey
  title: string
  payer: PersonKey
  /** Everybody's share in whole units, the payer's own included. */
  share: number
  others: Partial<Record<PersonKey, ShareStatus>>
  currency?: Currency
}

const BILLS: Sample[] = [
  {
    meeting: 'obed',
    title: 'Фо-бо и весенние роллы',
    payer: 'masha',
    share: 640,
    others: { yulia: 'pending_confirmation', lena: 'paid', dima: 'unpaid', grisha: 'unpaid' },
  },
  {
    meeting: 'obed',
    title: 'Манго-ласси на всех',
    payer: 'yulia',
    share: 290,
    others: { masha: 'unpaid', lena: 'unpaid' },
  },
  {
    meeting: 'vchera',
    title: 'Чайник и печенье',
    payer: 'ilya',
    share: 180,
    others: { masha: 'unpaid', katya: 'paid' },
  },
  { meeting: 'vchera', title: 'Такси для коробок', payer: 'masha', share: 180, others: { ilya: 'unpaid' } },
  {
    meeting: 'galereya',
    title: 'Билеты',
    payer: 'masha',
    share: 500,
    others: { vera: 'paid', sonya: 'paid', anya: 'paid' },
  },
  {
    meeting: 'kazan',
    title: 'Квартира на две ночи',
    payer: 'aigul',
    share: 3200,
    others: { masha: 'unpaid', kostya: 'paid', lena: 'unpaid' },
  },
  {
    meeting: 'kazan',
    title: 'Страховка',
    payer: 'kostya',
    share: 4,
    currency: 'EUR',
    others: { masha: 'pending_confirmation', aigul: 'paid' },
  },
]

export function addBills(world: World): void {
  const anHourAgo = isoOf(world.clock.now() - HOUR)
  for (const { meeting, title, payer, share, others, currency = 'RUB' } of BILLS) {
    const people = Object.entries({ [payer]: 'paid', ...others }) as [PersonKey, ShareStatus][]
    const id = idFor(`bill ${meeting} ${title}`)
    world.bills.set(id, {
      id,
      activityId: meetingId(meeting),
      createdBy: personId(payer),
      title,
      currency,
      amount: share * people.length * 100,
      mode: 'equal',
      receiptUrls: [],
      items: [],
      participants: people.map(([person, status]) => ({
        userId: personId(person),
        share: share * 100,
        status,
        markedPaidAt: status === 'unpaid' ? undefined : anHourAgo,
        confirmedAt: status === 'paid' ? anHourAgo : undefined,
      })),
    })
  }
}
