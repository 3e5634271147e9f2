/*
 * Runs the inbox against a test service, with blank screens behind the routes it can open, so that
 * arriving there shows in the path. Most tests prepare the service as one or more users, open the
 * inbox as the user signed in last, press an answer and check the text that replaces the buttons.
 * Others change the user's meetings behind the screen's back, send live events or move the app to
 * the background, to see that the list, its buttons and its read marks keep up.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import * as Notifications from 'expo-notifications'
import { type Href, router, Stack, Tabs } from 'expo-router'
import { Alert } from 'react-native'

import { getActivity } from '@/lib/activities/api'
import { changeMembership } from '@/lib/activities/membership'
import { doubtMine, listMyNext, MINE_KEY, myNext } from '@/lib/activities/mine'
import { delay } from '@/lib/async/waiting'
import { api, path } from '@/lib/client/api'
import { HOUR_MS } from '@/lib/durations'
import { setPushProblem } from '@/lib/push/pushProblem'
import type { Notification } from '@/lib/records'
import { cacheSet } from '@/lib/storage/cache'
import { setAppState } from '@/test/comings'
import { sendLive } from '@/test/liveSocket'
import { Blank, openApp } from '@/test/openApp'
import { meetingId, personId, useTestService } from '@/test/service'
import { button, press } from '@/test/steps'
import { CTA } from '@/ui/theme'

import { NotFoundScreen } from './NotFoundScreen'
import { NotificationsScreen } from './NotificationsScreen'

const service = useTestService()

const openInbox = () =>
  openApp(
    '/notifications',
    {
      notifications: NotificationsScreen,
      'activity/[id]': Blank,
      'debrief/[id]': Blank,
      'notification-settings': Blank,
      '(tabs)/feed': Blank,
    },
    Stack,
  )
/**
 * Reads as whoever is signed in at that moment, so a test that switches users must call it in the
 * right place.
 */
const inbox = async () => (await api.get<{ items: Notification[] }>(path`/notifications`)).items
/**
 * Throws when the inbox has no notification of that type, so a test can't go on with a missing id.
 */
const activityOf = async (type: string) => (await inbox()).find(item => item.type === type)!.data!.activityId!

const posts = () => service.requests().filter(({ method }) => method === 'POST')

beforeEach(() => service.signInAs('masha'))

test('answers a request, a reminder and an invitation in place', async () => {
  openInbox()
  // A pattern, because the label goes on after this word.
  await press(/^Принять/)
  expect(await screen.findByText('Заявка принята')).toBeOnTheScreen()
  await press('Приду')
  expect(await screen.findByText('Вас ждут')).toBeOnTheScreen()
  await press('Пойду')
  expect(await screen.findByText('Вы идёте')).toBeOnTheScreen()
})

test('takes one answer at a time, but for requests into the circle', async () => {
  // Keeps the first answer under way for as long as the test needs to look at the other buttons.
  const release = service.hold('POST /activities/*/join')
  openInbox()
  await press('Пойду')
  expect(screen.getByRole('button', { name: 'Приду' })).toBeDisabled()
  // A request into the circle is not held up by the unfinished answer about a meeting.
  await press(/^Принять/)
  expect(await screen.findByText('Заявка принята')).toBeOnTheScreen()
  release()
  await screen.findByText('Вы идёте')
  expect(screen.getByRole('button', { name: 'Приду' })).toBeEnabled()
})

test('does not promise a seat to whoever has to wait for one', async () => {
  const activityId = await activityOf('invitation')
  await service.signInAs('katya')
  // One seat leaves no room for the invited user. The change is made as another user, so the test
  // has to sign in as the first one again before it opens the inbox.
  await api.patch(path`/activities/${activityId}`, { capacity: 1 })
  await service.signInAs('masha')
  openInbox()
  await press('Пойду')
  expect(await screen.findByText('Вы в листе ожидания')).toBeOnTheScreen()
})

test('a reminder is answered through its meeting when the notification can’t be', async () => {
  const activityId = await activityOf('confirm_request')
  // The direct way to answer a reminder is closed, so giving up the seat has to go through the
  // meeting itself.
  service.refuse('POST /notifications/*/action', { status: 404 })
  const question = jest.spyOn(Alert, 'alert')
  // Presses the button, waits for the question and picks one of its choices. Clearing the mock
  // matters: on the second call the wait for a question would otherwise be met by the first one.
  const answer = async (words: string) => {
    await waitFor(() => expect(screen.getByRole('button', { name: 'Не смогу' })).toBeEnabled())
    await press('Не смогу')
    await waitFor(() => expect(question).toHaveBeenCalled())
    const [title, , buttons] = question.mock.lastCall!
    expect(title).toMatch(/^Отдать место в /)
    question.mockClear()
    act(() => buttons!.find(({ text }) => text === words)!.onPress!())
  }
  // Joined in advance, so that the button of this invitation vanishes once the inbox has read the
  // user's meetings. The test uses that as its signal to go on.
  await service.act('masha', `POST /activities/${await activityOf('invitation')}/join`)
  openInbox()
  await button('Не смогу')
  // The inbox knows the user's meetings now.
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Пойду' })).not.toBeOnTheScreen())
  await answer('Отмена')
  // Cancelling the question must send nothing.
  expect(posts().some(({ path }) => path.endsWith('/action'))).toBe(false)
  await answer('Отдать место')
  expect(await screen.findByText('Место освобождено')).toBeOnTheScreen()
  expect(posts().at(-1)).toMatchObject({ path: `/activities/${activityId}/leave` })
})

test('an answer that arrived counts, although the service never says so', async () => {
  // The service takes the answer but its reply is lost. The user still has to see the answer as
  // given.
  service.refuse('POST /notifications/*/action', { cut: 'answer' })
  openInbox()
  await press('Приду')
  expect(await screen.findByText('Вас ждут')).toBeOnTheScreen()
})

test('a reminder takes answers once the user’s meetings are known, also when they can’t be read again', async () => {
  // Only the first read of the user's meetings is held. Until it arrives the invitation can be
  // answered, but the reminder shows no buttons.
  const release = service.hold('GET /me/activities', { times: 1 })
  openInbox()
  await button('Пойду')
  expect(screen.queryByRole('button', { name: 'Приду' })).toBeNull()
  release()
  await button('Приду')
  service.refuse('GET /me/activities', { status: 400 })
  doubtMine()
  // Marks how many requests there were, so that the wait below counts only a read of the meetings
  // made after the return to the app.
  const asked = service.requests().length
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  await waitFor(() =>
    expect(
      service
        .requests()
        .slice(asked)
        .map(({ path }) => path),
    ).toContain('/me/activities'),
  )
  // Gives the refusal time to land; what was known before it must keep the buttons in place.
  await act(() => delay(50))
  expect(screen.getByRole('button', { name: 'Приду' })).toBeOnTheScreen()
})

test('a reminder takes answers at once by what the phone has kept of the user’s meetings', async () => {
  // The stored meeting is the only source here, as reading the list is refused from the start.
  await cacheSet(MINE_KEY, [await getActivity(await activityOf('confirm_request'))])
  service.refuse('GET /me/activities', { status: 503 })
  openInbox()
  expect(await button('Приду')).toBeOnTheScreen()
})

test('a reminder of a seat that is newer than what is known of the user’s meetings takes answers', async () => {
  const activityId = await activityOf('confirm_request')
  await service.act('masha', `POST /activities/${activityId}/leave`)
  // The start lies 25 hours ahead. Moving the clock by 2 hours leaves 23, which is inside the last
  // day, when guests are asked to confirm.
  const startsAt = new Date(Date.now() + 25 * HOUR_MS).toISOString()
  await service.act('vera', `PATCH /activities/${activityId}`, { startsAt, endsAt: null, requiresApproval: false })
  // Read between leaving and joining again, so what the app knows lacks this meeting although the
  // user has a seat in it.
  await listMyNext()
  await service.act('masha', `POST /activities/${activityId}/join`)
  // Its guests are asked a day before.
  service.moveClock(2 * HOUR_MS)
  openInbox()
  expect(await button('Приду')).toBeOnTheScreen()
})

test('whoever reads that a meeting was called off while the app was away sees it nowhere as their own', async () => {
  await service.signInAs('katya')
  const id = meetingId('pasta')
  const isOwn = () => myNext().some(activity => activity.id === id)
  await listMyNext()
  await service.act('masha', `POST /activities/${id}/cancel`, { reason: 'Прорвало трубу' })
  // The cancellation went straight to the service, so the app still counts the meeting as the
  // user's. Opening the inbox has to correct that.
  expect(isOwn()).toBe(true)
  openInbox()
  await waitFor(() => expect(isOwn()).toBe(false))
})

test('an answer that fails for good opens the meeting', async () => {
  const activityId = await activityOf('invitation')
  // Trying again would not help against this refusal, so the user is taken to the meeting instead
  // of being left with the button.
  service.refuse('POST /activities/*/join', { status: 409, code: 'DEBRIEF_REQUIRED' })
  openInbox()
  await press('Пойду')
  await waitFor(() => expect(screen).toHavePathname(`/activity/${activityId}`))
})

test('an invitation that waits for the review of a past meeting says so, and can be answered after it', async () => {
  const question = jest.spyOn(Alert, 'alert')
  // He gives up his seat first, so that he can be invited to the same meeting in the next line.
  await service.act('lev', `POST /activities/${meetingId('kino')}/leave`)
  await service.act('nikita', `POST /activities/${meetingId('kino')}/invitations`, { userIds: [personId('lev')] })
  await service.signInAs('lev')
  openInbox()
  await press('Пойду')
  await waitFor(() => expect(question.mock.lastCall?.[0]).toBe('Сначала разбор'))
  expect(screen).toHavePathname('/notifications')
  // The refusal did not use up the invitation: its button stays and works again.
  expect(await button('Пойду')).toBeEnabled()
  act(() => question.mock.lastCall![2]!.find(({ text }) => text === 'Разобрать')!.onPress!())
  // The path names the past meeting that still needs its review, not the one he was invited to.
  await waitFor(() => expect(screen).toHavePathname(`/debrief/${meetingId('seans')}`))
})

test('a circle request says why it can’t be answered, and keeps its buttons for another try', async () => {
  openInbox()
  // A lost connection leaves the request open, so its buttons stay. The refusal staged after it
  // means that the request is settled, and then they go.
  service.refuse('POST /circle/requests/*/accept', { cut: 'connection', times: 1 })
  await press(/^Принять/)
  expect(await screen.findByText('Нет связи с сервером. Попробуйте ещё раз.')).toBeOnTheScreen()
  service.refuse('POST /circle/requests/*/accept', { status: 400, times: 1 })
  await press(/^Принять/)
  expect(await screen.findByText('На заявку уже ответили')).toBeOnTheScreen()
  expect(screen.queryByRole('button', { name: /^Принять/ })).toBeNull()
})

test('shows no buttons for a request that was answered elsewhere, and lets the next answer stand out', async () => {
  const request = (await inbox()).find(({ type }) => type === 'circle_request')!
  // Declined past the screen, so the inbox can learn of it only from the service.
  await api.post(path`/circle/requests/${request.data!.linkId!}/decline`)
  openInbox()
  await button(/Полина Ершова зовёт вас в свой круг/)
  await waitFor(() => expect(screen.queryByRole('button', { name: /^Принять/ })).not.toBeOnTheScreen())
  // With the request settled, the invitation is the next thing to answer, and its button takes the
  // accent colour.
  expect(screen.getByRole('button', { name: 'Пойду' })).toHaveStyle({ backgroundColor: CTA })
})

test('doesn’t ask again what was answered on the push, or here before', async () => {
  const activityId = await activityOf('confirm_request')
  openInbox()
  await button('Приду')
  // The seat is given up outside the inbox, yet the reminder there must lose its buttons.
  await act(() => changeMembership(activityId, 'leave'))
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Приду' })).not.toBeOnTheScreen())
  // Another answer is now under way; it must not bring back the buttons of the reminder.
  const release = service.hold('POST /activities/*/join')
  await press('Пойду')
  expect(screen.queryByRole('button', { name: 'Приду' })).toBeNull()
  release()
  await screen.findByText('Вы идёте')
  // Opens the inbox afresh, so the answered state can't come from the previous screen.
  openInbox()
  await button(/Екатерина Морозова зовёт вас/)
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Пойду' })).not.toBeOnTheScreen())
})

test('an accepted invitation stays answered after its meeting', async () => {
  const activityId = await activityOf('invitation')
  await service.act('masha', `POST /activities/${activityId}/join`)
  // Called off after the user joined. The invitation must still count as answered and not offer
  // its button again.
  await service.act('katya', `POST /activities/${activityId}/cancel`, { reason: 'Потоп' })
  openInbox()
  await button(/Екатерина Морозова зовёт вас/)
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Пойду' })).not.toBeOnTheScreen())
})

test('marks everything as read, and shows what was new until it is closed', async () => {
  openInbox()
  await button(/^Новое, Дарья Тихонова уже в пути/)
  // The service has everything as read by now, while the open screen goes on marking what was new.
  await waitFor(async () => expect((await inbox()).every(({ read }) => read)).toBe(true))

  // Going to another screen and back does not close the inbox, so the mark stays. Opening it anew
  // below drops it.
  act(() => router.push('/notification-settings'))
  act(() => router.back())
  expect(await button(/^Новое, Дарья Тихонова уже в пути/)).toBeOnTheScreen()

  openInbox()
  expect(await button(/^Дарья Тихонова уже в пути/)).toBeOnTheScreen()
})

test.each([
  ['at once', undefined],
  ['though the open requests can’t be read again', { status: 503 }],
])('what arrives while the inbox is open can be answered %s', async (_case, trouble) => {
  openInbox()
  await button(/^Принять/)
  // Lets the reads from the opening finish, so that the refusal set next hits only a later one.
  await act(() => delay(50))
  if (trouble) service.refuse('GET /circle', trouble)
  await act(async () => {
    await service.signInAs('grisha')
    // Sent as the other user; the next line signs the reader in again before the live event
    // arrives.
    await api.post(path`/circle/requests`, { userId: service.person('masha').id })
    await service.signInAs('masha')
  })
  sendLive('notification.created')
  await button(/^Новое, Григорий Маслов/)
  // The request from the opening and the new one can both be answered.
  await waitFor(() => expect(screen.getAllByRole('button', { name: /^Принять/ })).toHaveLength(2))
})

test('what arrives while the phone is put away is not read before its owner is back', async () => {
  // Counts how often the inbox was reported as read.
  const readings = () => posts().filter(({ path }) => path === '/notifications/read').length
  openInbox()
  await button(/Дарья Тихонова/)
  await waitFor(() => expect(readings()).toBe(1))
  setAppState('background')
  sendLive('notification.created')
  // Time enough for a wrong report to show up before the count is compared.
  await act(() => delay(50))
  expect(readings()).toBe(1)
  act(() => setAppState('active'))
  await waitFor(() => expect(readings()).toBe(2))
})

/**
 * What a screen reader sends to delete a row, so the tests need no swipe.
 */
const REMOVE = { nativeEvent: { actionName: 'delete' } }

test('deletes after a question, and says why it could not', async () => {
  openInbox()
  // The action only brings up the question; the press on the button sends the deletion.
  fireEvent(await button(/Дарья Тихонова/), 'accessibilityAction', REMOVE)
  service.refuse('DELETE /notifications/*', { status: 404, times: 1 })
  await press('Удалить')
  expect(
    await screen.findByText('Сервер не умеет удалять уведомления — нужна свежая версия сервера.'),
  ).toBeOnTheScreen()
  // After the failure the question is still open, so the same button can be pressed again, and
  // this time the service obeys.
  await press('Удалить')
  await waitFor(() => expect(screen.queryByRole('button', { name: /Дарья Тихонова/ })).not.toBeOnTheScreen())
  expect(screen.queryByRole('button', { name: 'Удалить' })).toBeNull()
})

test('a deletion whose answer got lost has gone through', async () => {
  openInbox()
  fireEvent(await button(/Дарья Тихонова/), 'accessibilityAction', REMOVE)
  // The notification is deleted but the confirmation never comes. The row has to go all the same.
  service.refuse('DELETE /notifications/*', { cut: 'answer', times: 1 })
  await press('Удалить')
  await waitFor(() => expect(screen.queryByRole('button', { name: /Дарья Тихонова/ })).not.toBeOnTheScreen())
})

test('a notification that opens nothing can be deleted by a screen reader, too', async () => {
  const [item] = await inbox()
  // Without `data` the notification has no place to lead to. Every `api.get` gets this answer
  // until the mock is restored.
  const answers = jest.spyOn(api, 'get').mockResolvedValue({ notifications: [{ ...item, data: null }] })
  openInbox()
  // A row that opens nothing is a group and not a button, but it must still take the action.
  fireEvent(await screen.findByRole('group', { name: /Дарья Тихонова/ }), 'accessibilityAction', REMOVE)
  answers.mockRestore()
  expect(screen.getByRole('button', { name: 'Удалить' })).toBeOnTheScreen()
})

test('an inbox that can’t be read offers another try; an empty one leads to the feed', async () => {
  service.refuse('GET /notifications', { status: 503, times: 1 })
  openInbox()
  expect(await screen.findByText('Не удалось загрузить уведомления')).toBeOnTheScreen()
  // The next try reads the inbox of a user who has no notifications, which leads to the empty
  // state.
  await act(() => service.signInAs('grisha'))
  await press('Повторить')
  await press('К неделе')
  expect(screen).toHavePathname('/feed')
})

test('warns for as long as pushes don’t reach the phone', async () => {
  openInbox()
  await button(/Дарья Тихонова/)
  // The problem is set from outside while the inbox is open, so the warning must appear and go
  // without the screen being opened again.
  act(() => setPushProblem('Нет сети.'))
  expect(await screen.findByText('Нет сети.')).toBeOnTheScreen()
  act(() => setPushProblem(null))
  await waitFor(() => expect(screen.queryByText('Уведомления на этот телефон не приходят')).not.toBeOnTheScreen())
})

test('opening it again connects the phone to pushes, as the warning says', async () => {
  const getToken = jest.fn(async () => ({ data: 'token' }))
  Object.assign(Notifications, { getExpoPushTokenAsync: getToken })
  jest.mocked(Notifications.getPermissionsAsync).mockResolvedValueOnce({ granted: true } as never)
  // Set before the opening, as the warning itself asks the user to open the screen again.
  setPushProblem('Проверьте сеть и откройте экран ещё раз.')
  openInbox()
  await button(/Дарья Тихонова/)
  // Connecting may take longer than the usual second that `waitFor` allows.
  await waitFor(() => expect(screen.queryByText('Уведомления на этот телефон не приходят')).not.toBeOnTheScreen(), {
    timeout: 2000,
  })
})

test('a slow older answer does not wipe newer notifications', async () => {
  const get = api.get
  let answerFirst: ((answer: unknown) => void) | undefined
  // Only the first read of the list is caught. A promise runs its function at once, so
  // `answerFirst` is set by the time of the second read, which goes through to the service.
  const slowLine = jest.spyOn(api, 'get').mockImplementation((target, options) => {
    if (target !== path`/notifications` || answerFirst) return get(target, options)
    return new Promise(answer => (answerFirst = answer))
  })
  openInbox()
  await waitFor(() => expect(answerFirst).toBeDefined())
  sendLive('notification.created')
  await button(/Дарья Тихонова/)
  // The held answer is empty, so if it replaced the newer one the row would vanish.
  await act(async () => answerFirst?.({ items: [] }))
  slowLine.mockRestore()
  expect(screen.getByRole('button', { name: /Дарья Тихонова/ })).toBeOnTheScreen()
})

test.each([
  ['/notifications', 'К неделе'],
  ['/nowhere', 'Открыть ленту'],
] as const)('%s leads back to the feed beneath, not to a second one', async (address, label) => {
  await service.signInAs('grisha')
  const screens = { notifications: NotificationsScreen, nowhere: NotFoundScreen }
  // Starts on a tab other than the feed, with the tabs at the bottom of the stack and the tested
  // screen pushed above them.
  openApp('/chat', { ...screens, '(tabs)/_layout': () => <Tabs />, '(tabs)/feed': Blank, '(tabs)/chat': Blank }, Stack)
  act(() => router.push(address as Href))
  await press(label)
  expect(screen).toHavePathname('/feed')
  // Nothing is left to dismiss, so the feed shown is the tab beneath; a second one pushed on top
  // would make this true.
  expect(router.canDismiss()).toBe(false)
})
