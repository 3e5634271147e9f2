/** The ways of a newcomer from the first step into the app, with the real service behind them. */
import '../liveSocket'

import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'

import { loadOnboarding, saveOnboarding } from '@/lib/account/onboarding'
import { delay } from '@/lib/async/waiting'
import { api } from '@/lib/client/api'
import type { OnboardingEvent } from '@/lib/records'
import { cacheGet, wipeLocalData } from '@/lib/storage/cache'
import { AuthGate } from '@/shell/root/AuthGate'

import { pressBackKey } from '../backKey'
import { openOnboarding } from '../openOnboarding'
import { meetingId, useTestService } from '../service'
import { signInInvited } from '../signInInvited'
import { press, toasts } from '../steps'

const service = useTestService()

// Every test begins as the same newcomer with the device's stored data wiped, so a test that
// starts halfway has to store its step and answers with saveOnboarding, and one about another
// person signs in anew.
beforeEach(async () => {
  await wipeLocalData()
  await service.signInAs('roma@example.com')
})

const title = (name: string) => screen.findByRole('heading', { name })
/**
 * Compares the path as a whole, so '/me' does not also catch '/auth/me'. The bodies keep the order
 * of the request log, which lets tests compare whole lists and take the last with at(-1).
 */
const bodiesOf = (method: string, path: string) =>
  service
    .requests()
    .filter(request => request.method === method && request.path === path)
    .map(({ body }) => body)
/**
 * Shortens each event to one line. stepIndex counts from 0, hence the + 1: step "name" with index
 * 0 of 5 reads "viewed name 1/5".
 */
const events = () =>
  (bodiesOf('POST', '/analytics/onboarding') as OnboardingEvent[]).map(
    ({ step, stepIndex, totalSteps, action }) => `${action} ${step} ${stepIndex + 1}/${totalSteps}`,
  )

test('who came to gather people is creating a meeting after two answers, however hasty the taps', async () => {
  openOnboarding('resume', AuthGate)
  await press('Дальше')
  const choice = await screen.findByRole('radio', { name: 'Хочу собрать встречу' })
  // Both presses are fired at the same element with no await between them, so the second arrives
  // before the first can have led anywhere. A press handled twice would show as a doubled line in
  // the events below.
  fireEvent.press(choice)
  fireEvent.press(choice)

  await waitFor(() => expect(screen).toHavePathname('/create'))
  // The total drops from 5 to 3 once the newcomer chooses to host, because that way has fewer
  // steps. The list is compared whole and in order, so a repeated or additional event fails the
  // test.
  expect(events()).toEqual([
    'viewed name 1/5',
    'submitted name 1/5',
    'viewed intent 2/5',
    'submitted intent 2/5',
    'submitted done 3/3',
  ])
  // No nickname was typed here: the app itself sends 'roman' along with the first name 'Роман'.
  // The second PATCH carries the chosen flow, and a third one would fail the comparison.
  expect(bodiesOf('PATCH', '/me')).toEqual([
    { firstName: 'Роман', nickname: 'roman' },
    expect.objectContaining({ onboardingFlow: 'host' }),
  ])
  expect(await loadOnboarding()).toBeNull()
  expect(await cacheGet('tour-deferred')).toEqual(['chat', 'bill', 'circle'])
})

test('whoever told their whole name at sign-in gets a nickname without being asked', async () => {
  // The last name is written straight to the service, so the app can learn of it only by reading
  // the profile.
  await service.act('roma@example.com', 'PATCH /me', { lastName: 'Белов' })
  openOnboarding('resume', AuthGate)
  await press('Хочу собрать встречу', 'radio')
  await waitFor(() => expect(screen).toHavePathname('/create'))
  expect(bodiesOf('PATCH', '/me').at(-1)).toMatchObject({ nickname: 'roman' })
})

// No row expects the app to skip ahead of the stored step. In the last one the service knows the
// last name, yet a newcomer who left at "name" is asked for it again, while the test above, with
// no stored step, goes right on to the intent.
test.each([
  ['their whole name', { lastName: 'Белов' }, 'intent', 'Зачем вы здесь?'],
  ['only a first name', { nickname: 'roman' }, 'intent', 'Зачем вы здесь?'],
  ['their whole name', { lastName: 'Белов' }, 'name', 'Как вас зовут?'],
] as const)('whoever has told %s %j and left at «%s» goes on there', async (_what, known, step, question) => {
  await service.act('roma@example.com', 'PATCH /me', known)
  await saveOnboarding(step, {})
  openOnboarding('resume', AuthGate)
  await title(question)
})

test('whoever has signed in with another address than they meant can leave', async () => {
  openOnboarding('resume', AuthGate)
  await press('Войти с другой почтой')
  await screen.findByText('Сейчас вы вошли с почтой roma@example.com.')
  await press('Выйти')
  await waitFor(() => expect(screen).toHavePathname('/onboarding'))
})

test('who came to go out names a city, and joins a first meeting there', async () => {
  openOnboarding('resume')
  await press('Дальше')
  await press('Хочу найти, куда сходить', 'radio')
  await press('Указать район вручную')
  await press('Страна, Начните вводить страну')
  await press('Россия')
  await press('Город, Начните вводить город')
  await press('Москва')
  await press('Дальше')
  await press('Пропустить')
  expect(await screen.findByText('Встречи в выбранном районе. Выберите одну — остальное потом.')).toBeOnTheScreen()

  // The asterisk stands for a meeting id the test does not know yet. With times: 1 the first press
  // is refused and the second reaches the real service.
  service.refuse('POST /activities/*/join', { status: 409, message: 'Мест больше нет', times: 1 })
  const join = () => userEvent.press(screen.getByTestId('first-meeting-join'))
  await join()
  await waitFor(() => expect(toasts().at(-1)).toBe('Не удалось записаться. Мест больше нет'))
  await join()
  // Splitting '/activities/a1/join' gives '', 'activities', 'a1' and 'join', so the third part is
  // the id. find returns the earliest such request, the refused one, so the checks below also
  // demand that the second press joined the same meeting.
  const [, , joinedId] = service
    .requests()
    .find(({ path }) => path.endsWith('/join'))!
    .path.split('/')
  await waitFor(() => expect(screen).toHavePathname(`/activity/${joinedId}`))
  expect(await service.act('roma@example.com', `GET /activities/${joinedId}`)).toMatchObject({
    activity: { myMembershipStatus: 'joined' },
  })
})

test('first meetings that did not load are not called none, and can be looked for again', async () => {
  await saveOnboarding('done', { intent: 'find', nickname: 'roma', country: 'Россия', city: 'Москва' })
  service.refuse('GET /activities', { status: 500 })
  openOnboarding('done')
  await screen.findByText('Встречи не загрузились')
  // Checked after the failure text has appeared, when the load is over. Earlier, the missing words
  // would prove nothing.
  expect(screen.queryByText(/^Рядом пока тихо/)).toBeNull()
  service.calm()
  // The answers are saved by now.
  service.refuse('PATCH /me', { status: 500 })
  // Trying again has to repeat the search for meetings alone: another PATCH /me would now be
  // answered with 500.
  await press('Повторить')
  expect(await screen.findByTestId('first-meeting-join')).toBeOnTheScreen()
})

test('whom an invitation has placed in a meeting already is offered no other one', async () => {
  await signInInvited(service)
  await saveOnboarding('done', { intent: 'find', nickname: 'nova', country: 'Россия', city: 'Москва' })
  openOnboarding('done')
  await waitFor(() => expect(screen).toHavePathname('/feed'))
})

test('whoever only waits for a seat at the meeting of their invitation is offered others', async () => {
  // Leaves the invited person waiting for a seat, the one difference from the test above. It has
  // to come before signInInvited, while the seats are still to be given out.
  await service.act('masha', `PATCH /activities/${meetingId('kofe')}`, { capacity: 2 })
  await signInInvited(service)
  await saveOnboarding('done', { intent: 'find', nickname: 'nova', country: 'Россия', city: 'Москва' })
  openOnboarding('done')
  expect(await screen.findByTestId('first-meeting-join')).toBeOnTheScreen()
})

test('answers that could not be sent are sent again', async () => {
  await saveOnboarding('done', { intent: 'host', nickname: 'roma' })
  // Refuses just the sending that starts when the step opens, so the press on «Повторить» gets
  // through.
  service.refuse('PATCH /me', { status: 503, times: 1 })
  openOnboarding('done')
  await press('Повторить')
  await waitFor(() => expect(screen).toHavePathname('/create'))
})

test('a finished newcomer stays in the app, even if the profile can not be read again', async () => {
  await saveOnboarding('done', { intent: 'host', nickname: 'roma' })
  openOnboarding('intent', AuthGate)
  const choice = await screen.findByRole('radio', { name: 'Хочу собрать встречу' })
  // Refused only after the choice is on the screen, so that the gate can read the profile at the
  // start and fails at a later reading.
  service.refuse('GET /auth/me', { status: 503 })
  await userEvent.press(choice)
  await waitFor(() => expect(screen).toHavePathname('/create'))
  // waitFor is content with the first moment at /create. The pause leaves time for a late
  // redirect, which the repeated check would catch.
  await act(() => delay(50))
  expect(screen).toHavePathname('/create')
})

test('a tapped notification that opens its screen over the last step leaves none of the steps beneath', async () => {
  await saveOnboarding('done', { intent: 'host', nickname: 'roma' })
  const release = service.hold('PATCH /me')
  openOnboarding('done')
  // Makes sure the answers are on their way and held by the service before the notification opens
  // its screen. Otherwise the push could come before the save it is meant to interrupt.
  await waitFor(() => expect(bodiesOf('PATCH', '/me')).toHaveLength(1))
  act(() => router.push('/activity/a1'))
  release()
  await waitFor(() => expect(screen).toHavePathname('/create'))
  // One step back from /create has to reach /feed, with nothing beneath it. An onboarding step or
  // the opened meeting left in the stack would show up here.
  act(() => router.back())
  expect(screen).toHavePathname('/feed')
  expect(router.canGoBack()).toBe(false)
})

// Each row holds what the service claims to have saved, the question expected next and the draft
// kept for it. A last name of one space counts as missing and sets needLastName. In the second row
// the birth date is asked for and the intent is gone from the draft.
test.each([
  [
    'a last name',
    { firstName: 'Роман', lastName: ' ' },
    'Как вас зовут?',
    { intent: 'find', city: 'Тверь', needLastName: true },
  ],
  [
    'more',
    { firstName: 'Роман', lastName: 'Белов', nickname: 'roma', gender: 'male' },
    'Дата рождения',
    { city: 'Тверь' },
  ],
])('a service that still wants %s is given it', async (_what, saved, question, draft) => {
  await saveOnboarding('done', { intent: 'find', city: 'Тверь' })
  // Answers one call without asking the service; later calls go through to the real method again.
  jest.spyOn(api, 'patch').mockResolvedValueOnce({ user: { ...saved, profileComplete: false } })
  openOnboarding('done')
  await title(question)
  expect((await loadOnboarding())?.draft).toEqual(draft)
})

test('an unknown step leads to where the newcomer goes on, with the answers given', async () => {
  await service.signInAs('masha')
  await saveOnboarding('suggestions', { suggestFrequency: 'monthly' })
  // No step is called 'photos'. The stored step 'suggestions' decides instead, and its stored
  // 'monthly' must appear as the checked choice.
  openOnboarding('photos')
  expect(await screen.findByRole('radio', { name: 'Раз в месяц' })).toBeChecked()
})

test('the back key leads to the question before, also from the step at which a newcomer goes on', async () => {
  await saveOnboarding('interests', { intent: 'find' })
  openOnboarding('interests')
  await title('Что вам интересно?')
  // void drops the result of pressBackKey, since act expects its callback to return nothing or a
  // promise.
  act(() => void pressBackKey())
  await title('Где искать встречи?')
})

test('a start that does not reach the service leads to the question, too', async () => {
  openOnboarding('resume', AuthGate)
  await press('Дальше')
  await press('Хочу найти, куда сходить', 'radio')
  await title('Где искать встречи?')
  // Ends the first run, leaving what it stored on the device. The second run can't read the
  // profile, so the question has to come from that store.
  screen.unmount()

  service.refuse('GET /auth/me', { status: 503 })
  openOnboarding('resume', AuthGate)
  await title('Где искать встречи?')
})

test('a link that is opened meanwhile leaves the newcomer at their question', async () => {
  await saveOnboarding('interests', { intent: 'find' })
  openOnboarding('interests', AuthGate)
  await press('Спорт', 'checkbox')
  act(() => router.push('/activity/a1'))
  // Gives the link time to take the newcomer away. The tick checked below also shows that the
  // answer outlived the attempt.
  await act(() => delay(100))
  expect(screen).toHavePathname('/onboarding/interests')
  expect(screen.getByRole('checkbox', { name: 'Спорт' })).toBeChecked()
})

test('an answer that is saved after the newcomer went back leads nowhere', async () => {
  await service.signInAs('masha')
  openOnboarding('gender')
  await title('Ваш пол')
  const release = service.hold('PATCH /me')
  await press('Дальше')
  await press('Назад')
  await title('Добавьте фото')
  // Proves that the save had set out before it is released; without this the test could pass with
  // nothing pending.
  await waitFor(() => expect(bodiesOf('PATCH', '/me')).toHaveLength(1))
  release()
  // Waits for something that must not happen, so a fixed pause is needed: waitFor would succeed at
  // once, as the path is right already.
  await act(() => delay(500))
  expect(screen).toHavePathname('/onboarding/photo')
})
