/*
 * Searches for meetings and asks for suggestions as different sample people, then compares the
 * ids, order and distances that come back. The tests go through `service`, and `find` keeps the
 * centre fixed, so that a test varies just the rest of the query and the person who asks.
 */
import { DAY_MS } from '@/lib/durations'
import type { Activity, Page } from '@/lib/records'

import { meetingId } from '../activities/sample/meetings'
import { isoOf, moscowTime } from '../core/clock'
import { personId } from '../people/sample'
import { useService } from '../testing'

const service = useService()
const CENTER = 'lat=55.7558&lng=37.6173'
const find = (query: string, who = 'masha') => service.act<Page<Activity>>(who, `GET /activities?${CENTER}&${query}`)

test('a search keeps to its radius, and finds no more of the own meetings than a stranger would', async () => {
  // Sorted ids compare which meetings come back, not how they rank for each person.
  const found = async (who: string) => (await find('radius=3000&sort=match', who)).items.map(({ id }) => id).sort()
  expect(await found('katya')).toEqual(await found('nastya'))

  // Without a `sort` the nearest come first. The expected order is sorted from a copy, because
  // sorting in place would make the check compare the array with itself.
  const distances = (await find('radius=3000')).items.map(({ distanceMeters }) => distanceMeters!)
  expect(distances).toEqual([...distances].sort((a, b) => a - b))
  expect(Math.max(...distances)).toBeLessThanOrEqual(3000)
})

test('whoever is invited finds a meeting for the invited before all others, unless somebody blocks somebody', async () => {
  const pasta = meetingId('pasta')
  const found = async (who: string) => (await find('radius=90000&sort=match', who)).items.map(({ id }) => id)
  expect((await found('vera'))[0]).toBe(pasta)
  // Inside, a stranger.
  for (const who of ['katya', 'nastya']) expect(await found(who)).not.toContain(pasta)
  await service.act('vera', `POST /me/blocks/${personId('masha')}`)
  expect(await found('vera')).not.toContain(pasta)
})

test('a meeting that appears meanwhile makes no page skip or repeat another', async () => {
  // Taken before the new meeting exists, so it holds the order that both pages must still follow.
  const whole = (await find('radius=90000')).items.map(({ id }) => id)
  const first = await find('radius=90000&limit=5')
  const { id, ...settings } = first.items[0]!
  await service.act('vera', 'POST /activities', {
    ...settings,
    placeTbd: undefined,
    startsAt: isoOf(service.now() + DAY_MS),
    endsAt: null,
    secret: null,
    communityId: null,
  })
  // Five ids from each page must join into the first ten of `whole`, with the new meeting absent.
  const second = await find(`radius=90000&limit=5&cursor=${first.nextCursor}`)
  expect([...first.items, ...second.items].map(item => item.id)).toEqual(whole.slice(0, 10))
})

test('days are Moscow days, both included', async () => {
  // Midnight in Moscow is 21:00 UTC of the day before, so a search that went by UTC days would
  // file this meeting one day early.
  const midnight = moscowTime(service.now(), 3, '00:00')
  const startsAt = isoOf(midnight)
  await service.act('vera', `PATCH /activities/${meetingId('knigi')}`, {
    startsAt,
    endsAt: null,
    requiresApproval: false,
  })
  // Three hours more turn the UTC date into Moscow's: 13 March 21:00 UTC becomes 14 March. Three
  // hours less give 18:00 UTC, still 13 March, which is Moscow's previous day.
  const day = isoOf(midnight + 3 * 3_600_000).slice(0, 10)
  const dayBefore = isoOf(midnight - 3 * 3_600_000).slice(0, 10)
  const ids = async (query: string) => (await find(`radius=90000&${query}`)).items.map(({ id }) => id)
  expect(await ids(`dateFrom=${day}&dateTo=${day}`)).toContain(meetingId('knigi'))
  expect(await ids(`dateTo=${dayBefore}`)).not.toContain(meetingId('knigi'))
  expect(await ids('access=free&q=маргарита')).toEqual([meetingId('knigi')])
  expect(await ids('access=approval')).not.toContain(meetingId('knigi'))
})

test('an interest that is named like a property of every object brings no idea', async () => {
  // A plain object inherits `constructor`, so looking the tag up in one without an own-property
  // check would find a function instead of nothing.
  await service.act('masha', 'PATCH /me', { interestTags: ['constructor', 'кофе'] })
  const { items } = await service.act<{ items: { id: string }[] }>('masha', 'GET /suggestions')
  expect(items.map(({ id }) => id).filter(id => id.startsWith('interest-'))).toEqual(['interest-кофе'])
})
