/*
 * Drives the live connection through a fake socket, fake timers and simulated returns of the app
 * and the network. Subscribing reads the token and then makes a socket, so tests let pending
 * promises run with `pass(0)` before they play the server. The connection's state belongs to the
 * module and outlives a test: `closeAll` stops timers and drops the socket but leaves the retry
 * count as it was. Each test therefore ends with all screens leaving.
 */
import { setAppState, setConnected } from '@/test/comings'

import { leaveBreadcrumb } from '../telemetry/reports'
import { onWrite } from './changes'
import { WS_BASE_URL } from './config'
import { subscribeWs } from './liveUpdates'
import { clearToken, setToken } from './token'

jest.mock('../telemetry/reports', () => ({ leaveBreadcrumb: jest.fn(), reportError: jest.fn() }))

/** The platform's websocket; the test plays the server. */
class FakeSocket {
  /**
   * `liveUpdates` compares `readyState` with `WebSocket.OPEN`, and this class takes the place of
   * the global one, so it has to carry that constant itself.
   */
  static CONNECTING = 0
  static OPEN = 1
  static CLOSED = 3
  static made: FakeSocket[] = []
  static isRefused = false

  readyState = FakeSocket.CONNECTING
  sent: string[] = []
  onopen?: () => void
  onmessage?: ((event: { data: string }) => void) | null
  onclose?: (() => void) | null
  onerror?: (() => void) | null

  constructor(
    readonly url: string,
    readonly protocols: string[],
  ) {
    // Thrown before the socket is recorded, so `made` counts only sockets that came into being.
    if (FakeSocket.isRefused) throw new Error('bad token')
    FakeSocket.made.push(this)
  }
  send(frame: string) {
    this.sent.push(frame)
  }
  /**
   * Doesn't call `onclose`; a test that wants the loss reported calls `serverCloses`.
   */
  close() {
    this.readyState = FakeSocket.CLOSED
  }

  serverOpens() {
    this.readyState = FakeSocket.OPEN
    this.onopen?.()
  }
  serverSends(data: string) {
    this.onmessage?.({ data })
  }
  serverCloses() {
    this.readyState = FakeSocket.CLOSED
    this.onclose?.()
  }
}

const made = FakeSocket.made
const last = () => made[made.length - 1]!
/**
 * The async variant also lets promises settle between timers; without it the token would not be
 * read and no socket made.
 */
const pass = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000)
const breadcrumbs = () => jest.mocked(leaveBreadcrumb).mock.calls.map(([{ message }]) => message)

const leaving: (() => void)[] = []
/** A screen that listens. It leaves at the end of the test at the latest. */
function listen(listener = jest.fn()) {
  const leave = subscribeWs(listener)
  leaving.push(leave)
  return { listener, leave }
}
async function listenAndOpen() {
  const screen = listen()
  await pass(0)
  last().serverOpens()
  return screen
}

beforeEach(async () => {
  jest.useFakeTimers()
  jest.mocked(leaveBreadcrumb).mockClear()
  // A pause may last from half its time to one and a half.
  jest.spyOn(Math, 'random').mockReturnValue(0.5)
  global.WebSocket = FakeSocket as unknown as typeof WebSocket
  made.length = 0
  await setToken('secret')
})
afterEach(() => {
  // The last one to leave clears the heartbeat and the retry, which the timer count then proves.
  // Leaving twice does no harm.
  leaving.splice(0).forEach(leave => leave())
  expect(jest.getTimerCount()).toBe(0)
  jest.useRealTimers()
})

test('screens share one socket and hear every event', async () => {
  const [first, second] = [listen(), listen()]
  await pass(0)
  expect(made).toMatchObject([{ url: `${WS_BASE_URL}/ws`, protocols: ['bearer', 'secret'] }])
  last().serverOpens()
  last().serverSends('not JSON')
  last().serverSends('{"type":"message.created","payload":{"threadId":"1"}}')
  for (const { listener } of [first, second]) {
    expect(listener.mock.calls).toEqual([['message.created', { threadId: '1' }]])
  }
  first.leave()
  expect(last().readyState).toBe(FakeSocket.OPEN)
  second.leave()
  expect(last().readyState).toBe(FakeSocket.CLOSED)
})

test('tries again after 2, 4, 8 and then every 15 seconds, until it is open', async () => {
  await listenAndOpen()
  // The count of delays goes from 1 to 5: 2, 4 and 8 seconds, then 16 and 32, both cut to 15. Each
  // socket here closes without having opened, so the count isn't reset until `serverOpens` below.
  for (const seconds of [2, 4, 8, 15, 15]) {
    const before = made.length
    last().serverCloses()
    await pass(seconds - 0.001)
    expect(made).toHaveLength(before)
    await pass(0.001)
    expect(made).toHaveLength(before + 1)
  }
  last().serverOpens()
  last().serverCloses()
  await pass(2)
  // One socket at first, five in the loop, and one after the opening that set the delay back to 2
  // seconds.
  expect(made).toHaveLength(7)
  expect(breadcrumbs()).toEqual([])
})

test('tells a screen of every opening, so that it can ask for what it has missed', async () => {
  const onOpen = jest.fn()
  // The test before may have left a connection that was lost.
  const { leave } = await listenAndOpen()
  leave()
  leaving.push(subscribeWs(jest.fn(), { onOpen }))
  await pass(0)
  last().serverOpens()
  last().serverCloses()
  await pass(2)
  expect(onOpen.mock.calls).toEqual([[false]])
  last().serverOpens()
  expect(onOpen.mock.calls).toEqual([[false], [true]])
})

test('no screen hears anything in the background, where a cancelled meeting still ends the sharing of a position', async () => {
  const { listener } = await listenAndOpen()
  const noted = jest.fn()
  leaving.push(onWrite(noted))
  setAppState('background')
  last().serverSends('{"type":"message.created"}')
  last().serverSends('{"type":"notification.created","payload":{"notification":{"data":{"activityId":"7"}}}}')
  // The service was heard a moment ago, so this return only pings. Starting over would note a gap
  // as a second write.
  setAppState('active')
  expect(listener).not.toHaveBeenCalled()
  expect(noted.mock.calls).toEqual([[expect.objectContaining({ path: expect.stringMatching(/activities.*7/) })]])
})

test('tries again when the platform refuses to make a socket', async () => {
  FakeSocket.isRefused = true
  listen()
  await pass(0)
  FakeSocket.isRefused = false
  // The count of delays may come from an earlier test; 15 seconds is the longest delay, so it
  // covers whichever is due.
  await pass(15)
  expect(made).toHaveLength(1)
})

test('notices a server that has gone silent', async () => {
  await listenAndOpen()
  await pass(30)
  last().serverSends('not JSON, but a sign of life')
  // The heartbeat beats at 25, 50, 75 and 100 seconds. The frame at 30 leaves a silence of 45 at
  // the third beat, still a ping, and of 70 at the fourth, which is over the limit of 60.
  await pass(60)
  expect(last().sent).toEqual(Array(3).fill('{"type":"ping"}'))
  await pass(10)
  expect(breadcrumbs()).toEqual(['reconnect: no server frames within timeout'])
  await pass(2)
  expect(made).toHaveLength(2)
})

test('gives up a connection that never opens, at once on a return to the app', async () => {
  await listenAndOpen()
  last().serverCloses()
  await pass(2)
  expect(made).toHaveLength(2)
  // The heartbeat starts with the connecting, not with the opening: at 75 seconds the silence
  // exceeds 60, and as the second delay in a row the next one lasts 4.
  await pass(75 + 4)
  expect(made).toHaveLength(3)
  setAppState('background')
  jest.setSystemTime(Date.now() + 30_000)
  setAppState('active')
  await pass(0)
  expect(made).toHaveLength(4)
})

test.each([
  ['pings after a short absence', 20, 1, []],
  ['reconnects after a long one', 30, 2, ['reconnect: app resumed']],
])('on return to the app %s', async (_name, seconds, sockets, reasons) => {
  await listenAndOpen()
  setAppState('background')
  // Moves the clock without running timers, so no beat comes between and the return alone decides.
  // Its limit is 25 seconds of silence: 20 gives a ping, 30 a new socket.
  jest.setSystemTime(Date.now() + seconds * 1000)
  setAppState('active')
  expect(made[0]!.sent).toHaveLength(2 - sockets)
  await pass(0)
  expect(made).toHaveLength(sockets)
  expect(breadcrumbs()).toEqual(reasons)
})

test('reconnects when the network returns, though the socket looks open', async () => {
  await listenAndOpen()
  const old = last()
  setConnected(false)
  setConnected(true)
  expect(old.readyState).toBe(FakeSocket.CLOSED)
  await pass(0)
  expect(made).toHaveLength(2)
  last().serverOpens()
  // A late report of the dropped socket. Its handlers were taken off; otherwise it would clear the
  // new socket and schedule another.
  old.serverCloses()
  await pass(20)
  expect(made).toHaveLength(2)
})

test.each(['while the token is read', 'while the socket connects', 'when the socket is open'])(
  'opens anew for a screen that comes after the last one has left %s',
  async moment => {
    const { leave } = listen()
    if (moment !== 'while the token is read') await pass(0)
    if (moment === 'when the socket is open') last().serverOpens()
    // Undefined while the token is read: leaving then calls the opening off before a socket
    // exists, so only the second screen's is made.
    const old = made[0]
    leave()
    const { listener } = listen()
    await pass(0)
    expect(made).toHaveLength(old ? 2 : 1)
    last().serverOpens()
    old?.serverCloses()
    last().serverSends('{"type":"pong"}')
    expect(listener).toHaveBeenCalledTimes(1)
    await pass(20)
    expect(made).toHaveLength(old ? 2 : 1)
  },
)

test('closes a socket that opens for nobody, as Android lets it', async () => {
  const { leave } = listen()
  await pass(0)
  leave()
  // The fake goes back to open although it was closed, and the `onopen` that `dropSocket` left
  // behind closes it again.
  last().serverOpens()
  expect(last().readyState).toBe(FakeSocket.CLOSED)
})

test('stays closed for people who are signed out, until they are back', async () => {
  await clearToken()
  // Without a token the opening ends with no retry scheduled, so the return to the app below is
  // what opens the socket.
  listen()
  await pass(60)
  expect(made).toHaveLength(0)
  await setToken('new')
  setAppState('background')
  setAppState('active')
  await pass(15)
  expect(last().protocols).toEqual(['bearer', 'new'])
})
