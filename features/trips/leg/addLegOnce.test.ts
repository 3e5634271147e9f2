/*
 * Checks that trying again after a lost answer leaves one leg, for an own leg and for a common
 * one. The second try carries changed fields, which must end up in the leg that the first try
 * stored.
 */
import type { LegWrite } from '@/lib/records'
import { listLegs, NO_BOOKING } from '@/lib/trips/plan'
import { meetingId, personId, useTestService } from '@/test/service'

import { addLegOnce } from './addLegOnce'

const service = useTestService()

test.each([
  ['an own leg', 'masha', true],
  ['a common leg', 'aigul', false],
] as const)(
  '%s whose answer got lost is added once, as the form says last, beside a friend’s',
  async (_leg, who, mine) => {
    const trip = meetingId('kazan')
    const train: LegWrite = {
      ...{ kind: 'train', fromTitle: 'Москва', toTitle: 'Тверь', reference: null },
      ...{ departAt: '2026-07-01T06:00:00.000Z', ...NO_BOOKING },
    }
    // A friend's leg with the same route and time must be neither taken for the lost one nor
    // changed.
    await service.act('kostya', `POST /activities/${trip}/legs`, { ...train, mine: true })

    await service.signInAs(who)
    const add = addLegOnce(trip, { mine, meId: personId(who) })
    service.refuse('POST /activities/*/legs', { cut: 'answer', times: 1 })
    // The list that could show whether the leg was stored fails as well, so the first try has to
    // reject.
    service.refuse('GET /activities/*/legs', { status: 503, times: 1 })
    await expect(add(train)).rejects.toMatchObject({ status: 0 })
    await add({ ...train, reference: '002Й', toTitle: 'Клин' })
    const trains = (await listLegs(trip)).filter(({ departAt }) => departAt === train.departAt)
    expect(trains.map(({ userId, toTitle }) => [userId, toTitle])).toEqual([
      [personId('kostya'), 'Тверь'],
      [mine ? personId(who) : undefined, 'Клин'],
    ])
  },
)
