/*
 * Runs the hooks of a signed-in device against a test service and mocked phone modules, and judges
 * them by requests, navigation, toasts and permission calls. A response made by press arrives in
 * one of two ways: put into lastResponse before rendering, it is the one that opened the app;
 * handed to respond, it reaches the listener of a running app. Rerendering with MEMBER, NEWCOMER
 * or NOBODY stands for a change of user or profile, which tears the effects down and starts them
 * anew.
 */
import { renderHook, waitFor } from '@testing-library/react-native'
import * as Notifications from 'expo-notifications'
import { Platform, ToastAndroid } from 'react-native'

import { syncGeofences } from '@/features/live-location/geofences'
import { catchUpTracking } from '@/features/live-location/tracking'
import { delay } from '@/lib/async/waiting'
import { HOUR_MS } from '@/lib/durations'
import { setAppState, setConnected } from '@/test/comings'
import { meetingId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { useNotifications, useVisits } from './signedIn'

/**
 * Jest lifts the mocks above the imports and lets their factories use outer variables only if the
 * name begins with "mock". The one shared object lets the tests read the calls of navigate.
 */
const mockRouter = { navigate: jest.fn() }
jest.mock('expo-router', () => ({ useRouter: () => mockRouter, usePathname: () => '/feed' }))
jest.mock('@/features/live-location/geofences', () => ({ syncGeofences: jest.fn() }))
jest.mock('@/features/live-location/tracking', () => ({ catchUpTracking: jest.fn() }))

const service = useTestService()
const MEMBER = { isSignedIn: true, isComplete: true }
const NEWCOMER = { isSignedIn: true, isComplete: false }
const NOBODY = { isSignedIn: false, isComplete: false }

let shown = 0
/**
 * All presses share one identifier, so the date has to tell them apart: the growing counter keeps
 * two within the same millisecond different. A date that is passed in is taken as it is and leaves
 * the counter alone.
 */
const press = (actionIdentifier: string, data: object, date = Date.now() + shown++) =>
  ({
    actionIdentifier,
    notification: { date, request: { identifier: 'shown', content: { data } } },
  }) as unknown as Notifications.NotificationResponse

/** The phone keeps the last response until it is told to forget it. */
let lastResponse: Notifications.NotificationResponse | null
// Set once for all tests: clearAllMocks forgets the calls but keeps implementations.
jest.mocked(Notifications.getLastNotificationResponse).mockImplementation(() => lastResponse)
jest.mocked(Notifications.clearLastNotificationResponse).mockImplementation(() => void (lastResponse = null))

/**
 * Needs a rendered hook, since before that no listener is registered and lastCall is undefined.
 * After a rerender it reaches the newest listener.
 */
function respond(response: Notifications.NotificationResponse): void {
  lastResponse = response
  jest.mocked(Notifications.addNotificationResponseReceivedListener).mock.lastCall![0](response)
}

function useSignedIn(props: typeof MEMBER): void {
  useNotifications(props)
  useVisits(props)
}

const sentAnswers = () => service.requests().filter(({ path }) => path === '/notifications/n1/action')

// The mocks are cleared after signing in, so that calls made on the way don't count in a test.
beforeEach(async () => {
  await service.signInAs('masha@example.com')
  jest.clearAllMocks()
  lastResponse = null
})

test('the answer that opened the app is sent once, whoever signs in next', async () => {
  lastResponse = press('here', { notificationId: 'n1' })
  const { rerender } = renderHook(useNotifications, { initialProps: MEMBER })
  await waitFor(() => expect(sentAnswers()).toHaveLength(1))
  rerender(NOBODY)
  rerender(MEMBER)
  // The run for NOBODY returns early, so the second call shows that the effect has started again
  // for the member. Without this wait the count below could be checked too soon.
  await waitFor(() => expect(Notifications.setNotificationHandler).toHaveBeenCalledTimes(2))
  expect(sentAnswers()).toHaveLength(1)
})

/** Opens the app's screens anew, and waits until they have looked for a tap. */
async function rebuild(): Promise<void> {
  const { unmount } = renderHook(useNotifications, { initialProps: MEMBER })
  // Long enough for the launch response to be handled, yet far below AFTER_START_MS: the unmount
  // comes first, and so these runs never get to asking for pushes.
  await delay(20)
  unmount()
}

// The successful "going" stays silent because respond confirms an answer that opened the app only
// when it is "cant_go". Failures are told in either case.
test.each([
  ['soon', { activityId: 'a1' }, ['Гости этого не видят — напишите им в чат встречи.']],
  ['cant_go', { notificationId: 'unknown', activityId: 'a1' }, ['Не получилось — откройте встречу и ответьте там.']],
  ['going', { activityId: meetingId('knigi') }, []],
  ['cant_go', { activityId: meetingId('knigi') }, ['Готово. Место отдано — спасибо, что предупредили.']],
])(
  'of the answer "%s" to %j that opened the app only what went wrong or gave a seat away is told: %j',
  async (action, data, told) => {
    lastResponse = press(action, data)
    renderHook(useNotifications, { initialProps: MEMBER })
    // An empty list of toasts would match at once, before the answer has been handled; the pause
    // gives a wrong toast time to appear.
    await delay(100)
    await waitFor(() => expect(toasts()).toEqual(told))
  },
)

test('a screen rebuilt in a living process opens what was tapped for it, and nothing older', async () => {
  // The last round brings no new tap: three rebuilds may lead to two navigations only, or "second"
  // would be opened again.
  for (const activityId of ['first', 'second', null]) {
    if (activityId) lastResponse = press('default', { activityId })
    await rebuild()
  }
  expect(mockRouter.navigate.mock.calls).toEqual([['/activity/first'], ['/activity/second']])
})

test('a push that began the app’s task is opened once, though Android brings it to every further process', async () => {
  const first = press('default', { activityId: 'first' })
  lastResponse = first
  const { unmount } = renderHook(useNotifications, { initialProps: MEMBER })
  await waitFor(() => expect(mockRouter.navigate).toHaveBeenCalledTimes(1))
  // The unmount follows at once, and the tap still has to open: isLeft holds back the toast of a
  // reply, not the handling of the response.
  respond(press('default', { activityId: 'later' }))
  unmount()

  // The very same response, with its old date, comes back as it would in a new process, after a
  // later one has been handled.
  lastResponse = first
  await rebuild()
  expect(mockRouter.navigate.mock.calls).toEqual([['/activity/first'], ['/activity/later']])
})

// A newcomer's plain tap is not forgotten, so the effect that runs again when isComplete turns
// true finds it once more. Clearing the calls in between leaves only that second opening to be
// counted.
test('a newcomer’s tap opens its screen once the profile is complete', async () => {
  lastResponse = press('default', { activityId: 'a1' })
  const { rerender } = renderHook(useNotifications, { initialProps: NEWCOMER })
  await waitFor(() => expect(mockRouter.navigate).toHaveBeenCalled())
  mockRouter.navigate.mockClear()
  rerender(MEMBER)
  await waitFor(() => expect(mockRouter.navigate.mock.calls).toEqual([['/activity/a1']]))
})

test('an answer given while the app is open is confirmed, unless its user has left', async () => {
  const { rerender } = renderHook(useNotifications, { initialProps: MEMBER })
  respond(press('going', { activityId: meetingId('knigi') }))
  await waitFor(() => expect(toasts()).toEqual(['Готово. Отлично, вас ждут.']))

  respond(press('here', { notificationId: 'n1' }))
  // Leaving sets isLeft before the reply is there: the answer is still sent, but its toast is
  // dropped. So the only toast is the one for "going".
  rerender(NOBODY)
  rerender(MEMBER)
  await waitFor(() => expect(sentAnswers()).toHaveLength(1))
  await delay(100)
  expect(sentAnswers()).toHaveLength(1)
  expect(ToastAndroid.show).toHaveBeenCalledTimes(1)
})

// The second column divides milliseconds into the unit in which each system gives a notification's
// date: iOS counts in seconds.
test.each([
  ['android', 1],
  ['ios', 1000],
] as const)('on %s a button answers for a day; after that it only opens the meeting', async (os, unitMs) => {
  const platform = jest.replaceProperty(Platform, 'OS', os)
  renderHook(useNotifications, { initialProps: MEMBER })
  // At 23 hours the button sends its answer and opens nothing; at 25 it sends nothing and opens
  // /activity/25. The hours serve as the meeting's id, to show which of the two has navigated.
  for (const hours of [23, 25]) {
    const date = (Date.now() - hours * HOUR_MS) / unitMs
    respond(press('cant_go', { notificationId: 'n1', activityId: `${hours}` }, date))
  }
  // Restored ahead of the assertions, so that a failing one doesn't leave the other system set for
  // later tests.
  platform.restore()
  await waitFor(() => expect(sentAnswers()).toHaveLength(1))
  expect(mockRouter.navigate.mock.calls).toEqual([['/activity/25']])
})

test('an answered notification leaves the shade', async () => {
  renderHook(useNotifications, { initialProps: MEMBER })
  respond(press('soon', { activityId: 'a1' }))
  await waitFor(() => expect(ToastAndroid.show).toHaveBeenCalled())
  expect(Notifications.dismissNotificationAsync).toHaveBeenCalledWith('shown')
})

test('pushes are asked for once the profile is complete; a return only reads the permission', async () => {
  const { rerender } = renderHook(useSignedIn, { initialProps: NEWCOMER })
  // Going to the background and back counts as a return, which catches up tracking at once, but
  // stops short of pushes while the profile is incomplete.
  setAppState('background')
  setAppState('active')
  // The second is the start's, which is put off, as the question would be.
  await waitFor(() => expect(catchUpTracking).toHaveBeenCalledTimes(2))
  await delay(50)
  expect(Notifications.requestPermissionsAsync).not.toHaveBeenCalled()

  rerender(MEMBER)
  await waitFor(() => expect(Notifications.requestPermissionsAsync).toHaveBeenCalledTimes(1))
  // Leaves out the reads made at the start, so that the wait below can only be met by the return.
  jest.mocked(Notifications.getPermissionsAsync).mockClear()
  setAppState('background')
  setAppState('active')
  await waitFor(() => expect(Notifications.getPermissionsAsync).toHaveBeenCalled())
  await delay(50)
  expect(Notifications.requestPermissionsAsync).toHaveBeenCalledTimes(1)
})

test('a phone that was offline at the start is connected to pushes once the network is back', async () => {
  renderHook(useSignedIn, { initialProps: MEMBER })
  await waitFor(() => expect(Notifications.requestPermissionsAsync).toHaveBeenCalled())
  // Reading the permission is the sign that the push registration has run again; the start's own
  // reads must not pass for it.
  jest.mocked(Notifications.getPermissionsAsync).mockClear()
  setConnected(false)
  setConnected(true)
  await waitFor(() => expect(Notifications.getPermissionsAsync).toHaveBeenCalled(), { timeout: 1000 })
})

test('live location and the geofences catch up at every return, also of the network, but ask for no permission then', async () => {
  renderHook(useSignedIn, { initialProps: MEMBER })
  // The call without arguments is the start's. Waiting for it fixes the order of the calls that
  // are compared at the end.
  await waitFor(() => expect(syncGeofences).toHaveBeenCalledWith())
  setAppState('background')
  setAppState('active')
  // One call comes from the start's timer, one from the return.
  await waitFor(() => expect(catchUpTracking).toHaveBeenCalledTimes(2))
  setConnected(false)
  setConnected(true)
  // No wait here: tracking is caught up in the same moment as the network returns.
  expect(catchUpTracking).toHaveBeenCalledTimes(3)
  await delay(50)
  expect(jest.mocked(syncGeofences).mock.calls).toEqual([[], [{ mayAsk: false }], [{ mayAsk: false }]])
})
