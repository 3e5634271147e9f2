/*
 * Checks how the list reader and the single-activity reader turn a service answer into activities.
 * Every test puts a fixed answer in place of `api.get`, so the expected values hang only on how
 * that answer is read. Where the answer holds both `activity` and a list key, one mock serves both
 * readers and shows that they settle a record alike.
 */
import { activityOf, memberOf } from '@/test/activity'
import { api, path } from '../client/api'
import type { Activity } from '../records'
import { cacheSet } from '../storage/cache'
import { getActivity } from './api'
import { listActivities } from './lists'

const one = activityOf({ id: 'one' })

test.each([
  { answer: [one], items: [one], hasList: true },
  { answer: { items: [one] }, items: [one], hasList: true },
  { answer: { activities: [one], nextCursor: 'more' }, items: [one], nextCursor: 'more', hasList: true },
  { answer: {}, items: [], hasList: false },
])('finds the meetings in $answer', async ({ answer, ...page }) => {
  jest.spyOn(api, 'get').mockResolvedValue(answer)
  // `toEqual` ignores keys that are undefined, so the rows that name no cursor match a page with
  // `nextCursor: undefined`.
  expect(await listActivities(path`/activities`)).toEqual(page)
})

test('whoever is named as the host is the owner, also without a role', async () => {
  // The cached user is whom the host is compared with: masha's meeting gets `owner`, anya's keeps
  // no role.
  await cacheSet('me', { id: 'masha' })
  const activities = ['masha', 'anya'].map(id =>
    activityOf({ id, host: { ...memberOf(id), organizerLevel: 1 }, myRole: undefined }),
  )
  jest.spyOn(api, 'get').mockResolvedValue({ activities, activity: activities[0] })
  const { items } = await listActivities(path`/activities`)
  expect([...items, await getActivity('masha')].map(({ myRole }) => myRole)).toEqual(['owner', undefined, 'owner'])
  await cacheSet('me', null)
})

// An open place stays open only while neither `placeId` nor `userPlaceId` is set: the third row
// sends `placeTbd: true` with `cafe` and reads false.
test.each<[string, Partial<Activity>, place: string, placeTbd: boolean]>([
  ['is open and lacks its words', { place: undefined, placeTbd: true }, 'Место уточним в чате', true],
  ['is open, with words', { place: 'У метро', placeTbd: true }, 'У метро', true],
  ['was picked since', { place: 'Кафе', placeId: 'cafe', placeTbd: true }, 'Кафе', false],
  ['is the host’s home by now', { place: 'У Ани', userPlaceId: 'home', placeTbd: true }, 'У Ани', false],
  ['is nowhere to be found', { place: undefined }, '', false],
])('a place that %s reads the same on the page and in a list', async (_name, sent, place, placeTbd) => {
  const activity = activityOf(sent)
  jest.spyOn(api, 'get').mockResolvedValue({ activity, items: [activity] })
  expect(await getActivity('activity')).toMatchObject({ place, placeTbd })
  expect((await listActivities(path`/activities`)).items).toMatchObject([{ place, placeTbd }])
})
