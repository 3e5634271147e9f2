/** The way from the start to the tabs, with the real service behind it. */
import '@/test/flashList'
import '@/test/reanimated'

import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { addNotificationResponseReceivedListener, type NotificationResponse } from 'expo-notifications'
import { router } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { type ReactElement, useState } from 'react'
import { Alert, Dimensions, TextInput } from 'react-native'

import { Bills } from '@/features/bills/Bills'
import { outboxOf } from '@/features/chat/unsentTexts'
import { CommunityMembers } from '@/features/communities/CommunityMembers'
import { FeedScreen } from '@/features/discovery/FeedScreen'
import { ActivityMembers } from '@/features/organising/ActivityMembers'
import { Circle } from '@/features/people/Circle'
import { Profile } from '@/features/profile/Profile'
import { Settings } from '@/features/profile/Settings'
import { delay } from '@/lib/async/waiting'
import { cacheSet, wipeLocalData } from '@/lib/storage/cache'
import type { Activity, Notification, Page, User } from '@/lib/records'
import { setConnected } from '@/test/comings'
import { sendLive } from '@/test/liveSocket'
import { Blank } from '@/test/openApp'
import { communityId, meetingId, personId, threadId, useTestService } from '@/test/service'
import { signInInvited } from '@/test/signInInvited'
import { button, press, tap } from '@/test/steps'
import { useFormBack } from '@/ui/screen/useFormBack'

import { HomeRedirect } from './HomeRedirect'
import { NotFoundScreen } from './NotFoundScreen'
import { RootLayout } from './RootLayout'
import { TabsLayout } from './TabsLayout'

// The two turning functions return promises, as callers may wait for them; the navigation bar one
// returns nothing.
jest.mock('@/lib/device/window/screen', () => ({
  lockUpright: jest.fn(async () => {}),
  turnFreely: jest.fn(async () => {}),
  styleNavigationBar: jest.fn(),
}))
jest.mock('expo-intent-launcher', () => ({}))

const service = useTestService()

const READERS = communityId('knigi')

// Tests here save a session, a user and a feed on the device. Without the wipe a later test could
// start signed in, or show what an earlier one had cached.
beforeEach(wipeLocalData)

/**
 * Starts the app at `url` with blank screens wherever a test doesn't care. `Feed` fills the feed
 * tab, and `others` adds routes or replaces those listed, since it is spread last.
 */
function start(url = '/', Feed: () => ReactElement | null = Blank, others: object = {}) {
  let begin: (() => void) | undefined
  let isClockRunning = false
  const app = renderRouter(
    {
      // Holds the layout back until `begin` is called. The state starts from `isClockRunning`, so
      // the first mount shows nothing, while a mount after the clock is back shows the layout at
      // once.
      _layout: function Start() {
        const [hasBegun, setBegun] = useState(isClockRunning)
        begin = () => setBegun(true)
        return hasBegun ? <RootLayout /> : null
      },
      index: HomeRedirect,
      '(tabs)/_layout': TabsLayout,
      '(tabs)/feed': Feed,
      '(tabs)/map': Blank,
      '(tabs)/chat': Blank,
      '(tabs)/profile': Profile,
      settings: Settings,
      'onboarding/index': Blank,
      'onboarding/resume': Blank,
      'activity/[id]': Blank,
      'activity/[id]/members': () => <ActivityMembers id={meetingId('kofe')} />,
      ...others,
    },
    { initialUrl: url },
  )
  // The router's helper stops the clock; what was started before that would hang.
  jest.useRealTimers()
  // Set before `begin` runs, so that a `Start` mounted anew from here on doesn't wait for a call
  // that won't come again.
  isClockRunning = true
  act(() => begin?.())
  return app
}

/**
 * A form with something to lose: `isSent` stays false, so text typed into it counts as unsaved for
 * as long as it is open.
 */
function Form() {
  const [typed, setTyped] = useState('')
  useFormBack({ typed, isSent: false })
  return <TextInput aria-label="Подробности" value={typed} onChangeText={setTyped} />
}

/**
 * Only the width differs between tests. `act` lets the components that listen to the window render
 * again before the next line looks at them.
 */
const resizeTo = (width: number) =>
  act(() => Dimensions.set({ window: { width, height: 800, scale: 2, fontScale: 1 } }))

// The service is asked for a welcome once for each run of the app: by the first test here that reaches the tabs.
test('a newcomer is led to the meeting of their invitation', async () => {
  const email = await signInInvited(service)
  await service.act(email, 'PATCH /me', { onboardingFlow: 'host', firstName: 'Нова', nickname: 'nova' })
  const app = start()
  await waitFor(() => expect(app.getPathname()).toBe(`/activity/${meetingId('kofe')}`))
  // The id comes from the path, the other two from what the redirect added to it, so the meeting
  // can greet the newcomer by the inviter's name.
  expect(app.getSearchParams()).toEqual({ id: meetingId('kofe'), welcome: 'joined', inviter: 'Мария Соколова' })
  // The welcome must be used up on the service too, or the next start would lead to the meeting
  // again. It is polled because this may happen after the screen has changed.
  await waitFor(async () => expect(await service.act(email, 'GET /me/landing-welcome')).toEqual({}))
})

// Each row gives a name, who is signed in (null for nobody) and the path where a start at '/' must
// end.
test.each([
  ['nobody', null, '/onboarding'],
  ['somebody with half a profile', 'roma@example.com', '/onboarding/resume'],
  ['a known user', 'masha@example.com', '/feed'],
])('%s starts at the right place', async (_name, who, arrival) => {
  if (who) await service.signInAs(who)
  const app = start()
  await waitFor(() => expect(app.getPathname()).toBe(arrival))
})

test('a link opens its screen, though Android tells of it only after the start', async () => {
  await service.signInAs('masha@example.com')
  const app = start('/settings', Blank, { '+native-intent': { redirectSystemPath: async () => '/settings' } })
  await screen.findByText('Приватность')
  // A late redirect would come after the screen is already shown, so the path is checked only once
  // it has had time to happen.
  await act(() => delay(50))
  expect(app.getPathname()).toBe('/settings')
})

/**
 * Calls the listener that the app registered last, so the app must have started before this. The
 * cast is needed because only the fields filled here exist on the response.
 */
function tapPush(data: object): void {
  const notification = { request: { content: { data } } }
  const response = { actionIdentifier: 'default', notification } as unknown as NotificationResponse
  act(() => jest.mocked(addNotificationResponseReceivedListener).mock.lastCall![0](response))
}

// Two taps and a single step back: if the second tap had opened another copy of the chat, going
// back would land on the thread and not on the feed.
test('a push of the chat that is open leads to that chat, not to a second one', async () => {
  await service.signInAs('masha@example.com')
  const app = start('/', Blank, { 'thread/[id]': Blank })
  await waitFor(() => expect(app.getPathname()).toBe('/feed'))
  for (let taps = 1; taps <= 2; taps++) {
    tapPush({ threadId: 't1' })
    await waitFor(() => expect(app.getPathname()).toBe('/thread/t1'))
  }
  act(() => router.back())
  expect(app.getPathname()).toBe('/feed')
})

test('a push about an expense leads to the open bills, which know the sum seen before the bank, and renews them', async () => {
  const id = meetingId('obed')
  await service.signInAs('dima')
  const app = start('/', Blank, { 'bills/[id]': () => <Bills activityId={id} /> })
  await waitFor(() => expect(app.getPathname()).toBe('/feed'))
  const push = { type: 'bill_created', deepLink: `vl-app://bills/${id}` }
  tapPush(push)
  await screen.findByText('640 ₽')
  // Settles straight through the service, so the open bills know nothing of it. The new words can
  // appear only if the second push makes them load again.
  await service.act('dima', `POST /activities/${id}/bills/settle-with/${personId('masha')}`, { currency: 'RUB' })
  tapPush(push)
  await screen.findByText('Вы отметили перевод')
  act(() => router.back())
  expect(app.getPathname()).toBe('/feed')
})

// Each row holds a name, the page, the push data, a change made by someone else and a check before
// and after it. For the meeting, Grisha joins, so the count goes from 6 of 8 to 7 of 8.
test.each([
  [
    'meeting',
    `/activity/${meetingId('kofe')}`,
    { type: 'member_joined', activityId: meetingId('kofe') },
    () => service.act('grisha', `POST /activities/${meetingId('kofe')}/join`),
    (isNew: boolean) => screen.findByText(isNew ? / 7 из 8$/ : / 6 из 8$/),
  ],
  [
    'circle',
    '/circle',
    { type: 'circle_request' },
    () => service.act('grisha', 'POST /circle/requests', { userId: personId('masha') }),
    (isNew: boolean) => button(isNew ? 'Принять заявку: Григорий Маслов' : /^Принять заявку: Полина/),
  ],
  [
    'requests to a community',
    `/community/${READERS}/members`,
    { type: 'community_request', deepLink: `vl-app://community/${READERS}/members` },
    () => service.act('timur', `POST /communities/${READERS}/join`),
    (isNew: boolean) => button(isNew ? /^Принять заявку: Тимур/ : /^Принять заявку: Дарья/),
  ],
] as const)(
  'a push about the %s that is open renews its page, which keeps what its link said',
  async (_name, page, push, change, see) => {
    await service.signInAs('masha@example.com')
    const app = start('/', Blank, {
      'activity/[id]': () => <ActivityMembers id={meetingId('kofe')} />,
      circle: Circle,
      'community/[id]/members': () => <CommunityMembers id={READERS} />,
    })
    await waitFor(() => expect(app.getPathname()).toBe('/feed'))
    act(() => router.push(`${page}?guestRef=friend` as '/circle'))
    // Waits for the old state to be on screen before the change is made. Otherwise the first load
    // might already include it, and the renewal would prove nothing.
    await see(false)
    await change()
    tapPush(push)
    await see(true)
    // The push data has no `guestRef`, so finding it still there shows that the page was renewed
    // under its own link and not replaced by the push's.
    expect(app.getSearchParams()).toMatchObject({ guestRef: 'friend' })
    act(() => router.back())
    expect(app.getPathname()).toBe('/feed')
  },
)

test('a link without a screen of its own leads back to the form that is filled', async () => {
  await service.signInAs('masha@example.com')
  const app = start('/profile', Blank, { create: Form, nowhere: NotFoundScreen })
  // Waits until the tabs are up, so that the form is pushed over them.
  await button('Настройки')
  act(() => router.push('/create'))
  fireEvent.changeText(screen.getByLabelText('Подробности'), 'Кофе')
  // '/' has only the redirect behind it, so the app must leave it by itself. Arriving at the form
  // with its text intact shows that it was kept and not mounted afresh.
  act(() => router.navigate('/'))
  await waitFor(() => expect(app.getPathname()).not.toBe('/'))
  expect(app.getPathname()).toBe('/create')
  expect(screen.getByLabelText('Подробности')).toHaveDisplayValue('Кофе')
  // A cut one leads to a page that offers the feed.
  const question = jest.spyOn(Alert, 'alert')
  // The spy is set just before this, so the question it records comes from leaving for the feed,
  // which would close the filled form underneath.
  act(() => router.push('/nowhere' as '/'))
  await press('Открыть ленту')
  expect(question).toHaveBeenCalledWith(
    'Закрыть без сохранения?',
    expect.anything(),
    expect.anything(),
    expect.anything(),
  )
})

test('a session that the service no longer knows ends at the welcome', async () => {
  await service.signInAs('masha@example.com')
  // The sign-in comes first, so the app starts with a saved session and learns only from this 401
  // that it is no longer valid.
  service.refuse('GET /auth/me', { status: 401 })
  const app = start('/profile')
  await waitFor(() => expect(app.getPathname()).toBe('/onboarding'))
})

test('without a network a known user sees what was saved', async () => {
  await service.signInAs('masha@example.com')
  const { user } = await service.act<{ user: User }>('masha', 'GET /auth/me')
  const { items } = await service.act<Page<Activity>>(
    'masha',
    'GET /activities?lat=55.7&lng=37.6&radius=50000&sort=match',
  )
  // Both are fetched while the service still answers, then saved under the keys 'me' and 'feed'.
  // The refusals have to come after this, or there would be nothing to save.
  await Promise.all([cacheSet('me', user), cacheSet('feed', items)])
  // Two patterns for two depths of path, such as /activities and /auth/me.
  service.refuse('GET /*', { cut: 'connection' })
  service.refuse('GET /*/*', { cut: 'connection' })

  start('/', FeedScreen)
  expect(await screen.findByText('Кофе и кроссворды')).toBeOnTheScreen()
  // The saved meeting is found before the device is said to be offline, so showing it doesn't
  // depend on that signal; the banner is checked after it.
  act(() => setConnected(false))
  expect(screen.getByText('Нет сети — показываем сохранённое')).toBeOnTheScreen()
})

test('a screen that a link has opened hears what others do', async () => {
  const activityId = meetingId('kofe')
  await service.signInAs('masha@example.com')
  start(`/activity/${activityId}/members`)
  await screen.findByText(/^Кто идёт · 6/)
  await service.act('vera', `POST /activities/${activityId}/join`)
  // The event names the meeting but carries no count, so the step from 6 to 7 has to come from
  // loading the members again.
  sendLive('notification.created', { notification: { data: { activityId } } as Notification })
  expect(await screen.findByText(/^Кто идёт · 7/)).toBeOnTheScreen()
})

test('nothing of a user is left for the next one, and what will never be sent is named first', async () => {
  await service.signInAs('masha@example.com')
  // The refused message stays unsent, which is what the sign-out question must warn about.
  service.refuse('POST /messages', { status: 503 })
  const app = start('/profile')
  await press('Настройки')
  await outboxOf({ threadId: threadId('masha', 'olya') }).send('Не приду, заболела', null)
  await press('Выйти из аккаунта')
  expect(await screen.findByText(/Неотправленные сообщения пропадут/)).toBeOnTheScreen()
  await press('Выйти')
  await waitFor(() => expect(app.getPathname()).toBe('/onboarding'))
  // Hidden elements are searched too, because a screen left mounted beneath the welcome would
  // still hold the last user's name.
  expect(screen.queryByText('Мария Соколова', { includeHiddenElements: true })).toBeNull()
})

test('a wide window has the side navigation in place of the bar', async () => {
  // 899 is the last width with the bar and 900 the first with the side navigation, so the two
  // sizes test both sides of the limit in one run.
  resizeTo(899)
  await service.signInAs('masha@example.com')
  const app = start()
  expect(await screen.findByRole('tab', { name: 'Карта' })).toBeOnTheScreen()
  expect(screen.queryByRole('button', { name: 'Мой профиль' })).toBeNull()
  resizeTo(900)
  expect(screen.queryByRole('tab')).toBeNull()
  await press('Мой профиль')
  expect(app.getPathname()).toBe('/profile')
})

test('the button beside the screens begins one meeting, and keeps its form in front', async () => {
  resizeTo(900)
  await service.signInAs('masha@example.com')
  const app = start('/profile', Blank, { create: Blank })
  await tap('Создать встречу')
  await tap('Создать встречу', 100)
  await tap('Создать встречу', 1000)
  expect(app.getPathname()).toBe('/create')
  // One step back must reach the profile. Had the three taps opened more than one form, another
  // would still be in front.
  act(() => router.back())
  expect(app.getPathname()).toBe('/profile')
})

test('the navigation beside the screens asks nothing about a form in a tab, which stays', async () => {
  resizeTo(900)
  await service.signInAs('masha@example.com')
  // Here a link has opened a screen that the tabs lie over.
  const app = start('/activity/1', Form, { communities: Blank })
  await button('Лента')
  act(() => router.push('/feed'))
  fireEvent.changeText(await screen.findByLabelText('Подробности'), 'Кофе')
  await press('Сообщества')
  // A question about the unsaved text would have held the path where it was, so arriving here
  // shows that none stood in the way.
  expect(app.getPathname()).toBe('/communities')
  await press('Карта')
  await waitFor(() => expect(app.getPathname()).toBe('/map'))
  await press('Лента')
  // The text lives in the form's own state, so it survives only if the feed tab stayed mounted
  // through both moves.
  expect(screen.getByLabelText('Подробности')).toHaveDisplayValue('Кофе')
})
