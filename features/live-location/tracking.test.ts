/** The phone's files over real SQL, in a process that has loaded what the app's entry loads and no screen. */
import { fixAt, phone } from '@/test/phoneLocation'

import '@/index'

import { waitFor } from '@testing-library/react-native'
import { AppState } from 'react-native'

import { stopBackgroundWork, wipeDevice } from '@/lib/account/deviceWipe'
import { cancelActivity, deleteActivity } from '@/lib/activities/api'
import { changeMembership } from '@/lib/activities/membership'
import { delay } from '@/lib/async/waiting'
import { api } from '@/lib/client/api'
import { noteNews } from '@/lib/client/changes'
import * as notifications from '@/lib/device/background/notifications'
import { HOUR_MS, MINUTE_MS } from '@/lib/durations'
import { pointAway } from '@/lib/geo/geometry'
import type { Activity, LivePosition, LocationBatch } from '@/lib/records'
import { locationTables } from '@/lib/storage/locationTables'
import { meetingId, personId, useTestService } from '@/test/service'

import { trackingStats } from './recording/counters'
import { getActiveActivity } from './recording/sharedActivity'
import { queuedCount, readState, writeState } from './recording/tables'
import { LIVE_LOCATION_TASK } from './recording/taskName'
import { withdraw } from './recording/visibility'
import { beginSharing } from './sharing/switching'
import {
  catchUpTracking,
  flushQueue,
  isTracking,
  reconcileTracking,
  startTracking,
  stopTracking,
  stopWhereEnded,
} from './tracking'

// Jest lifts these mocks above the imports, so they are in place when '@/index' loads, although
// they are written below it.
jest.mock('expo-router/entry', () => ({}))
jest.mock('@/shell/root/page.css', () => ({}))

const service = useTestService()

/**
 * Most cases need one meeting; the second shows what must not spill over from one sharing to
 * another.
 */
const WALK = meetingId('sad')
const TRIP = meetingId('kazan')
const POINTS = 'POST /activities/*/location/points'
const SHARING = 'POST /activities/*/location/sharing'
const WITHDRAWAL = 'DELETE /activities/*/location/sharing'
const GATE = { lat: 55.7178, lng: 37.5917 }

/**
 * A negative number gives a time in the past: `inMinutes(-1)` is the end of a sharing that is
 * already over.
 */
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * MINUTE_MS).toISOString()
const areUpdatesOn = () => phone.tasks.has(LIVE_LOCATION_TASK)
/**
 * Wakes the task as the platform would, with all the positions in one batch. Called with nothing,
 * it is a run with an empty batch.
 */
const deliver = (...locations: unknown[]) => phone.wake(LIVE_LOCATION_TASK, { locations })

/** Steps of 100 m, three seconds apart, that end half a minute ago or earlier. */
const walk = (steps: number, from = 0) =>
  Array.from({ length: steps }, (_, step) =>
    fixAt(pointAway(GATE, (from + step) * 100, 0), Date.now() - 55_000 + (from + step) * 3000),
  )

/**
 * Pairs of meeting and number of points, in the order of the calls. Refused calls count too.
 * Splitting '/activities/<id>/location/points' at the slashes puts an empty string first, so the
 * id is at index 2.
 */
const uploads = () =>
  service
    .requests()
    .filter(({ path }) => path.endsWith('/points'))
    .map(({ path, body }) => [path.split('/')[2], (body as LocationBatch).points.length])

/** As on a phone in the pocket: only short waits come to an end. */
function restTimers(): void {
  // The real function is taken before the spy replaces it; otherwise `rest` would call itself
  // without end.
  const { setTimeout: begin } = globalThis
  // A wait of 1000 ms or more still gets a timer that can be cleared, but its work is swapped for
  // nothing. One of 999 ms runs as usual.
  const rest = (work: () => void, ms?: number) => begin(ms && ms >= 1000 ? () => {} : work, ms)
  jest.spyOn(globalThis, 'setTimeout').mockImplementation(rest as typeof setTimeout)
}

/**
 * Writes straight into the table, past the task and its filters. The times run backwards by a
 * millisecond a point: three points until T are stored as T, T-1 and T-2, so row order and time
 * order differ.
 */
async function enqueue(activityId: string, count = 1, until = Date.now()) {
  const unknown = { accuracyM: null, speedMs: null, headingDeg: null }
  for (let n = 0; n < count; n += 1) {
    await locationTables.enqueue({ activityId, ...GATE, ...unknown, recordedAt: until - n })
  }
}

/**
 * Asks the service, not the phone, and always as masha, whoever is signed in.
 */
const isSeen = async (id = WALK) =>
  (await service.act<{ activity: Activity }>('masha', `GET /activities/${id}`)).activity.mySharing

/**
 * Tells the service directly and hands the phone an answer with an end, so these tests begin with
 * both sides agreed and without going through beginSharing.
 */
async function share(closesAt = inMinutes(60)) {
  await service.act('masha', `POST /activities/${WALK}/location/sharing`)
  expect(await startTracking(WALK, 'Прогулка', 'meet', { closesAt })).toBe('started')
}

beforeEach(() => service.signInAs('masha'))

// The mocks go first: a spied table method that still rejects would otherwise be in force during
// the wipe.
afterEach(async () => {
  jest.restoreAllMocks()
  AppState.currentState = 'active'
  await wipeDevice()
  await readState()
})

describe('the task', () => {
  test('sends the first point at once, filters a batch, and sends the queue with its tenth point', async () => {
    await share()
    const steps = walk(11)
    await deliver(steps[0])
    expect([await queuedCount(), uploads()]).toEqual([0, [[WALK, 1]]])

    // Eleven positions arrive and nine are kept: steps 1 to 9. The repeated step 9 hasn't moved,
    // and the last one is too inaccurate. Nine is one short of the ten that set off an upload.
    await deliver(...steps.slice(1, 10), steps[9], fixAt(GATE, Date.now(), { accuracy: 900.4 }))
    expect([await queuedCount(), uploads()]).toEqual([9, [[WALK, 1]]])

    await deliver(steps[10])
    expect([await queuedCount(), uploads().slice(1)]).toEqual([0, [[WALK, 10]]])
    const { positions } = await service.act<{ positions: LivePosition[] }>(
      'anya',
      `GET /activities/${WALK}/location/positions`,
    )
    expect(positions.find(({ userId }) => userId === personId('masha'))?.lat).toBe(steps[10]!.coords.latitude)
    // The counters add up over the three runs: 1 + 11 + 1 = 13 positions, of which 2 were dropped
    // and 11 saved, sent in two calls of 1 and 10. The noted accuracy is that of the dropped
    // position, 900.4 rounded.
    expect((await trackingStats()).now).toMatchObject({
      ...{ stat_runs: 3, stat_fixes: 13, stat_drop_still: 1, stat_drop_accuracy: 1, stat_saved: 11 },
      ...{ stat_send_try: 2, stat_send_ok: 11, lastAccuracyM: 900 },
    })
  })

  test('counts the next point, though the phone stands still, when the first was older than the sharing', async () => {
    await share()
    // Recorded two minutes before the sharing began, so it doesn't count for the service. The next
    // one is at the same place and would normally be dropped as standing still; it has to pass, or
    // nobody would see the user until they moved. One point is accepted in the end.
    await deliver(fixAt(GATE, Date.now() - 2 * MINUTE_MS))
    await deliver(fixAt(GATE))
    expect([await queuedCount(), (await trackingStats()).now.stat_send_ok, areUpdatesOn()]).toEqual([0, 1, true])
  })

  test('keeps a step once that two runs at a time bring', async () => {
    await share()
    // Both runs bring the same place before either has finished, so the comparison with the last
    // kept point must not happen side by side.
    await Promise.all([deliver(...walk(1)), deliver(...walk(1))])
    expect([await queuedCount(), uploads()]).toEqual([0, [[WALK, 1]]])
  })

  test('sends a short queue once it is old', async () => {
    await share()
    // `walk(1, 5)` is the single step number five: 500 m from the gate and 40 seconds old. Both
    // points have to leave in one call.
    await deliver(fixAt(GATE, Date.now() - 2 * MINUTE_MS), ...walk(1, 5))
    expect(uploads()).toEqual([[WALK, 2]])
  })

  test('only notes the platform’s error; the next start makes that the period before', async () => {
    await share()
    // The batch comes together with an error, and its position is not stored: the queue is still
    // empty afterwards.
    await phone.wake(LIVE_LOCATION_TASK, { locations: walk(1) }, { message: 'Нет GPS' })
    await share()
    expect(await queuedCount()).toBe(0)
    expect(await trackingStats()).toMatchObject({
      now: { stat_runs: 0 },
      last: { stat_error: 1, lastError: 'Нет GPS' },
    })
  })

  test('warns once when its runs have become rare', async () => {
    const show = jest.spyOn(notifications, 'showNotification').mockResolvedValue()
    await share()
    await deliver()
    // Moving the last run back fakes a gap before the next one. Eleven minutes pass without a
    // word, thirteen bring the warning, and a second thirteen adds none, so the calls in total are
    // 0, 1 and 1.
    for (const minutes of [11, 13, 13]) {
      await writeState({ stat_last_run: String(Date.now() - minutes * MINUTE_MS) })
      await deliver()
      expect(show).toHaveBeenCalledTimes(minutes === 11 ? 0 : 1)
    }
  })
})

describe('a start', () => {
  test.each([
    [{ services: false, foreground: false }, 'services-off', []],
    [{ foreground: false, background: false }, 'need-foreground', ['foreground']],
    [{ foreground: false, askingAgain: false }, 'foreground-blocked', ['foreground']],
    [{ background: false }, 'need-background', ['background']],
    [{ precise: false }, 'need-precise', ['foreground']],
  ])('with %o gives "%s" and stores nothing', async (allows, result, questions) => {
    // The first row also denies the foreground permission, yet nothing is asked: the location
    // services are checked before any question. The counter written next has to survive, since a
    // start that fails must not begin a new period.
    Object.assign(phone.allows, allows)
    await writeState({ stat_runs: '4' })
    expect(await startTracking(WALK, null, 'meet', null)).toBe(result)
    expect([phone.questions, await readState()]).toEqual([questions, { stat_runs: '4' }])
  })

  test('takes over nothing of another meeting', async () => {
    await share(inMinutes(-1))
    // The sharing before had a title and an end that has passed. If either stayed in the state,
    // TRIP would carry the wrong name or be stopped at once.
    await startTracking(TRIP, null, 'sport', null)
    const nothing = { title: null, closesAt: null, announcedAt: null }
    expect(await getActiveActivity()).toEqual({ id: TRIP, profile: 'sport', ...nothing })
    expect(phone.tasks.get(LIVE_LOCATION_TASK)).toMatchObject({ timeInterval: 1000 })
    expect([await isTracking(TRIP), await isTracking(WALK)]).toEqual([true, false])
  })

  test('that the platform refuses leaves nothing running', async () => {
    await share()
    // The platform refuses when WALK has already given way, so the outcome is no sharing at all,
    // not a return to the former one.
    phone.beforeStart = () => Promise.reject(new Error('In the background'))
    expect(await startTracking(TRIP, null, 'meet', null)).toBe('failed')
    expect([areUpdatesOn(), await getActiveActivity()]).toEqual([false, null])
  })

  test('during a stop’s last upload is not undone by it', async () => {
    await share()
    await deliver(...walk(1))
    service.refuse(POINTS, { delayMs: 300 })
    await Promise.all([stopTracking(), startTracking(TRIP, null, 'meet', null)])
    expect(await isTracking(TRIP)).toBe(true)
  })
})

describe('a stop', () => {
  test('sends what was recorded, and records nothing while that upload hangs', async () => {
    await share()
    await deliver(...walk(2))
    service.refuse(POINTS, { delayMs: 300 })
    // The third step arrives while the stop is under way. It must be neither stored nor sent: the
    // one upload holds the two steps from before.
    await Promise.all([stopTracking(), deliver(...walk(1, 2))])
    expect([areUpdatesOn(), await queuedCount(), uploads()]).toEqual([false, 0, [[WALK, 2]]])
  })

  test('sends what was recorded during an upload', async () => {
    await share()
    // Keeps the first upload open until `release` is called. That is why `running` and `stopping`
    // are not awaited before it: they may depend on that upload, and the test would hang.
    const release = service.hold(POINTS)
    const [first, second] = walk(2)
    const running = deliver(first)
    await waitFor(() => expect(uploads()).toHaveLength(1), { interval: 5 })
    // Recorded after the open upload took its points, so it isn't part of that call. The stop has
    // to send once more when the call is done.
    await deliver(second)
    const stopping = stopTracking()
    release()
    await Promise.all([running, stopping])
    expect(await queuedCount()).toBe(0)
  })

  test('holds when the database fails, and is repeated in place of a restart', async () => {
    await share()
    // The state can't be deleted, so the meeting's id stays stored although the updates are off.
    // Neither the task nor reconcile may take that leftover for a running sharing.
    const deleting = jest.spyOn(locationTables, 'deleteState').mockRejectedValue(new Error('Disk is full'))
    await expect(stopTracking()).rejects.toThrow('Disk is full')
    expect(areUpdatesOn()).toBe(false)
    await deliver(...walk(1))
    expect([await reconcileTracking(), areUpdatesOn(), await queuedCount()]).toEqual([false, false, 0])

    // With the database working again, reconcile finishes the stop that was left half done.
    deleting.mockRestore()
    await reconcileTracking()
    expect(await readState()).not.toHaveProperty('activity_id')
  })

  test('holds against a start that still waits for its permissions', async () => {
    // The start is called first, but the stop comes while it waits, and the later wish wins: the
    // start reports 'failed' and leaves no state.
    const [result] = await Promise.all([startTracking(WALK, null, 'meet', null), stopTracking()])
    expect([result, areUpdatesOn(), await getActiveActivity()]).toEqual(['failed', false, null])
  })

  test('during a restart leaves no updates running for nobody', async () => {
    await share()
    // The platform has lost the updates while the state still names a meeting, which is what makes
    // reconcile restart. The stop then comes at the last moment, just before the platform begins.
    phone.tasks.clear()
    phone.beforeStart = stopTracking
    expect([await reconcileTracking(), areUpdatesOn()]).toEqual([false, false])
  })

  test.each([
    ['reconcile', () => reconcileTracking()],
    ['the task', () => deliver(...walk(1))],
  ])('is made by %s in the background when the time is over', async (_who, run) => {
    // The end lies a minute back from the outset, so whichever of the two runs first has to notice
    // it. The step that the task brings is not stored.
    await share(inMinutes(-1))
    AppState.currentState = 'background'
    await run()
    expect([areUpdatesOn(), await getActiveActivity(), await queuedCount()]).toEqual([false, null, 0])
  })
})

// There is no expectation because Jest fails the test if the returned promise rejects.
test('the entry also defines the task of the geofences', () => phone.wake('vl-geofence-checkin', null))

test('reconcile restarts only stalled updates, only in the foreground, and names a nameless sharing', async () => {
  await startTracking(WALK, null, 'meet', null)
  expect(await reconcileTracking()).toBe(false)

  // Seventy seconds without a run count as stalled, while the fresh start above didn't. The two
  // calls that follow differ just in the app's state, which shows that the background alone holds
  // a restart back.
  await writeState({ stat_started_at: String(Date.now() - 70_000) })
  AppState.currentState = 'background'
  expect(await reconcileTracking()).toBe(false)
  AppState.currentState = 'active'
  expect(await reconcileTracking('Сад')).toBe(true)
  expect(JSON.stringify(phone.tasks.get(LIVE_LOCATION_TASK))).toContain('Участники «Сад» видят')
  expect(await readState()).toMatchObject({ stat_restarts: '1', activity_title: 'Сад' })
})

describe('the upload', () => {
  test('sends a long way whole, 300 points a call, and keeps it over a failure', async () => {
    await share()
    await enqueue(WALK, 1000)
    // The first call fails, so nothing is removed from the queue and the same 300 points go out
    // again later: five calls for 1000 points.
    service.refuse(POINTS, { status: 503, times: 1 })
    expect([await flushQueue(), await queuedCount()]).toEqual([0, 1000])
    // Two flushes at once share one pass. Both report 1000, and the points are sent once, as 300 +
    // 300 + 300 + 100.
    expect(await Promise.all([flushQueue(), flushQueue()])).toEqual([1000, 1000])
    expect(uploads().map(([, points]) => points)).toEqual([300, 300, 300, 300, 100])
  })

  test('drops what a meeting refuses, and goes on with the next', async () => {
    await share()
    await enqueue(TRIP)
    await enqueue(WALK)
    // Rows are taken in the order they were stored. The first 300 hold one TRIP point, the WALK
    // point and 298 more of TRIP, hence 299 and 1; of the 400, 102 are left for the next round.
    // TRIP was never announced, so its points are refused and dropped, and the flush counts 1.
    await enqueue(TRIP, 400)
    expect(await flushQueue()).toBe(1)
    expect(uploads()).toEqual([
      [TRIP, 299],
      [WALK, 1],
      [TRIP, 102],
    ])
    expect([await queuedCount(), areUpdatesOn(), (await trackingStats()).now.lastStatus]).toEqual([0, true, 422])
  })

  test('loses only the points that come too late: they say nothing of the sharing that runs', async () => {
    await share()
    // Exactly 300 old points fill the first call, so the refusal concerns them alone. The fresh
    // one goes in the second call and is accepted.
    await enqueue(WALK, 300, Date.now() - 3 * HOUR_MS)
    await enqueue(WALK)
    expect([await flushQueue(), areUpdatesOn(), await queuedCount()]).toEqual([1, true, 0])
  })

  test('outlives a clock that is behind the service’s, but not an end that the service has set', async () => {
    // The service is three minutes ahead, so a position taken now looks to it older than the
    // sharing. That refusal must not end anything; a position three minutes later is accepted.
    service.moveClock(3 * MINUTE_MS)
    await share()
    await deliver(fixAt(GATE))
    expect([areUpdatesOn(), (await trackingStats()).now.stat_send_ok]).toEqual([true, 0])
    await deliver(fixAt(GATE, Date.now() + 3 * MINUTE_MS))
    expect([areUpdatesOn(), (await trackingStats()).now.stat_send_ok]).toEqual([true, 1])

    await service.act('masha', `DELETE /activities/${WALK}/location/sharing`)
    // Ten minutes ahead is later than the start by either clock, so a slow clock no longer
    // explains the refusal and the phone has to stop.
    await enqueue(WALK, 1, Date.now() + 10 * MINUTE_MS)
    await flushQueue()
    expect(areUpdatesOn()).toBe(false)
  })

  test('takes the user off the map when it gives up on a clock that is far behind', async () => {
    service.moveClock(HOUR_MS)
    await share()
    // Even ten minutes ahead, the point is still 50 minutes before the start as the service sees
    // it. The phone gives up here, and must then withdraw too, as the service itself still shows
    // the user.
    await enqueue(WALK, 1, Date.now() + 10 * MINUTE_MS)
    await flushQueue()
    expect(areUpdatesOn()).toBe(false)
    await waitFor(async () => expect(await isSeen()).toBe(false))
  })

  test('ends the sharing when its own meeting refuses, also behind a dark screen', async () => {
    await share()
    // From here on no wait of a second or more ends, so a stop that relied on one would never
    // come.
    restTimers()
    await enqueue(WALK)
    await enqueue(TRIP)
    service.refuse(POINTS, { status: 404 })
    await flushQueue()
    // The point that stays is TRIP's: after the refusal by WALK the flush goes no further.
    expect([areUpdatesOn(), await getActiveActivity(), await queuedCount()]).toEqual([false, null, 1])
  })
})

describe('the end of a meeting for the user', () => {
  // Done by the organiser directly at the service, so masha's phone learns of it through the news
  // or the catch-up that follows.
  const cancel = () => service.act('anya', `POST /activities/${WALK}/cancel`, { reason: 'Дождь' })

  test.each<[string, string, () => Promise<unknown>]>([
    ['they leave', 'masha', () => changeMembership(WALK, 'leave')],
    ['they cancel it', 'anya', () => cancelActivity(WALK, 'Дождь')],
    ['they delete it', 'anya', () => deleteActivity(WALK)],
    ['they hear that it was cancelled', 'masha', () => cancel().then(() => noteNews({ activityId: WALK }))],
    ['it was cancelled while the app was closed', 'masha', () => cancel().then(catchUpTracking)],
  ])('ends the recording at once: %s', async (_how, who, end) => {
    await service.signInAs(who)
    await beginSharing({ id: WALK })
    expect(areUpdatesOn()).toBe(true)
    await end()
    await waitFor(() => expect(areUpdatesOn()).toBe(false))
  })

  test('is not that the service sees no position of theirs yet', async () => {
    // The service was never told, so it shows nobody, while the phone records. The catch-up must
    // not read that as the end of the meeting.
    await startTracking(WALK, null, 'meet', {})
    await catchUpTracking()
    expect([await isSeen(), areUpdatesOn()]).toEqual([false, true])
  })

  test('says nothing of another meeting, nor of a sharing that is about to begin', async () => {
    await beginSharing({ id: TRIP })
    await changeMembership(WALK, 'leave')
    await stopWhereEnded()
    expect(await isTracking(TRIP)).toBe(true)

    await service.act('masha', `POST /activities/${WALK}/join`)
    // TRIP is left at the service alone, so the phone still records for it. stopWhereEnded may end
    // that sharing, but the start for WALK, held at its announcement, must come through.
    await service.act('masha', `POST /activities/${TRIP}/leave`)
    const release = service.hold(SHARING)
    const starting = beginSharing({ id: WALK })
    await waitFor(() => expect(service.requests().at(-1)?.path).toMatch(/sharing$/), { interval: 5 })
    await stopWhereEnded()
    release()
    expect(await starting).toBe('started')
  })
})

describe('the service', () => {
  test('hears of a start without a network before the first points that count', async () => {
    // Two failures: one for the start, which goes on because of `evenOffline`, and one for the
    // first flush, which therefore keeps its nine points.
    service.refuse(SHARING, { status: 503, times: 2 })
    expect(await beginSharing({ id: WALK, evenOffline: true })).toBe('started')
    await enqueue(WALK, 9, Date.now() - 2 * MINUTE_MS)
    expect([await flushQueue(), await queuedCount()]).toEqual([0, 9])

    // Now the announcement gets through, and its answer brings the end of the sharing. The nine
    // points are older than it, so they are dropped without stopping the updates.
    await flushQueue()
    expect([areUpdatesOn(), await isSeen(), await queuedCount()]).toEqual([true, true, 0])
    expect((await getActiveActivity())?.closesAt).toEqual(expect.any(String))
    await deliver(fixAt(GATE))
    expect([await queuedCount(), uploads().at(-1)]).toEqual([0, [WALK, 1]])
  })

  test('hears once of a sharing whose end it doesn’t name, and ends it by refusing the points', async () => {
    const { post } = api
    // The call really goes out and the service starts showing the user, but the phone gets an
    // empty answer. It must take that as heard, and not announce again with each upload.
    jest.spyOn(api, 'post').mockImplementation(async (path, ...rest) => {
      const answer = await post(path, ...rest)
      return path.endsWith('/sharing') ? {} : answer
    })
    await beginSharing({ id: WALK })
    await deliver(fixAt(GATE))
    expect(service.requests().filter(({ path }) => path.endsWith('/sharing'))).toHaveLength(1)
    expect([await queuedCount(), areUpdatesOn()]).toEqual([0, true])

    // The phone knows no end, so the refusal of a point recorded after it is what tells it to
    // stop.
    service.moveClock(7 * HOUR_MS)
    await enqueue(WALK, 1, Date.now() + 7 * HOUR_MS)
    await flushQueue()
    expect(areUpdatesOn()).toBe(false)
  })

  test('ends a start without a network that it refuses later', async () => {
    service.refuse(SHARING, { status: 503, times: 1 })
    await beginSharing({ id: WALK, evenOffline: true })
    // A 503 left the question open; a 422 is an answer, and it ends the sharing that began without
    // one.
    service.refuse(SHARING, { status: 422 })
    await flushQueue()
    expect(areUpdatesOn()).toBe(false)
  })

  test('is told of a stop until it has heard', async () => {
    await share()
    // One refusal is enough to leave the user shown after the first catch-up. The stop has to stay
    // noted until a call succeeds, which the second one does.
    service.refuse(WITHDRAWAL, { status: 503, times: 1 })
    await stopTracking()
    await catchUpTracking()
    expect(await isSeen()).toBe(true)
    await catchUpTracking()
    expect(await isSeen()).toBe(false)
  })

  test('is told again before long of a stop whose call broke off, though nobody comes back to the app', async () => {
    await share()
    await stopTracking()
    service.refuse(WITHDRAWAL, { cut: 'connection', times: 2 })
    // Switched before the failing call, so that the next attempt is timed on the fake clock.
    // `advanceTimers` lets that clock also move with real time, so other waits still end.
    jest.useFakeTimers({ advanceTimers: true })
    await expect(withdraw()).rejects.toThrow()
    // Half of the way: after 15 seconds the user is still shown, after 30 the repeated call has
    // gone through.
    await jest.advanceTimersByTimeAsync(15_000)
    expect(await isSeen()).toBe(true)
    await jest.advanceTimersByTimeAsync(15_000)
    jest.useRealTimers()
    await waitFor(async () => expect(await isSeen()).toBe(false))
  })

  test('is not told of a former stop once sharing has begun anew', async () => {
    await share()
    await stopTracking()
    // `isWanted` assigns a promise, which `!!` turns into true, so the start goes on while the
    // catch-up runs beside it. It is awaited before the check: a late withdrawal of the old
    // sharing would show by then.
    let returning: Promise<void> | undefined
    // As when the question for a permission sends the app away and back.
    const isWanted = () => !!(returning = catchUpTracking())
    expect(await beginSharing({ id: WALK, isWanted })).toBe('started')
    await returning
    expect(await isSeen()).toBe(true)
  })

  test('hears of a start that ended with its process, while the user was asked for a permission', async () => {
    let answer = (_: object) => {}
    const ask = jest.spyOn(jest.requireMock('expo-location'), 'requestForegroundPermissionsAsync')
    ask.mockReturnValue(new Promise(resolve => (answer = resolve)))
    phone.allows.foreground = false
    const starting = beginSharing({ id: WALK })
    await waitFor(() => expect(ask).toHaveBeenCalled())
    // The start is waiting for the user's answer. In the same process it is still alive, so its
    // noted withdrawal must not be sent yet.
    await catchUpTracking()
    expect(await isSeen()).toBe(true)

    // This is what a process that dies at the question would leave behind. The start is then ended
    // properly, which empties the state, and the copy is put back with the user shown again: a
    // catch-up that knows of no start under way has to withdraw.
    const leftToNextProcess = (await readState()) as Record<string, string>
    answer({ granted: false })
    await starting
    await waitFor(async () => expect(await readState()).toEqual({}))
    await service.act('masha', `POST /activities/${WALK}/location/sharing`)
    await writeState(leftToNextProcess)
    await catchUpTracking()
    expect(await isSeen()).toBe(false)
  })

  test('hears of both meetings when the second can’t take the place of the first', async () => {
    await share()
    phone.beforeStart = () => Promise.reject(new Error('In the background'))
    expect(await beginSharing({ id: TRIP })).toBe('failed')
    // beginSharing doesn't wait for its withdrawals, so the service is asked until both are done.
    await waitFor(async () => expect([await isSeen(), await isSeen(TRIP)]).toEqual([false, false]))
  })

  test('goes on showing the user when a second start of the same sharing fails', async () => {
    await share()
    // `isWanted` stops the second start before it touches the recording. The meeting recorded is
    // the same one, so beginSharing must not withdraw it.
    expect(await beginSharing({ id: WALK, isWanted: () => false })).toBe('failed')
    await catchUpTracking()
    expect([areUpdatesOn(), await isSeen()]).toEqual([true, true])
  })

  test('hears of a sign-out that comes while sharing begins', async () => {
    const release = service.hold(SHARING)
    const starting = beginSharing({ id: WALK })
    await waitFor(() => expect(service.requests().at(-1)?.method).toBe('POST'), { interval: 5 })
    // The sign-out begins while the announcement is held. Once it settles the user has to be off
    // the map, although the service began to show them only after the release.
    const signingOut = stopBackgroundWork()
    release()
    await signingOut
    expect(await isSeen()).toBe(false)
    expect(await starting).toBe('failed')
  })

  test('goes on showing a user who left the first start and began anew', async () => {
    const release = service.hold(SHARING)
    let isOpen = true
    const first = beginSharing({ id: WALK, isWanted: () => isOpen })
    await waitFor(() => expect(service.requests().at(-1)?.method).toBe('POST'), { interval: 5 })
    // The first start is no longer wanted when its answer comes, and fails. It is not the latest
    // start for this meeting, so it must leave the withdrawing to the second.
    isOpen = false
    const second = beginSharing({ id: WALK })
    release()
    expect(await Promise.all([first, second])).toEqual(['failed', 'started'])
    await catchUpTracking()
    expect([areUpdatesOn(), await isSeen()]).toEqual([true, true])
  })

  test('hears of a sign-out while the session lasts', async () => {
    await share()
    await stopBackgroundWork()
    // Checked without waiting: the withdrawal has to be done when the call resolves, as the
    // session may end right after.
    expect(await isSeen()).toBe(false)
  })
})

describe('under random trouble', () => {
  // Each result is the seed of the next, so a failing seed makes the same choices again, though
  // not the same timing. For seed 1 the start is 7_919_777 and the first draw about 0.02. A draw
  // stays below 1, which keeps the index in `oneOf` within the list.
  const seeded = (seed: number) => () => (seed = (seed * 48_271) % 2_147_483_647) / 2_147_483_647
  const CALLS = [SHARING, WITHDRAWAL, POINTS, 'GET /activities/*'] as const
  const TROUBLES = [{ cut: 'answer' }, { cut: 'connection' }, { status: 503 }, { delayMs: 20 }] as const

  test.each(Array.from({ length: 12 }, (_, index) => index + 1))(
    'phone and service agree on who is shown (seed %i)',
    async seed => {
      const random = seeded(seed * 7_919_777)
      const oneOf = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)]!
      // With the profile given, beginSharing doesn't look the meeting up.
      const start = () => beginSharing({ id: oneOf([WALK, TRIP]), profile: 'meet', evenOffline: random() < 0.5 })
      const stop = () => Promise.all([stopTracking(), withdraw(oneOf([WALK, TRIP]))])
      const steps: (() => Promise<unknown>)[] = [start, start, stop, catchUpTracking, () => deliver(fixAt(GATE))]

      for (let round = 1; round <= 12; round += 1) {
        const underWay: Promise<unknown>[] = []
        for (let step = 1; step <= 4; step += 1) {
          // Trouble is set for one call that may not come in this step, so it can also strike a
          // later one.
          if (random() < 0.5) service.refuse(oneOf(CALLS), { ...oneOf(TROUBLES), times: 1 })
          if (random() < 0.2) {
            const write = oneOf(['writeState', 'deleteState'] as const)
            jest.spyOn(locationTables, write).mockRejectedValueOnce(new Error('Disk is full'))
          }
          // Not awaited, so up to four steps overlap. Their errors are expected here; what counts
          // is the state at the end of the round.
          underWay.push(oneOf(steps)().catch(() => {}))
          await delay(random() * 15)
        }
        // The steps finish first, then the unspent troubles are cleared, so one undisturbed
        // catch-up has to be enough to bring both sides together.
        await Promise.all(underWay)
        jest.restoreAllMocks()
        service.calm()
        await catchUpTracking()
        // The round stands on both sides of the comparison just to show up in the message of a
        // failure.
        for (const id of [WALK, TRIP]) expect([round, await isSeen(id)]).toEqual([round, await isTracking(id)])
      }
    },
  )
})

describe('after a sign-out', () => {
  test('nothing runs and nothing is stored, not even of a run that was under way', async () => {
    await share()
    const { enqueue } = locationTables
    // The wipe happens in the middle of a run, just before its first point is stored, and the
    // point is then really written. The run has to notice and leave nothing, neither this point
    // nor the other two.
    jest.spyOn(locationTables, 'enqueue').mockImplementationOnce(async point => {
      await wipeDevice()
      return enqueue(point)
    })
    await deliver(...walk(3))
    expect([areUpdatesOn(), await queuedCount(), await readState()]).toEqual([false, 0, {}])
  })

  test('an upload under way sends no more, in nobody’s name', async () => {
    await share()
    await enqueue(WALK)
    await enqueue(TRIP)
    const release = service.hold(POINTS)
    const flushing = flushQueue()
    // WALK's upload is on its way and TRIP's point is next. The wipe and the new sign-in come in
    // between, so a second call would go out as kostya.
    await waitFor(() => expect(uploads()).toHaveLength(1), { interval: 5 })
    await wipeDevice()
    await service.signInAs('kostya')
    release()
    await flushing
    expect(uploads()).toHaveLength(1)
  })

  test('the next user sends no leftovers, though the wipe failed', async () => {
    await share()
    service.refuse(POINTS, { status: 503, times: 2 })
    await deliver(...walk(2))
    await stopBackgroundWork()
    expect([areUpdatesOn(), await queuedCount()]).toEqual([false, 2])

    // The leftovers stay in the table because clearing it fails once, and one more point is added.
    jest.spyOn(locationTables, 'clear').mockRejectedValueOnce(new Error('Disk is busy'))
    await wipeDevice()
    await enqueue(WALK)
    await service.signInAs('kostya')
    await flushQueue()
    // Both uploads date from before the sign-in; a third would have carried the former user's
    // points under the new name.
    expect(uploads()).toHaveLength(2)
  })
})
