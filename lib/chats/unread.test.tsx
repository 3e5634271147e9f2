/*
 * Drives the unread count from outside and watches the number, the badge and the requests that
 * result. Answers are queued before the step that needs them, the user first when someone is
 * signed in, and counts are read off the requests sent. The path, app state, connection, pushes
 * and live messages are all set by hand. Tests about waiting run on fake timers and switch back at
 * their end.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'

import { setAppState, setConnected } from '@/test/comings'
import { fakeRequests } from '@/test/fakeRequests'
import { sendLive } from '@/test/liveSocket'

import { chatUnreadRecountOnPath, fetchChatUnread, useChatUnread } from './unread'
import { wipeDevice } from '../account/deviceWipe'
import { AuthProvider } from '../account/session'
import { noteChange } from '../client/changes'
import { setToken } from '../client/token'

/**
 * Jest lets a mock factory use outside variables only when their names begin with `mock`. A new
 * path is seen at the next render, and it stays set for the tests that follow.
 */
let mockPathname = '/feed'
jest.mock('expo-router', () => ({ usePathname: () => mockPathname }))

const mockBadge = jest.fn()
let mockReceive = (_notification: object) => {}
jest.mock('expo-notifications', () => ({
  setBadgeCountAsync: (count: number) => mockBadge(count),
  cancelAllScheduledNotificationsAsync: async () => {},
  dismissAllNotificationsAsync: async () => {},
  addNotificationReceivedListener: (listener: typeof mockReceive) => {
    // Kept so that `receivePush` can deliver a notification by hand.
    mockReceive = listener
    return { remove: () => {} }
  },
}))

const comeBack = () => (['background', 'active'] as const).forEach(setAppState)
const receivePush = (type: string) => mockReceive({ request: { content: { data: { type } } } })

let requests: ReturnType<typeof fakeRequests>
const answer = (body: unknown) => requests.next({ status: 200, text: JSON.stringify(body) })
const asked = (list: string) => requests.sent.filter(({ url }) => url.endsWith(list)).length
/**
 * Each count asks for the meetings' list in these tests, while the direct chats may come from a
 * kept answer, so this list stands for the number of counts.
 */
const countUnread = () => asked('/threads/activities')

beforeEach(() => {
  requests = fakeRequests()
})

test('signed out, nothing is asked for', async () => {
  const { result } = renderHook(useChatUnread, { wrapper: AuthProvider })
  await act(async () => {})
  expect(result.current).toBe(0)
  expect(requests.sent).toHaveLength(0)
})

test('counts at the start, on return, after a conversation, at the list and after a change there, and keeps the number when that fails', async () => {
  await setToken('secret')
  answer({ user: { id: 'me', profileComplete: true } })
  // A row without `unread` adds nothing, and a bare list is read like a wrapped one: 2 + 0 + 3 =
  // 5.
  answer({ threads: [{ unread: 2 }, {}] })
  answer([{ unread: 3 }])
  const { result, rerender } = renderHook(useChatUnread, { wrapper: AuthProvider })
  await waitFor(() => expect(result.current).toBe(5))
  expect(mockBadge).toHaveBeenLastCalledWith(5)

  requests.next({ status: 503 })
  await act(async () => comeBack())
  expect(countUnread()).toBe(2)
  expect(result.current).toBe(5)
  // The failed count must not touch the badge, so the call from the start remains the only one.
  expect(mockBadge).toHaveBeenCalledTimes(1)

  answer({ threads: [{ unread: 7 }] })
  act(() => [false, true].forEach(setConnected))
  await waitFor(() => expect(result.current).toBe(7))
  expect(countUnread()).toBe(3)

  // The numbers are running totals, starting from 3. Entering a conversation adds none; leaving it
  // adds one, even for another conversation; moving between other pages adds none; reaching the
  // list adds one.
  for (const [path, counts] of [
    ['/thread/5', 3],
    ['/thread/6', 4],
    ['/feed', 5],
    ['/map', 5],
    ['/chat', 6],
  ] as const) {
    mockPathname = path
    rerender({})
    await act(async () => {})
    expect([path, countUnread()]).toEqual([path, counts])
  }
  noteChange('/chats/direct/5')
  await waitFor(() => expect(countUnread()).toBe(7))
})

test('of many messages the first counts at once, and the others together; those of the open chat and of communities don’t', async () => {
  jest.useFakeTimers()
  await setToken('secret')
  answer({ user: { id: 'me', profileComplete: true } })
  mockPathname = '/activity-chat/5'
  renderHook(useChatUnread, { wrapper: AuthProvider })
  const countsAfter = async (ms: number) => {
    await act(() => jest.advanceTimersByTimeAsync(ms))
    return countUnread()
  }
  expect(await countsAfter(1)).toBe(1)
  // The open path is that of meeting 5, so this message is passed over although it names a thread
  // as well.
  sendLive('message.created', { threadId: '7', activityId: '5' })
  sendLive('message.created', { threadId: '8', communityId: '6' })
  expect(await countsAfter(5000)).toBe(1)

  sendLive('message.created', { activityId: '6' })
  expect(await countsAfter(500)).toBe(2)
  // The list of direct chats is as it was.
  expect(asked('/threads')).toBe(1)
  receivePush('MESSAGE')
  // These fall into the 3 seconds of rest after the last reload, so together with the pushes they
  // lead to one count once the rest is over.
  for (let count = 0; count < 5; count += 1) sendLive('message.created', { threadId: '6' })
  receivePush('message')
  expect(await countsAfter(500)).toBe(2)
  expect(await countsAfter(5000)).toBe(3)
  // The messages named a direct chat, so this time its list is loaded again too.
  expect(asked('/threads')).toBe(2)
  jest.useRealTimers()
})

test('asks again for a count that has failed, until it is there', async () => {
  jest.useFakeTimers()
  await setToken('secret')
  answer({ user: { id: 'me', profileComplete: true } })
  // One failure for each of the two lists, so the first count fails as a whole.
  requests.next({ status: 503 }, { status: 503 })
  const { result } = renderHook(useChatUnread, { wrapper: AuthProvider })
  await act(() => jest.advanceTimersByTimeAsync(1))
  answer({ threads: [{ unread: 2 }] })
  // Separate steps let React render between them. Thirty seconds pass, yet the total stays at 2:
  // asking stops once a count has succeeded.
  for (let count = 0; count < 3; count += 1) await act(() => jest.advanceTimersByTimeAsync(10_000))
  expect([result.current, countUnread()]).toEqual([2, 2])
  jest.useRealTimers()
})

test('callers share one count', async () => {
  const get = jest.fn(async () => ({ threads: [{ unread: 2 }] }))
  // Two lists with 2 unread each make 4, and both callers get it from the same two requests. A
  // call after that count has ended sends two of its own.
  expect(await Promise.all([fetchChatUnread(get), fetchChatUnread(get)])).toEqual([4, 4])
  expect(get).toHaveBeenCalledTimes(2)
  await fetchChatUnread(get)
  expect(get).toHaveBeenCalledTimes(4)
})

test('the next user does not share a count of the former one', async () => {
  // This count never ends. If the wipe left it shared, the call below would wait for it forever.
  void fetchChatUnread(() => new Promise(() => {}))
  await wipeDevice()
  expect(await fetchChatUnread(async () => ({ threads: [{ unread: 1 }] }))).toBe(2)
})

// Only leaving a conversation asks for a count here; the first path, a meeting's own page and an
// unchanged path don't.
test.each([
  [undefined, '/feed', false],
  ['/activity/5', '/feed', false],
  ['/activity-chat/5', '/activity/5', true],
  ['/community-chat/5', '/community-chat/5', false],
])('from %s to %s: count again %s', (previous, current, again) => {
  expect(chatUnreadRecountOnPath(previous, current)).toBe(again)
})
