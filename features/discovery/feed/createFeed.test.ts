/*
 * Drives the feed's state and actions against the test service, without drawing anything. The
 * callback given to `createFeed` keeps the newest state in `feed`; a test calls `actions` and then
 * looks at that state, the cache or the requests the service has received. Answers are held back
 * or refused where the order of events matters, so that a test decides what arrives first. Each
 * test starts with wiped storage, a signed-in user and a location chosen by hand.
 */
import { waitFor } from '@testing-library/react-native'

import { savePrefs } from '@/lib/activities/feed/prefs'
import { consumeFeedStale, markFeedStale } from '@/lib/activities/feed/stale'
import { joinActivity } from '@/lib/activities/joining'
import { readSince, renewed, showAtOnce } from '@/lib/activities/useChangedActivities'
import { delay } from '@/lib/async/waiting'
import { api } from '@/lib/client/api'
import { noteGap } from '@/lib/client/changes'
import { clearToken } from '@/lib/client/token'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import type { Activity } from '@/lib/records'
import { cacheGet, cacheSet, wipeLocalData } from '@/lib/storage/cache'
import { activityOf } from '@/test/activity'
import { meetingId, useTestService } from '@/test/service'

import { createFeed, EMPTY_FEED, type Feed, shownListing } from './createFeed'

const service = useTestService()

let feed: Feed
let actions: ReturnType<typeof createFeed>

const FEED = 'GET /activities'
/**
 * undefined while no list answers the current text and filters, which is not the same as an empty
 * list.
 */
const titles = () => shownListing(feed)?.activities.map(({ title }) => title)
/** The meetings as the screen has them. */
const cards = () => {
  // A listing keeps its activities as the load brought them. What was read or shown since
  // `askedAt` is held outside the feed and has to be laid over them, otherwise a join or a
  // cancellation would not be seen here.
  const { activities, askedAt } = shownListing(feed)!
  return renewed(activities, readSince(askedAt), () => true) as Activity[]
}
/**
 * A load without search or filters also asks for the user's own meetings. Without that path, a
 * plain load counts as one request.
 */
const asked = () =>
  service
    .requests()
    .map(({ path }) => path)
    .filter(path => path !== '/me/activities')
const loaded = () => waitFor(() => expect(shownListing(feed)?.loadedAt).toEqual(expect.any(Number)))

beforeEach(async () => {
  await wipeLocalData()
  await service.signInAs('masha')
  await setLocationChoice('manual')
  // The mark lives outside the feed and is cleared by reading it, so none is left over from an
  // earlier test.
  consumeFeedStale()
  start()
})
// Stops the typing timer and outdates a load under way, whose late answer would otherwise
// overwrite the `feed` of the next test.
afterEach(() => actions.close())

function start(): void {
  // `createFeed` reports nothing before its first change, so the empty state is set by hand.
  feed = EMPTY_FEED
  actions = createFeed(next => {
    feed = next
  })
  actions.setHome({ city: 'Москва' })
}

test('asks around the city of the profile, as far as the user wants', async () => {
  await savePrefs({ radiusKm: 5, timePrefs: null })
  actions.setHome({ country: 'Россия', city: 'Казань' })
  await actions.load()
  // The 5 km go out as 5000 metres. The pattern ends after `sort=match`, so it also proves that an
  // empty search text and the default filters add nothing to the query.
  expect(asked()).toEqual([expect.stringMatching(/^\/activities\?lat=55\.7\d*&lng=49\.1\d*&radius=5000&sort=match$/)])
  expect(feed).toMatchObject({ usedDevice: false, cityFound: true })
})

test('without a known city it asks around Moscow, 50 km far', async () => {
  actions.setHome({})
  await actions.load()
  expect(asked()).toEqual(['/activities?lat=55.7558&lng=37.6173&radius=50000&sort=match'])
  expect(feed.cityFound).toBe(false)
})

// Both requests are awaited together, so the failure of either one fails the whole load.
test.each([FEED, 'GET /me/activities'] as const)(
  'shows the stored week at once and keeps it without %s',
  async call => {
    await cacheSet('feed', [activityOf({ title: 'Вчерашний кофе' })])
    await cacheSet('feedAt', 1000)
    // The refusal is held back, so the stored week is seen while the load is still waiting for its
    // answer.
    const release = service.hold(call, { status: 503 })
    actions.open()
    await waitFor(() => expect(titles()).toEqual(['Вчерашний кофе']))
    expect(feed.failed).toBe(false)
    release()
    await waitFor(() => expect(feed.failed).toBe(true))
    // A failed load sets only `failed`; the time of 1000 shows that the list is still the stored
    // one.
    expect(shownListing(feed)).toMatchObject({ loadedAt: 1000, activities: [{ title: 'Вчерашний кофе' }] })
  },
)

// `{}` contains no list at all: it shows as empty but leaves the stored week alone. `{ items: []
// }` is a real empty list and replaces it.
test.each([
  [{}, ['Вчерашний кофе']],
  [{ items: [] }, []],
])('after the answer %j the stored week is %j', async (answer, stored) => {
  await cacheSet('feed', [activityOf({ title: 'Вчерашний кофе' })])
  // The load starts reading the user's own meetings before it asks for the page, so the first
  // answer goes to them and the second to the feed. The order of the two mocks matters.
  jest.spyOn(api, 'get').mockResolvedValueOnce([]).mockResolvedValueOnce(answer)
  await actions.load()
  expect(titles()).toEqual([])
  expect((await cacheGet<Activity[]>('feed'))?.map(({ title }) => title)).toEqual(stored)
})

test('the week has all of the user’s own meetings, stored ones too: distant ones, and those that strangers don’t find', async () => {
  const own = ['Выходные в Казани', 'Паста у меня дома']
  await actions.load()
  expect(titles()).toEqual(expect.arrayContaining(own))
  // An own meeting that is also found nearby comes in both answers and must appear once.
  expect(new Set(titles()).size).toBe(titles()!.length)
  const stored = await cacheGet<Activity[]>('feed')
  expect(stored?.map(({ title }) => title)).toEqual(titles())
  await actions.applyFilters({ when: 'any', access: 'approval' })
  // With an active filter the own meetings are not asked for separately, so the distant one is
  // gone.
  expect(titles()).not.toContain(own[0])
})

test('a search is never stored as the week, and leaves with its text', async () => {
  await actions.load()
  const week = titles()
  const stored = await waitFor(async () => {
    const saved = await cacheGet<Activity[]>('feed')
    expect(saved).not.toBeNull()
    return saved
  })

  actions.search('Шахматы')
  await waitFor(() => expect(titles()).toEqual(['Шахматы и чай из термоса']))
  expect(asked().at(-1)).toContain(`&sort=match&q=${encodeURIComponent('Шахматы')}`)
  // Leaves time for a wrong write to land before the cache is compared.
  await delay(50)
  expect(await cacheGet('feed')).toEqual(stored)

  // From here on the feed is refused, so the week below can only be the listing kept beside the
  // search results. It is expected at once, without waiting.
  service.refuse(FEED, { status: 503 })
  actions.search('')
  expect(titles()).toEqual(week)
})

test('no list stands under another word or filter than its own, whatever becomes of the load', async () => {
  await actions.load()
  const week = titles()
  service.refuse(FEED, { status: 503 })
  actions.search('сырники')
  // A listing carries the question it answers. The new text no longer matches it, so the week
  // disappears from view before any request is sent, yet stays in `feed` for when the text is
  // cleared.
  expect(titles()).toBeUndefined()
  await waitFor(() => expect(feed.failed).toBe(true))
  expect(titles()).toBeUndefined()
  actions.search('')
  expect(titles()).toEqual(week)
  const filtering = actions.applyFilters({ when: 'any', access: 'approval' })
  expect(titles()).toBeUndefined()
  await filtering
  expect(titles()).toBeUndefined()
})

test('only the newest of several answers counts', async () => {
  // Holds only the first request; the search that follows gets its answer straight away.
  const release = service.hold(FEED, { times: 1 })
  const slow = actions.load()
  await waitFor(() => expect(asked()).toHaveLength(1))
  actions.search('шахматы')
  await waitFor(() => expect(feed.found?.activities).toHaveLength(1))
  release()
  await slow
  // The search began a newer load, so the held answer is dropped when it arrives instead of
  // filling the week.
  expect(feed.week).toBeUndefined()
})

test('a join is not taken back by an answer from before it', async () => {
  await actions.load()
  const card = cards().find(({ joined }) => !joined)!
  const release = service.hold(FEED)
  const slow = actions.load()
  // Noted after the load's `askedAt`, so it wins over an answer that arrives later but was asked
  // for earlier.
  showAtOnce({ ...card, joined: true })
  release()
  await slow
  expect(cards().find(({ id }) => id === card.id)?.joined).toBe(true)
})

test('a join is not taken back by news that were asked for before it', async () => {
  await actions.load()
  const card = cards().find(({ joined }) => !joined)!
  const release = service.hold('GET /activities/*')
  const slow = actions.refresh(card.id)
  // The single read must be on its way before the join is shown, or the order under test would not
  // occur.
  await waitFor(() => expect(asked()).toHaveLength(2))
  showAtOnce({ ...card, joined: true })
  release()
  await slow
  expect(cards().find(({ id }) => id === card.id)?.joined).toBe(true)
})

test('what the user has joined since the load is read again after a broken connection, too', async () => {
  actions.open()
  await loaded()
  const { id, host } = cards().find(({ joined }) => !joined)!
  await joinActivity(id)
  await actions.catchUp()
  await service.act(host.id, `POST /activities/${id}/cancel`, { reason: 'Дождь' })
  // Stands for a connection that was down during the cancellation. The last load succeeded, so
  // `catchUp` keeps the list and reads the changed meetings one more time.
  noteGap()
  await actions.catchUp()
  expect(cards().find(card => card.id === id)?.status).toBe('cancelled')
})

test('so is what the user has only asked to join', async () => {
  actions.open()
  await loaded()
  const { id, host } = cards().find(({ myMembershipStatus }) => myMembershipStatus === 'pending')!
  await service.act(host.id, `POST /activities/${id}/cancel`, { reason: 'Дождь' })
  noteGap()
  await actions.catchUp()
  expect(cards().find(card => card.id === id)?.status).toBe('cancelled')
})

test('adds page after page, and asks again for one that did not come', async () => {
  service.addMeetings(20)
  await actions.load()
  const first = titles()!
  service.refuse(FEED, { status: 503, times: 1 })
  await actions.loadMore()
  expect(titles()).toEqual(first)

  // The second call finds `loadingMore` already set and returns, so the pair sends one request.
  await Promise.all([actions.loadMore(), actions.loadMore()])
  const all = titles()!
  expect(all.slice(0, first.length)).toEqual(first)
  expect(new Set(all).size).toBe(all.length)
  // Without the first load, two requests remain: the refused page and its repetition. They are
  // equal because a failure leaves `next` as it was.
  const [failed, repeated, ...others] = asked().slice(1)
  expect(repeated).toBe(failed)
  expect(others).toEqual([])

  // After the last page `next` is null and nothing is asked, so the count stays at 3: the load,
  // the refusal and the repetition.
  await actions.loadMore()
  expect(asked()).toHaveLength(3)
})

test('whoever joins a meeting far down the list comes back to the whole list', async () => {
  service.addMeetings(20)
  actions.open()
  await loaded()
  await actions.loadMore()
  const all = titles()
  const last = () => cards().at(-1)!
  await joinActivity(last().id)
  // The radius is unchanged, so `focus` catches up by reading changes; a full load would cut the
  // list back to its first page.
  await actions.focus()
  await waitFor(() => expect(last().joined).toBe(true))
  expect(titles()).toEqual(all)
})

test('nor does a change cut the list after a load that has failed', async () => {
  service.addMeetings(20)
  actions.open()
  await loaded()
  await actions.loadMore()
  const all = titles()
  service.refuse(FEED, { status: 400, times: 1 })
  await actions.resume()
  await joinActivity(shownListing(feed)!.activities.at(-1)!.id)
  // The last load failed, but a list is on the screen and no gap was noted, so only the changes
  // are read and the added page survives.
  await actions.catchUp()
  expect(titles()).toEqual(all)
})

test('a change that could not be read is still to be read after a load that has failed', async () => {
  await actions.load()
  const id = meetingId('kofe')
  service.refuse('GET /activities/*', { status: 400, times: 1 })
  service.refuse(FEED, { status: 400, times: 1 })
  await service.act('masha', `PATCH /activities/${id}`, { title: 'Чай и кроссворды' })
  await actions.refresh(id)
  await actions.resume()
  // The two flags are independent: a load never clears `isBehind`, only a successful reading of
  // the changes does.
  expect(feed).toMatchObject({ failed: true, isBehind: true })
  await actions.catchUp()
  expect(cards().map(({ title }) => title)).toContain('Чай и кроссворды')
})

test('a page of a list that was replaced meanwhile is dropped', async () => {
  service.addMeetings(20)
  await actions.load()
  const first = titles()
  const release = service.hold(FEED, { times: 1 })
  const page = actions.loadMore()
  await waitFor(() => expect(asked()).toHaveLength(2))
  // Replaces the list while its second page is held. The page then finds another `loadedAt` than
  // the one it continues and is dropped without touching the new list.
  await actions.load()
  release()
  await page
  expect(titles()).toEqual(first)
  expect(shownListing(feed)?.loadingMore).toBe(false)
})

test('back online, a slow load is not begun anew with the live connection, only once it has failed', async () => {
  service.refuse(FEED, { status: 400, times: 1 })
  actions.open()
  await waitFor(() => expect(feed.failed).toBe(true))
  const release = service.hold(FEED, { status: 400, times: 1 })
  const resumed = actions.resume()
  await waitFor(() => expect(asked()).toHaveLength(2))
  noteGap()
  // Waits for the load under way instead of starting its own, hence still 2 requests after the
  // pause. Once that load has failed with nothing to show, it sends the third.
  const caughtUp = actions.catchUp()
  await delay(50)
  expect(asked()).toHaveLength(2)
  release()
  await Promise.all([resumed, caughtUp])
  expect(asked()).toHaveLength(3)
  expect(feed.failed).toBe(false)
})

test('back at the tab it loads again only after a change', async () => {
  await actions.load()
  await actions.focus()
  expect(asked()).toHaveLength(1)
  // The first load searched another radius than these 2 km, so `focus` loads again. Further down
  // the radius stays the same, and the stale mark alone causes the load.
  await savePrefs({ radiusKm: 2, timePrefs: null })
  await actions.focus()
  expect(asked()).toHaveLength(2)
  markFeedStale()
  await actions.focus()
  expect(asked()).toHaveLength(3)
})

test('what the user hid stays hidden after a restart, also what they hid in another tab', async () => {
  actions.open()
  await loaded()
  // Written past the feed, which knows nothing of it. `hide` must therefore add to the stored
  // list; writing its own `hiddenIds` would lose this entry.
  await cacheSet('feedHidden', ['in another tab'])
  actions.hide('one')
  actions.hide('two')
  await waitFor(async () => expect(await cacheGet('feedHidden')).toEqual(['in another tab', 'one', 'two']))
  actions.close()
  start()
  actions.open()
  await waitFor(() => expect(feed.hiddenIds).toEqual(['in another tab', 'one', 'two']))
})

test('the filters are stored before the service is asked with them', async () => {
  await actions.applyFilters({ when: 'any', access: 'approval' })
  // A load reads the filters back from storage, so this parameter is there only if they were saved
  // first.
  expect(asked().at(-1)).toContain('&access=approval')
  expect(feed.filters.access).toBe('approval')
})

test('news of a meeting of another day does not bring it under «Сегодня»', async () => {
  await actions.applyFilters({ when: 'today', access: 'any' })
  const today = titles()
  // Reading a single meeting can renew one that is listed but never adds one to the list.
  await actions.refresh(meetingId('kazan'))
  expect(titles()).toEqual(today)
})

test('after a sign-out nothing is stored any more', async () => {
  const release = service.hold(FEED)
  const load = actions.load()
  await waitFor(() => expect(asked()).toHaveLength(1))
  // The token goes while the answer is held. Storing checks for it first, so the late answer
  // writes nothing.
  await clearToken()
  release()
  await load
  await delay(20)
  expect(await cacheGet('feed')).toBeNull()
})
