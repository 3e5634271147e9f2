/*
 * Runs `api` against faked requests and a faked clock. A test queues outcomes with
 * `requests.next`, starts a call, moves the clock through its waits and time-outs, and then looks
 * at the error or at `requests.sent`. Calls that fail go through `failureOf`, which takes hold of
 * the rejection before the clock moves. Each test begins in the foreground with the token
 * "secret", but the report throttle inside `api.ts` lives on from one test to the next.
 */
import { AppState } from 'react-native'

import { setConnected } from '@/test/comings'
import { fakeRequests } from '@/test/fakeRequests'

import { reportError } from '../telemetry/reports'
import { api, ApiError, createReportThrottle, didNothing, isOwnApi, isRefusal, path, withQuery } from './api'
import { API_BASE_URL } from './config'
import { clearToken, setToken } from './token'

jest.mock('../telemetry/reports', () => ({ reportError: jest.fn() }))

let requests: ReturnType<typeof fakeRequests>

// The mocked `reportError` is shared by the tests, and one of them puts the app into the
// background, so both are set back here.
beforeEach(async () => {
  jest.useFakeTimers()
  jest.mocked(reportError).mockClear()
  AppState.currentState = 'active'
  requests = fakeRequests()
  await setToken('secret')
})
afterEach(() => jest.useRealTimers())

/**
 * Turns the call around: its error becomes the value, and a success fails the test instead of
 * passing unnoticed.
 */
const failureOf = (call: Promise<unknown>): Promise<ApiError> =>
  call.then(
    () => Promise.reject(new Error('The call succeeded')),
    (error: ApiError) => error,
  )

describe('path', () => {
  // An empty result is the path that calls refuse. Slashes inside an id are encoded, so
  // "../activities/7" stays a single segment under /places.
  test.each([
    ['..', ''],
    ['.', ''],
    ['', ''],
    ['../activities/7', '/places/..%2Factivities%2F7/visited'],
    ['a b?c#d', '/places/a%20b%3Fc%23d/visited'],
  ])('an id of %j cannot lead to another resource', (id, written) => {
    expect(path`/places/${id}/visited`).toBe(written)
  })

  test('queries take any text', () => {
    // Behind the question mark dots lead nowhere, so the value that is refused as a segment is
    // allowed here.
    expect(path`/users/search?q=${'..'}`).toBe('/users/search?q=..')
    expect(withQuery(path`/activities`, { lat: 55.7, q: 'чай & кофе', cursor: null })).toBe(
      '/activities?lat=55.7&q=%D1%87%D0%B0%D0%B9%20%26%20%D0%BA%D0%BE%D1%84%D0%B5',
    )
  })

  test('half an emoji is no failure, and a whole one stays whole', () => {
    const cut = '🎉🎉'.slice(0, 3)
    expect(path`/tags/${cut}`).toBe('/tags/%F0%9F%8E%89%EF%BF%BD')
    expect(withQuery(path`/activities`, { q: cut })).toBe('/activities?q=%F0%9F%8E%89%EF%BF%BD')
  })

  test('a refused id is not sent', async () => {
    expect(await failureOf(api.delete(path`/places/${'..'}`))).toMatchObject({ status: 404 })
    expect(requests.sent).toHaveLength(0)
  })
})

test('sends JSON with the token, and nothing for a missing body', async () => {
  // Null is a body and is sent as JSON; only undefined means no body, and then the content type is
  // left out as well.
  requests.next({ status: 200, text: '{"ok":true}' })
  expect(await api.post(path`/a`, { b: 1 })).toEqual({ ok: true })
  await api.post(path`/a`, null)
  await api.post(path`/a`)
  expect(requests.sent.map(({ body }) => body)).toEqual(['{"b":1}', 'null', undefined])
  expect(requests.sent[0]).toMatchObject({
    method: 'POST',
    url: `${API_BASE_URL}/a`,
    headers: { Accept: 'application/json', 'Content-Type': 'application/json', Authorization: 'Bearer secret' },
  })
  expect(requests.sent[2]!.headers).not.toHaveProperty('Content-Type')
})

// Each of the three calls lacks the token for another reason: a foreign host, `auth: false`, and
// no token at all.
test('the token goes to the service only, and only when wanted', async () => {
  await api.get('https://elsewhere.example/a')
  await api.get(path`/a`, { auth: false })
  await clearToken()
  await api.get(path`/a`)
  for (const { headers } of requests.sent) expect(headers).not.toHaveProperty('Authorization')
})

test('a read is not repeated in the name of somebody who has signed out', async () => {
  requests.next({ breaks: 'before headers' })
  const failing = failureOf(api.get(path`/a`))
  // Lets the first try break, so that the sign-out falls into the 300 ms before the repeat. The
  // token is compared after that wait; cleared any earlier, it would not have been part of the
  // call.
  await jest.advanceTimersByTimeAsync(0)
  await clearToken()
  await jest.runAllTimersAsync()
  expect(await failing).toMatchObject({ code: 'CANCELED' })
  expect(requests.sent).toHaveLength(1)
})

// The base loses its trailing slash, and then the URL must end there or go on with "/" or "?". A
// plain prefix check would let /api2 through.
test.each([
  ['https://host/api', true],
  ['https://host/api/users', true],
  ['https://host/api?x=1', true],
  ['https://host/api2/users', false],
  ['https://host.evil/api', false],
])('%s belongs to https://host/api/: %s', (url, own) => {
  expect(isOwnApi(url, 'https://host/api/')).toBe(own)
})

test('a success without a body gives nothing; a page in place of JSON fails a read', async () => {
  const page = { status: 200, text: '<html>' }
  // The same page comes twice: the write ignores it, since its status was a success, while the
  // read needs something it can parse.
  requests.next({ status: 204 }, { status: 200 }, page, page)
  expect(await api.get(path`/a`)).toBeUndefined()
  expect(await api.get(path`/a`)).toBeUndefined()
  expect(await api.post(path`/a`)).toBeUndefined()
  expect(await failureOf(api.get(path`/a`))).toMatchObject({ code: 'BAD_ANSWER' })
})

test('the service’s refusals come at once, with what it said', async () => {
  requests.next(
    { status: 409, text: '{"error":{"code":"ACTIVITY_FULL","message":"Мест нет","details":{"id":1}}}' },
    { status: 503, text: 'Bad gateway' },
  )
  expect(await failureOf(api.get(path`/a`))).toMatchObject({
    status: 409,
    code: 'ACTIVITY_FULL',
    message: 'Мест нет',
    details: { id: 1 },
  })
  expect(await failureOf(api.get(path`/a`))).toMatchObject({ code: 'HTTP_503', message: 'Request failed (503)' })
  // An answer with an error status ends the call, even for a read: only broken connections are
  // tried again.
  expect(requests.sent).toHaveLength(2)
  expect(reportError).not.toHaveBeenCalled()
})

test('a read survives three broken connections, a write does not repeat itself', async () => {
  const broken = { breaks: 'before headers' } as const
  requests.next(broken, broken, broken, { status: 200, text: '1' })
  const read = api.get(path`/a`)
  // The waits grow by 300 ms: 300 + 600 + 900 = 1800. One millisecond before that the fourth and
  // last try is still to come.
  await jest.advanceTimersByTimeAsync(300 + 600 + 899)
  expect(requests.sent).toHaveLength(3)
  await jest.advanceTimersByTimeAsync(1)
  expect(await read).toBe(1)

  requests.next(broken)
  expect(await failureOf(api.post(path`/a`))).toMatchObject({ code: 'NETWORK', message: 'Нет соединения с сервером' })
  // Four tries of the read and one of the write.
  expect(requests.sent).toHaveLength(5)
})

// The last column adds up the break, the 300 ms wait and the 20 s time-out of the silent repeat: 1
// + 0.3 + 20 = 21.3. Breaks after more than 2 s are told at once, and the second outcome stays
// unused.
test.each([
  ['breaks at once is sent again', { breaks: 'before headers' }, 2, 20.3],
  ['breaks soon is sent again', { breaks: 'before headers', seconds: 1 }, 2, 21.3],
  ['breaks later is not: its user may have done otherwise since', { breaks: 'before headers', seconds: 3 }, 1, 3],
  ['no one answers is not, either', 'silence', 1, 20],
] as const)('a repeatable write that %s', async (_name, outcome, calls, toldAfterSeconds) => {
  requests.next(outcome, 'silence')
  const told = jest.fn()
  void failureOf(api.post(path`/a`, {}, { repeatable: true })).then(told)
  await jest.advanceTimersByTimeAsync(toldAfterSeconds * 1000 - 1)
  expect(told).not.toHaveBeenCalled()
  await jest.advanceTimersByTimeAsync(1)
  expect(told).toHaveBeenCalled()
  expect(requests.sent).toHaveLength(calls)
})

test('a call ends as soon as the platform has given it up', async () => {
  requests.next('timeout')
  const call = failureOf(api.post(path`/a`))
  await jest.advanceTimersByTimeAsync(0)
  // A settled call wins the race because it stands first; one still pending loses to the plain
  // string.
  expect(await Promise.race([call, 'still waits'])).toMatchObject({ code: 'NETWORK' })
})

// 40 s is far beyond the 8 s of a read, as the time-out measures silence and not the whole
// duration.
test('a long answer may take its time while it keeps arriving', async () => {
  requests.next({ status: 200, text: '1', seconds: 40 })
  const read = api.get(path`/a`)
  await jest.advanceTimersByTimeAsync(40_000)
  expect(await read).toBe(1)
  expect(requests.sent).toHaveLength(1)
})

test('a write without a network was never sent, but one that had no answer may have been', async () => {
  const broken = { breaks: 'before headers' } as const
  requests.next(broken, 'silence')
  setConnected(false)
  // The clock stands still here, so a repeat would hang in its wait: an unsent write fails at
  // once, even a repeatable one.
  expect(didNothing(await failureOf(api.post(path`/a`, {}, { repeatable: true })))).toBe(true)
  expect(requests.sent).toHaveLength(1)

  // Still offline, but a time-out doesn't count as unsent.
  const unanswered = failureOf(api.post(path`/a`))
  await jest.advanceTimersByTimeAsync(20_000)
  expect(didNothing(await unanswered)).toBe(false)
  setConnected(true)
})

const BREAK = { breaks: 'before headers' } as const

// The flags are `isRefusal` and `didNothing`. They part for 429, which is no final answer though
// nothing was done, and for a 409 to a repeat.
test.each([
  ['refused', [{ status: 409 }], true, true],
  ['refused when it came again', [BREAK, { status: 403 }], true, true],
  // The first try may have done the work, and that is what the repeat conflicts with.
  ['in conflict when it came again', [BREAK, { status: 409 }], true, false],
  ['one of too many just now', [{ status: 429 }], false, true],
  ['failed behind a gateway', [{ status: 502 }], false, false],
])('a call that was %s', async (_name, outcomes, isRefused, hasDoneNothing) => {
  requests.next(...outcomes)
  const call = failureOf(api.post(path`/a`, {}, { repeatable: true }))
  // Covers the wait before the second try; without a break the call is over already.
  await jest.advanceTimersByTimeAsync(300)
  const error = await call
  expect([isRefusal(error), didNothing(error)]).toEqual([isRefused, hasDoneNothing])
})

// In the background a break counts as cancelled and goes unreported, but a time-out remains a
// network failure.
test.each([
  ['broke after the headers', { breaks: 'after headers' }, 'active', 'NETWORK', 'Сервер отвечает слишком долго'],
  ['broke in the background', { breaks: 'before headers' }, 'background', 'CANCELED', 'Запрос отменён'],
  ['timed out in the background', 'silence', 'background', 'NETWORK', 'Нет соединения с сервером'],
] as const)('a request that %s', async (_name, outcome, state, code, message) => {
  AppState.currentState = state
  requests.next(outcome)
  // Reports are throttled by method, path and reason, so each case needs a path of its own to be
  // counted.
  const call = failureOf(api.put(path`/${code}/${state}`))
  await jest.advanceTimersByTimeAsync(20_000)
  expect(await call).toMatchObject({ status: 0, code, message })
  expect(reportError).toHaveBeenCalledTimes(code === 'NETWORK' ? 1 : 0)
})

test('an aborted request counts as cancelled', async () => {
  const request = new AbortController()
  requests.next('silence')
  const call = failureOf(api.post(path`/a`, {}, { signal: request.signal }))
  await jest.advanceTimersByTimeAsync(10)
  request.abort()
  expect(await call).toMatchObject({ code: 'CANCELED' })
})

test('a call says how long it has waited', async () => {
  requests.next('silence')
  const call = failureOf(api.post(path`/a`, {}, { timeoutMs: 4000 }))
  await jest.advanceTimersByTimeAsync(4000)
  expect((await call).details).toMatchObject({ name: 'TimeoutError', message: 'timeout after 4000ms' })
})

// The window is counted from the last report, not from the calls held back: 999 is still inside,
// 1000 opens a new one and brings the count along.
test('one report per key and window, with the number of those held back', () => {
  const throttle = createReportThrottle(1000)
  expect(throttle.check('a', 0)).toEqual({ report: true, skipped: 0 })
  expect(throttle.check('a', 999)).toEqual({ report: false, skipped: 1 })
  expect(throttle.check('b', 999)).toEqual({ report: true, skipped: 0 })
  expect(throttle.check('a', 1000)).toEqual({ report: true, skipped: 1 })
})
