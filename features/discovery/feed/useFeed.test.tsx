/*
 * Mounts the feed's hook in an app and checks it from outside: the cards it shows, the week it
 * stores and the requests it sends to a test service. `start` opens the app, whose `Feed`
 * component copies the hook's latest result into the shared `feed`; the tests then call the
 * methods of that view and wait for it to change. A request is held or refused before the step
 * that sends it, so that each test sets the order in which answers arrive. The device is wiped
 * before each test, while `feed` and `starts` live on in the module.
 */
import { phone } from '@/test/phoneLocation'

import { act, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { useLayoutEffect, useState } from 'react'

import { wipeDevice } from '@/lib/account/deviceWipe'
import { type FeedFilters, saveFeedFilters, savePrefs } from '@/lib/activities/feed/prefs'
import { markFeedStale } from '@/lib/activities/feed/stale'
import { isMine } from '@/lib/activities/feed/weekPlan'
import { joinActivity } from '@/lib/activities/joining'
import { showAtOnce } from '@/lib/activities/known'
import { changeMembership } from '@/lib/activities/membership'
import { withStatus } from '@/lib/activities/rules'
import { delay } from '@/lib/async/waiting'
import { api } from '@/lib/client/api'
import { noteGap, noteNews } from '@/lib/client/changes'
import { clearToken } from '@/lib/client/token'
import { DAY_MS, HOUR_MS } from '@/lib/durations'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import type { Activity } from '@/lib/records'
import { cacheGet, cacheSet } from '@/lib/storage/cache'
import { activityOf } from '@/test/activity'
import { setAppState } from '@/test/comings'
import { Blank, GatedStack, openApp } from '@/test/openApp'
import { meetingId, useTestService } from '@/test/service'

import { loadStoredWeek } from './loadFeed'
import { type FeedView, useFeed } from './useFeed'

const service = useTestService()

const FEED = 'GET /activities'
const MINE = 'GET /me/activities'

/**
 * Replaced after each commit of the current app, so read it anew after every `act`: a view or list
 * taken out earlier keeps its old values.
 */
let feed: FeedView
/** An app from before a restart is still there, and nobody looks at it. */
let starts = 0
function Feed() {
  // The state keeps the number of the start that mounted this component. After a restart the older
  // component no longer matches `starts` and can't write its view over the new one's.
  const [start] = useState(starts)
  const latest = useFeed()
  // Without a dependency list it runs after each commit, so `feed` holds a view that was really
  // rendered.
  useLayoutEffect(() => {
    if (start === starts) feed = latest
  })
  return null
}

/**
 * The count goes up before the new app opens, which shuts out the old one. The placeholder matters
 * too: with the last view left in `feed`, `loaded` would pass at once on the result from before
 * the restart.
 */
function start(): void {
  starts += 1
  feed = { loading: true } as FeedView
  openApp('/feed', { feed: Feed, notifications: Blank }, GatedStack)
}
/**
 * A stored week can satisfy this while its load is still under way, since it shows with `loading`
 * and `stale` both false. Where the answer itself matters, wait for a title or a request as well.
 */
const loaded = () => waitFor(() => expect(feed).toMatchObject({ loading: false, failed: false, stale: false }))
const open = () => {
  start()
  return loaded()
}
const reload = () => act(() => feed.pull.onRefresh())
/**
 * The async `act` also lets the work that the return has set off run before the test goes on.
 */
const comeBack = () =>
  act(async () => {
    setAppState('background')
    setAppState('active')
  })
const choose = async (filters: FeedFilters) => {
  await act(() => feed.applyFilters(filters))
  await loaded()
}
const titles = () => feed.activities.map(({ title }) => title)
const cardOf = (id: string) => feed.activities.find(card => card.id === id)
/**
 * Undefined as long as no week is stored, which lets a test wait for the first one.
 */
const storedTitles = async () => (await loadStoredWeek())?.items.map(({ title }) => title)
/**
 * The question mark leaves out single meetings and `/me/activities`. Paths keep their query and
 * the order of sending, over restarts within one test too.
 */
const asked = () =>
  service
    .requests()
    .map(({ path }) => path)
    .filter(path => path.startsWith('/activities?'))
/** Of single meetings. */
const readings = () => service.requests().filter(({ path }) => /^\/activities\/[^/]+$/.test(path))
/**
 * The start is counted from now, and `fields` is spread last, so it overrides any default: `{ lat:
 * 55.9 }` moves the meeting north and leaves its longitude.
 */
const publish = (who: string, title: string, startsInMs: number, fields: Partial<Activity> = {}) =>
  service.act(who, 'POST /activities', {
    ...{ type: 'coffee', title, description: null, place: 'Даблби', lat: 55.76, lng: 37.62, secret: null },
    ...{ startsAt: new Date(Date.now() + startsInMs).toISOString(), endsAt: null, capacity: 4, visibility: 'public' },
    ...{ requiresApproval: false, trackingEnabled: false, interestTags: [], communityId: null, ...fields },
  })

// With the choice on `manual` the tests ask around the city of the profile; the one about the
// phone's position switches to `device` itself.
beforeEach(async () => {
  await wipeDevice()
  await service.signInAs('masha')
  await setLocationChoice('manual')
})

test('asks around the city of the profile, as far as the user wants', async () => {
  await service.act('masha', 'PATCH /me', { country: 'Россия', city: 'Казань', radiusKm: 5 })
  await open()
  // The profile counts in kilometres and the request in metres: 5 becomes `radius=5000`. The
  // coordinates are matched loosely after their first decimals.
  expect(asked()).toEqual([expect.stringMatching(/^\/activities\?lat=55\.7\d*&lng=49\.1\d*&radius=5000&sort=match$/)])
  expect(feed.geoNotice).toContain('Казань')
})

test('without a known city it asks around Moscow', async () => {
  await service.act('masha', 'PATCH /me', { country: 'Россия', city: 'Тьмутаракань' })
  await open()
  expect(asked()).toEqual(['/activities?lat=55.7558&lng=37.6173&radius=10000&sort=match'])
  expect(feed.geoNotice).toContain('Не нашли')
})

test('shows the stored week at once, without what was hidden, and keeps it when the load fails', async () => {
  await cacheSet('feed', [activityOf({ title: 'Вчерашний кофе' }), activityOf({ id: 'hidden' })])
  await cacheSet('feedAt', 1000)
  await cacheSet('feedHidden', ['hidden'])
  // Holding the failing answer splits the test in two: until `release` the stored week must stand
  // without being called stale, afterwards the same week must stay and be marked.
  const release = service.hold(FEED, { status: 503 })
  start()
  await waitFor(() => expect(feed.loading).toBe(false))
  expect(titles()).toContain('Вчерашний кофе')
  expect(cardOf('hidden')).toBeUndefined()
  expect(feed.stale).toBe(false)
  release()
  await waitFor(() => expect(feed.stale).toBe(true))
  // The time is still that of the stored week, as a failed load must not make it look fresh.
  expect(feed.loadedAt).toBe(1000)
  expect(titles()).toContain('Вчерашний кофе')
})

test('the week stands before the user’s own meetings have come; stored ones stay until it is known what became of them', async () => {
  const mine = { joined: true, startsAt: new Date(Date.now() + DAY_MS).toISOString() }
  // The service knows `kept` as one of the user's meetings but not `left`. Both have to stay just
  // as stored until the own meetings are answered; then one goes and the other takes the service's
  // title.
  const [left, kept] = [activityOf({ id: 'left', ...mine }), activityOf({ id: meetingId('kazan'), ...mine })]
  await cacheSet('mine', [left, kept])
  const release = service.hold(MINE, { times: 1 })
  await open()
  // The wait is longer than the usual second of `waitFor`, because the week may itself wait a
  // while for the own meetings before it shows without them.
  await waitFor(() => expect(titles()).toContain('Кофе и скетчбуки'), { timeout: 2000 })
  expect([cardOf(left.id), cardOf(kept.id)]).toEqual([left, kept])
  expect(titles()).not.toContain('Паста у меня дома')
  release()
  await waitFor(() => expect(titles()).toContain('Паста у меня дома'))
  await waitFor(() => expect(cardOf(left.id)).toBeUndefined())
  expect(cardOf(kept.id)?.title).toBe('Выходные в Казани')
  // Leaving on the screen changes the card but doesn't remove it.
  act(() => showAtOnce(withStatus(cardOf(kept.id)!, 'left')))
  expect(cardOf(kept.id)?.joined).toBe(false)
})

test('a meeting that the user has left does not come back as theirs at the next start', async () => {
  const id = meetingId('uzhin')
  const isStored = async () => JSON.stringify(await cacheGet('mine')).includes(id)
  await open()
  // Without this wait the last check could pass simply because nothing had been stored yet.
  await waitFor(async () => expect(await isStored()).toBe(true))
  await act(() => changeMembership(id, 'leave'))
  await comeBack()
  await waitFor(async () => expect(await isStored()).toBe(false))
})

test('an own meeting that no stranger finds shows its new title, also when the week is loaded before it is told', async () => {
  await open()
  await service.act('masha', `PATCH /activities/${meetingId('pasta')}`, { title: 'Ризотто у меня дома' })
  const release = service.hold(MINE)
  // The pull has to finish while the own meetings are held, or `release` would never be reached.
  // The new title can therefore only come from the answer that arrives after the week.
  await reload()
  release()
  await waitFor(() => expect(titles()).toContain('Ризотто у меня дома'))
})

test.each([
  ['week', 'any', 'Паста у меня дома'],
  ['chosen day', 'today', 'Кофе и кроссворды'],
] as const)(
  'where nobody else meets, the %s waits for the user’s own meetings, and fails with them',
  async (_what, when, own) => {
    await saveFeedFilters({ when, access: 'any' })
    await service.act('masha', 'PATCH /me', { country: 'Россия', city: 'Омск', radiusKm: 5 })
    const release = service.hold(MINE, { status: 400, times: 1 })
    start()
    await waitFor(() => expect(asked()).toHaveLength(1))
    // Over a second passes, and the list must still be loading: nobody else meets here, so showing
    // it now would mean an empty list that is wrong a moment later.
    await act(() => delay(1100))
    expect(feed.loading).toBe(true)
    release()
    await waitFor(() => expect(feed.failed).toBe(true))
    // Only one request was set to fail, so the pull gets the own meetings.
    await reload()
    expect(titles()).toContain(own)
  },
)

test('the user’s own meetings are asked for at the start, after a gap and by a pull, not at each return', async () => {
  const loads = () => service.requests().filter(({ path }) => path === '/me/activities').length
  await open()
  act(() => feed.search('шахматы'))
  await waitFor(() => expect(feed.activities).toHaveLength(1))
  act(() => feed.search(''))
  await comeBack()
  // Three requests: the start, the search and the return. Clearing the search sends none, as the
  // week is still known.
  await waitFor(() => expect(asked()).toHaveLength(3))
  expect(loads()).toBe(1)
  act(noteGap)
  await waitFor(() => expect(loads()).toBe(2))
  await comeBack()
  await reload()
  // The return adds nothing to the two loads so far; the pull adds the third.
  expect(loads()).toBe(3)
})

const today = { when: 'today', access: 'any' } as const

test.each([
  ['the week', open],
  ['a day', () => open().then(() => choose(today))],
  ['the day of the last time', () => saveFeedFilters(today).then(open)],
])('what was cancelled while the app was away does not return to %s as the user’s own', async (_what, openList) => {
  const id = meetingId('kofe')
  await service.act('anya', `POST /activities/${id}/join`)
  await service.signInAs('anya')
  await openList()
  await comeBack()
  await loaded()
  // A return reads no meeting singly while nothing has happened to it.
  expect(readings()).toEqual([])
  await service.act('masha', `POST /activities/${id}/cancel`, { reason: 'Дождь' })
  // The first reading fails, which says nothing about the meeting, so the card stays joined. The
  // next return has to try again, and only that answer takes the card away.
  service.refuse(`GET /activities/${id}`, { status: 503, times: 1 })
  await comeBack()
  await waitFor(() => expect(readings()).toHaveLength(1))
  expect(cardOf(id)?.joined).toBe(true)
  await comeBack()
  await waitFor(() => expect(cardOf(id)).toBeUndefined())
})

test('a return reads none of the user’s own that the filter leaves out', async () => {
  await open()
  await choose({ when: 'any', access: 'approval' })
  const before = readings().length
  await comeBack()
  // The start, the choice of the filter and the return. The pause after it gives an unwanted
  // reading time to show up, since there is nothing to wait for when none comes.
  await waitFor(() => expect(asked()).toHaveLength(3))
  await act(() => delay(50))
  expect(readings()).toHaveLength(before)
})

// An answer without `items` is no list and must not overwrite the stored week; an empty list is a
// real result and does.
test.each([
  [{}, true],
  [{ items: [] }, false],
])('after the answer %j the stored week stays: %s', async (answer, stays) => {
  await open()
  await waitFor(async () => expect(await storedTitles()).toBeDefined())
  await cacheSet('feed', [activityOf({ title: 'Вчерашний кофе' })])
  const get = jest.spyOn(api, 'get')
  // Only the feed's requests get the answer under test; everything else, the own meetings
  // included, comes back empty.
  get.mockImplementation(async target => (`${target}`.startsWith('/activities?') ? answer : []))
  await reload()
  await act(() => delay(20))
  get.mockRestore()
  expect((await storedTitles())?.includes('Вчерашний кофе')).toBe(stays)
})

test('the week has all of the user’s own meetings, stored ones too: distant ones, and those that strangers don’t find', async () => {
  const own = ['Выходные в Казани', 'Паста у меня дома']
  await open()
  expect(titles()).toEqual(expect.arrayContaining(own))
  // An own meeting can come with the week and with the own ones, and must still have one card
  // only.
  expect(new Set(titles()).size).toBe(titles().length)
  await waitFor(async () => expect(new Set(await storedTitles())).toEqual(new Set(titles())))
  await act(() => feed.applyFilters({ when: 'any', access: 'approval' }))
  await loaded()
  expect(titles()).toEqual(expect.arrayContaining(own))
  // Compared as sets, because what counts here is that the store follows the filtered list, not
  // its order.
  await waitFor(async () => expect(new Set(await storedTitles())).toEqual(new Set(titles())))
})

test('a search is never stored as the week, and leaves with its text', async () => {
  await open()
  const week = titles()
  await waitFor(async () => expect(await storedTitles()).toHaveLength(week.length))
  const stored = await storedTitles()

  act(() => feed.search('Шахматы'))
  await waitFor(() => expect(titles()).toEqual(['Шахматы и чай из термоса']))
  expect(asked().at(-1)).toContain(`&sort=match&q=${encodeURIComponent('Шахматы')}`)
  await act(() => delay(50))
  expect(await storedTitles()).toEqual(stored)

  // With every further load refused, the week that stands right after the search is cleared can
  // only be the one kept in memory.
  service.refuse(FEED, { status: 503 })
  act(() => feed.search(''))
  expect(titles()).toEqual(week)
})

test('with the phone’s position, words also find what is farther than the week goes: nearest first, and once', async () => {
  phone.position = { lat: 55.7558, lng: 37.6173 }
  await setLocationChoice('device')
  await service.act('masha', 'PATCH /me', { radiusKm: 5, timePrefs: { dayparts: [], days: ['weekdays'] } })
  // About 0.14 degrees north of the phone, some 16 km, and so well outside the 5 km of the week.
  await publish('anya', 'Вареники за городом', 2 * DAY_MS, { lat: 55.9 })
  await publish('oleg', 'Вареники рядом', HOUR_MS)
  await open()
  expect(asked()[0]).toContain('&radius=5000&sort=match')
  act(() => feed.search('вареники'))
  await waitFor(() => expect(titles()).toEqual(['Вареники рядом', 'Вареники за городом']))
  act(() => router.push('/notifications'))
  act(() => router.back())
  await act(() => delay(50))
  // The start and the search: coming back to the tab doesn't repeat the search.
  expect(asked()).toHaveLength(2)
})

test('no list stands under another word or filter than its own, whatever becomes of the load', async () => {
  await open()
  const week = titles()
  service.refuse(FEED, { status: 503 })
  act(() => feed.search('сырники'))
  // Checked with no wait in between: the old week must be gone in the same step in which the word
  // changes, not once the load has failed.
  expect(feed).toMatchObject({ loading: true, activities: [] })
  await waitFor(() => expect(feed).toMatchObject({ failed: true, activities: [] }))
  act(() => feed.search(''))
  expect(titles()).toEqual(week)
  act(() => void feed.applyFilters({ when: 'any', access: 'approval' }))
  expect(feed).toMatchObject({ loading: true, activities: [] })
  await waitFor(() => expect(feed).toMatchObject({ failed: true, activities: [] }))
  await act(() => feed.applyFilters({ when: 'any', access: 'any' }))
  await waitFor(() => expect(titles()).toEqual(week))
})

test('only the newest of several answers counts', async () => {
  // Only the request of the start is held, so the search sent after it is answered first. The late
  // week must then not replace the result.
  const release = service.hold(FEED, { times: 1 })
  start()
  await waitFor(() => expect(asked()).toHaveLength(1))
  act(() => feed.search('шахматы'))
  await waitFor(() => expect(feed.activities).toHaveLength(1))
  release()
  await act(() => delay(50))
  expect(feed.activities).toHaveLength(1)
})

test('a join is not taken back by an answer from before it', async () => {
  await open()
  const card = feed.activities.find(({ joined }) => !joined)!
  const release = service.hold(FEED)
  // The own meetings fail as well, so neither answer can confirm the join. `showAtOnce` changes
  // the device alone, and the held answer still has the meeting as not joined.
  service.refuse(MINE, { status: 400 })
  const slow = reload()
  act(() => showAtOnce({ ...card, joined: true }))
  release()
  await slow
  expect(cardOf(card.id)?.joined).toBe(true)
})

test('a join is not taken back by news that were asked for before it', async () => {
  await open()
  const card = feed.activities.find(({ joined }) => !joined)!
  const release = service.hold('GET /activities/*')
  act(() => noteNews({ activityId: card.id }))
  // The reading must be on its way before the join is shown; the other way round, its answer would
  // rightly count as newer.
  await waitFor(() => expect(service.requests().at(-1)?.path).toBe(`/activities/${card.id}`))
  act(() => showAtOnce({ ...card, joined: true }))
  release()
  await act(() => delay(50))
  expect(cardOf(card.id)?.joined).toBe(true)
})

test('what the user has joined since the load is read again after a broken connection, too', async () => {
  await open()
  const { id, host } = feed.activities.find(({ joined }) => !joined)!
  await act(() => joinActivity(id))
  await waitFor(() => expect(cardOf(id)?.joined).toBe(true))
  // The host cancels on the service and the device isn't told. The gap alone has to make the feed
  // read the meeting again, though it was joined after the load.
  await service.act(host.id, `POST /activities/${id}/cancel`, { reason: 'Дождь' })
  act(noteGap)
  await waitFor(() => expect(cardOf(id)?.status).toBe('cancelled'))
})

test('a meeting that the user has published on another phone joins the week', async () => {
  await open()
  // For the invited only, so it has to come with the user's own meetings.
  await publish('masha', 'Утренний кофе', DAY_MS, { visibility: 'inviteOnly' })
  act(noteGap)
  await waitFor(() => expect(titles()).toContain('Утренний кофе'))
})

test('adds page after page, and asks again for one that did not come', async () => {
  service.addMeetings(20)
  await open()
  const first = titles()
  service.refuse(FEED, { status: 503, times: 1 })
  await act(() => feed.loadMore())
  expect(titles()).toEqual(first)

  // Two calls at once must share one request, and it must carry the same cursor as the page that
  // failed. With the start that makes three requests in all.
  await act(() => Promise.all([feed.loadMore(), feed.loadMore()]))
  const all = titles()
  expect(all.length).toBeGreaterThan(first.length)
  expect(all).toEqual(expect.arrayContaining(first))
  expect(new Set(all).size).toBe(all.length)
  const [failed, repeated, ...others] = asked().slice(1)
  expect(failed).toContain(`${asked()[0]}&cursor=`)
  expect(repeated).toBe(failed)
  expect(others).toEqual([])

  // The last page is in, so a further call asks for nothing.
  await act(() => feed.loadMore())
  expect(asked()).toHaveLength(3)
})

// After a 503 there are three requests: start, failed page and its repeat. After a 400 it stays at
// two, and `lacksPage` tells that the end of the list is missing.
test.each([
  ['did not come is asked for again, though the user stays at the end of the list', 503, 3, false],
  ['was refused is not: the answer would be the same', 400, 2, true],
])('a page that %s', async (_what, status, loads, lacksPage) => {
  service.addMeetings(20)
  await open()
  const { activities } = feed
  // Faked only once the list is open. Time still runs on by itself, which `waitFor` needs, and the
  // test can skip the pause before the repeat.
  jest.useFakeTimers({ advanceTimers: true })
  service.refuse(FEED, { status, times: 1 })
  await act(() => feed.loadMore())
  // The very same array, not an equal one: a failed page must not replace the list.
  expect(feed.activities).toBe(activities)
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  await waitFor(() => expect(feed.loadingMore).toBe(false))
  expect(asked()).toHaveLength(loads)
  expect(feed.lacksPage).toBe(lacksPage)
})

test('neither a break of the connection nor a join nor a return cuts the list, not even after a load that has failed', async () => {
  service.addMeetings(20)
  await open()
  await act(() => feed.loadMore())
  const all = titles()
  const isWhole = () => expect(titles()).toEqual(all)
  const joinLast = async () => {
    // The last card not yet joined, so that a reload of the first page alone would lose it. The
    // second call finds another one, as the first is joined by then.
    const { id } = feed.activities.findLast(({ joined }) => !joined)!
    act(() => router.push('/notifications'))
    await act(() => joinActivity(id))
    act(() => router.back())
    await waitFor(() => expect(cardOf(id)?.joined).toBe(true))
    isWhole()
  }
  act(noteGap)
  await joinLast()
  // The load of the return fails and leaves the list stale; the join after it must still not
  // shorten the list.
  service.refuse(FEED, { status: 400, times: 1 })
  await comeBack()
  await waitFor(() => expect(feed.stale).toBe(true))
  await joinLast()
})

test('a change that could not be read is still to be read after a load that has failed', async () => {
  await open()
  const id = meetingId('shahmaty')
  // Both ways to the new title fail once: the reading of the meeting and the load of the return.
  service.refuse('GET /activities/*', { status: 400, times: 1 })
  service.refuse(FEED, { status: 400, times: 1 })
  await service.act('oleg', `PATCH /activities/${id}`, { title: 'Чай и шахматы' })
  act(() => noteNews({ activityId: id }))
  await comeBack()
  await waitFor(() => expect(feed.stale).toBe(true))
  // News of another meeting sets off the next reading. The first title can only appear if its
  // meeting was still remembered as unread.
  act(() => noteNews({ activityId: meetingId('les') }))
  await waitFor(() => expect(titles()).toContain('Чай и шахматы'))
})

test('what could not be loaded anew is once the line is back', async () => {
  await open()
  service.refuse(FEED, { status: 503, times: 1 })
  await comeBack()
  await waitFor(() => expect(feed.stale).toBe(true))
  act(noteGap)
  await loaded()
  // The start, the failed return and the load after the gap.
  expect(asked()).toHaveLength(3)
})

test('back at the tab it loads again only after a change', async () => {
  await open()
  const loadsAfter = async (change?: () => unknown) => {
    act(() => router.push('/notifications'))
    await change?.()
    act(() => router.back())
    await act(() => delay(50))
    return asked().length
  }
  // The count goes 1, 2, 3, 3: changed preferences and the stale mark each cause one load, and the
  // mark is used up by it.
  expect(await loadsAfter()).toBe(1)
  expect(await loadsAfter(() => savePrefs({ radiusKm: 2, timePrefs: null }))).toBe(2)
  expect(await loadsAfter(markFeedStale)).toBe(3)
  expect(await loadsAfter()).toBe(3)
})

test('back at a week of nothing but the user’s own meetings, they find what others have published nearby', async () => {
  await service.act('masha', 'PATCH /me', { country: 'Россия', city: 'Омск' })
  const omsk = { lat: 54.99, lng: 73.37 }
  // The week doesn't show it.
  await publish('anya', 'Кофе в Омске', 10 * DAY_MS, omsk)
  await open()
  expect(feed.activities.length).toBeGreaterThan(0)
  act(() => router.push('/notifications'))
  await publish('anya', 'Чай в Омске', HOUR_MS, omsk)
  act(() => router.back())
  await waitFor(() => expect(titles()).toContain('Чай в Омске'))
  // Unlike the return to a full week, this one loads without any known change, because the list
  // held nobody else's meetings.
  expect(asked()).toHaveLength(2)
})

test('what the user hides goes at once, and stays hidden after a restart, also what they hid in another tab', async () => {
  await open()
  const others = feed.activities.filter(activity => !isMine(activity))
  const [one, two, three] = others.map(({ id }) => id) as [string, string, string]
  // Written past the open feed, as another tab would. The feed doesn't know of it yet, but when it
  // stores its own two it has to add to this list, not replace it.
  await cacheSet('feedHidden', [one])
  act(() => feed.hide(two))
  act(() => feed.hide(three))
  const hidden = () => [one, two, three].filter(id => !cardOf(id))
  expect(hidden()).toEqual([two, three])
  await waitFor(async () => expect(await cacheGet('feedHidden')).toEqual([one, two, three]))
  await open()
  expect(hidden()).toHaveLength(3)
})

test('the filters hold after a restart', async () => {
  await open()
  await act(() => feed.applyFilters({ when: 'any', access: 'approval' }))
  await loaded()
  await open()
  expect(feed.filters.access).toBe('approval')
  // The start without the filter, the choice, and the restart, whose first request must carry it
  // already.
  expect(asked().map(path => path.endsWith('&access=approval'))).toEqual([false, true, true])
})

test('the filters hold after a restart without any meeting, known or loaded', async () => {
  await service.signInAs('lena')
  await open()
  await act(() => feed.applyFilters({ when: 'today', access: 'approval' }))
  await loaded()
  expect(titles()).toEqual([])
  // No meeting is known and none can load, so the filters must come from the device by themselves.
  service.refuse(FEED, { status: 503 })
  start()
  await waitFor(() => expect(feed.failed).toBe(true))
  expect(feed.filters).toEqual({ when: 'today', access: 'approval' })
})

test('where the meetings are stays said while others load', async () => {
  await service.act('masha', 'PATCH /me', { country: 'Россия', city: 'Казань' })
  await open()
  const notice = feed.geoNotice
  expect(notice).toContain('Казань')
  const release = service.hold(FEED)
  await act(() => feed.applyFilters({ when: 'any', access: 'approval' }))
  expect(feed).toMatchObject({ loading: true, geoNotice: notice })
  release()
  await loaded()
})

test('a filter that is chosen already keeps the list', async () => {
  await open()
  const before = titles()
  // A copy with equal values: the filters are compared by content, and no second request goes out.
  await act(() => feed.applyFilters({ ...feed.filters }))
  expect(titles()).toEqual(before)
  expect(asked()).toHaveLength(1)
})

test('under a chosen day the user’s own meetings lead, at once where they are known; one joined there keeps its place', async () => {
  await publish('anya', 'Чай у Ани', HOUR_MS)
  await publish('oleg', 'Чай у Олега', HOUR_MS)
  await publish('masha', 'Кофе по ссылке', 2 * HOUR_MS, { visibility: 'linkOnly' })
  await open()
  const release = service.hold(FEED)
  await act(() => feed.applyFilters({ when: 'today', access: 'any' }))
  const own = ['Прогулка по Нескучному саду', 'Кофе по ссылке', 'Кофе и кроссворды']
  await waitFor(() => expect(titles()).toEqual(own))
  // The own meetings count as a loaded list, with the rest still to come as if it were a further
  // page.
  expect(feed).toMatchObject({ loading: false, loadingMore: true })
  release()
  await waitFor(() => expect(titles()).toHaveLength(5))
  const all = titles()
  expect(all.slice(0, 3)).toEqual(own)
  const last = feed.activities.at(-1)!
  await act(() => joinActivity(last.id))
  await waitFor(() => expect(cardOf(last.id)?.joined).toBe(true))
  // Own meetings lead when the list is built, but a later join must not move the card under the
  // user's finger.
  expect(titles()).toEqual(all)
})

test('where only the user’s own meetings of a day are known, the others are asked for until they come', async () => {
  await publish('anya', 'Чай у Ани', HOUR_MS)
  await open()
  service.refuse(FEED, { status: 503, times: 1 })
  jest.useFakeTimers({ advanceTimers: true })
  await act(() => feed.applyFilters({ when: 'today', access: 'any' }))
  await waitFor(() => expect(feed.stale).toBe(true))
  expect(titles()).toContain('Кофе и кроссворды')
  // Skips the pause before the repeat; only the first request was refused, so this one brings the
  // others.
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  await waitFor(() => expect(titles()).toContain('Чай у Ани'))
})

test('news of a meeting of another day does not bring it under «Сегодня»', async () => {
  await open()
  await act(() => feed.applyFilters({ when: 'today', access: 'any' }))
  await loaded()
  const today = titles()
  act(() => noteNews({ activityId: meetingId('kazan') }))
  // Waits until the reading is sent, then a little for its answer; without that the list would be
  // compared before the news could change it.
  await waitFor(() => expect(service.requests().at(-1)?.path).toBe(`/activities/${meetingId('kazan')}`))
  await act(() => delay(20))
  expect(titles()).toEqual(today)
})

test('after a sign-out nothing is stored any more', async () => {
  const release = service.hold(FEED)
  start()
  await waitFor(() => expect(asked()).toHaveLength(1))
  await clearToken()
  release()
  // The late answer still reaches the screen, but must not be written for an account that has
  // signed out.
  await loaded()
  await act(() => delay(20))
  expect(await cacheGet('feed')).toBeNull()
})
