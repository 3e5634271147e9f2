/** The screens behind the Profile tab when the service is slow, refuses or knows better. */
import '@/test/flashList'
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { Alert, Share } from 'react-native'

import Profile from '@/app/(tabs)/profile'
import Circle from '@/app/circle'
import Invite from '@/app/invite'
import MyActivities from '@/app/my-activities'
import EditProfile from '@/app/profile/edit'
import Qr from '@/app/qr'
import Report from '@/app/report'
import Settings from '@/app/settings'
import Suggestions from '@/app/suggestions'
import UserProfile from '@/app/user/[id]'
import { uploadImage } from '@/lib/client/upload'
import { HOUR_MS } from '@/lib/durations'
import { cacheGet, wipeLocalData } from '@/lib/storage/cache'
import { setAppState, setConnected } from '@/test/comings'
import { heldCalls } from '@/test/heldCalls'
import { Blank, GatedStack, openApp } from '@/test/openApp'
import { meetingId, personId, useTestService } from '@/test/service'
import { button, press, pressLast, seeToast, toasts } from '@/test/steps'

// Without a factory jest replaces the module's functions by mocks, so no file is uploaded; the
// test about a photo that doesn't arrive gives `uploadImage` its behaviour.
jest.mock('@/lib/client/upload')
// The mock returns a function that does nothing, so whoever calls the result to undo the
// brightening still has something to call.
jest.mock('@/lib/device/window/brightness', () => ({ brightenScreen: () => () => {} }))
// Picking succeeds at once with the same file, without a native picker.
jest.mock('@/ui/photos/picking/pickImageFile', () => ({ pickImageFile: async () => 'file:///new.jpg' }))

const service = useTestService()

// The tests read `me` from the cache, so a record left by the test before could satisfy them too
// early.
beforeEach(wipeLocalData)

/**
 * Signs in before the first screen is drawn. Trouble that should hit the first load has to be set
 * before this call; trouble for a later request can also be set after it.
 */
async function open(url: string, who = 'masha'): Promise<void> {
  await service.signInAs(who)
  openApp(url, {
    index: Blank,
    circle: Circle,
    invite: Invite,
    'my-activities': MyActivities,
    profile: Profile,
    'profile/edit': EditProfile,
    qr: Qr,
    report: Report,
    settings: Settings,
    suggestions: Suggestions,
    'user/[id]': UserProfile,
  })
}

/**
 * Requests of one method in the order the service noted them. Refused ones count too, which is why
 * tests can use it to see that something was tried, or that nothing was.
 */
const sent = (method: string) => service.requests().filter(request => request.method === method)

describe('privacy', () => {
  // Differs from what the user starts with in `publicProfile`, which is on at first. That
  // difference shows whether a save has used the newer record or the older one on the screen.
  const CLOSED = { publicProfile: false, showDistance: true, invitesFromAll: false }
  const invitesSwitch = () => screen.findByRole('switch', { name: 'Приглашения от всех' })

  test('a switch is built on what the service holds, and the session learns of it', async () => {
    await open('/settings')
    await invitesSwitch()
    // The app must have read the old record before the other device changes it; otherwise there
    // would be no outdated copy to build on by mistake.
    await waitFor(() => expect(service.requests().some(({ path }) => path === '/me/privacy')).toBe(true))
    // On another device.
    await service.act('masha', 'PUT /me/privacy', CLOSED)
    // The service now holds a closed profile, the screen perhaps still an open one. Turning on
    // invitations must give `publicProfile: false, invitesFromAll: true`; a save built on the old
    // copy would open the profile again.
    await userEvent.press(await invitesSwitch())
    const privacy = { ...CLOSED, invitesFromAll: true }
    await waitFor(async () => expect(await cacheGet('me')).toMatchObject({ privacy }))
    expect(service.person('masha').privacy).toEqual(privacy)
    expect(screen.getByRole('switch', { name: 'Публичный профиль' })).not.toBeChecked()
  })

  test('after a lost answer a switch shows what the service holds', async () => {
    await service.act('masha', 'PUT /me/privacy', CLOSED)
    await open('/settings')
    // With `cut: 'answer'` the service carries the request out and the app hears nothing back.
    // That is why the profile is public on the service below although the save seemed to fail.
    service.refuse('PUT /me/privacy', { cut: 'answer', times: 1 })
    const isPublic = () => screen.findByRole('switch', { name: 'Публичный профиль' })
    await waitFor(async () => expect(await isPublic()).not.toBeChecked())
    await userEvent.press(await isPublic())
    // The switch can't be pressed while its save is under way, so being enabled again marks the
    // end of the save and of the check that follows a lost answer.
    await waitFor(async () => expect(await isPublic()).toBeEnabled())
    expect(service.person('masha').privacy.publicProfile).toBe(true)
    expect(await isPublic()).toBeChecked()
    expect(toasts()).toEqual([])
  })

  test('a late answer takes back nothing that was saved meanwhile', async () => {
    await open('/settings')
    const release = service.hold('PUT /me/privacy')
    await userEvent.press(await invitesSwitch())
    // The privacy request has to be on its way before the profile is edited, so that its answer is
    // the older of the two and yet arrives last.
    await waitFor(() => expect(sent('PUT')).toHaveLength(1))
    act(() => router.push('/profile/edit'))
    fireEvent.changeText(await screen.findByLabelText('О себе'), 'Люблю чай')
    await press('Сохранить')
    await waitFor(async () => expect(await cacheGet('me')).toMatchObject({ bio: 'Люблю чай' }))
    release()
    const privacy = { publicProfile: true, showDistance: true, invitesFromAll: true }
    // First wait until the late answer has reached the cache, then look at the bio. Checked the
    // other way round, the bio would be seen before the answer had a chance to overwrite it.
    await waitFor(async () => expect(await cacheGet('me')).toMatchObject({ privacy }))
    expect(await cacheGet('me')).toMatchObject({ bio: 'Люблю чай' })
  })

  test('nothing is sent while the stored record cannot be read', async () => {
    service.refuse('GET /me/privacy', { status: 400 })
    await open('/settings')
    await userEvent.press(await invitesSwitch())
    await seeToast('Не удалось сохранить')
    await waitFor(async () => expect(await invitesSwitch()).not.toBeChecked())
    // A save needs the whole record. As it couldn't be read, the switch goes back and no `PUT`
    // goes out, rather than one that guesses the other two values.
    expect(sent('PUT')).toEqual([])
  })
})

test('a newcomer without ideas finds the first step to a meeting, whatever is set', async () => {
  // Suggestions are turned off beforehand: for somebody without ideas the hint about the first
  // meetings has to win over that setting.
  await service.act('roma@example.com', 'PATCH /me', { suggestFrequency: 'off' })
  await open('/suggestions', 'roma@example.com')
  expect(await screen.findByText('Идеи появятся после первых встреч')).toBeOnTheScreen()
})

test('a setting whose answer got lost counts as saved once the service holds it', async () => {
  await open('/settings')
  service.refuse('PATCH /me', { cut: 'answer', times: 1 })
  await press(/^Подсказки встреч/)
  await press('Раз в месяц')
  // The new value gets into the cache although the answer was lost, and no toast complains,
  // because the service does hold `monthly`.
  await waitFor(async () => expect(await cacheGet('me')).toMatchObject({ suggestFrequency: 'monthly' }))
  expect(toasts()).toEqual([])
})

describe('the profile’s editor', () => {
  test('stops when the photo that it waited for does not arrive', async () => {
    const upload = heldCalls<string>()
    jest.mocked(uploadImage).mockImplementation(upload.call)
    await open('/profile/edit')
    await press('Изменить фото')
    await press(/Файл/)
    await screen.findByText('Загрузка…')
    await press('Сохранить')
    // Saving was pressed during the upload and waits for it. Once the first upload fails, the save
    // is given up as a whole: no `PATCH` goes out with the other fields alone.
    await upload.fail(0)
    expect(await screen.findByText(/^Не удалось загрузить фото/)).toBeOnTheScreen()
    expect(sent('PATCH')).toEqual([])
  })

  test('gives the service’s word on a value beyond its limit', async () => {
    await open('/profile/edit?more=1')
    // 21 letters, one more than the 20 that the service allows. The field itself shows just its
    // general hint; the exact limit comes with the refusal after the save.
    fireEvent.changeText(await screen.findByLabelText('Никнейм'), 'm'.repeat(21))
    await screen.findByText('Только латиница, цифры, _ и .')
    await press('Сохранить')
    expect(await screen.findByText(/^Ник: от 2 до 20/)).toBeOnTheScreen()
  })

  // After a refusal the toast says that nothing was saved and adds the service's reason. After a
  // lost answer nobody knows the outcome, so it asks the user to look.
  test.each([
    ['it wasn’t saved', { status: 400, message: 'Имя: до 60 символов' }, 'Профиль не сохранён. Имя: до 60 символов'],
    ['it may have been saved', { cut: 'answer' }, 'Ответа не было. Проверьте профиль'],
  ] as const)('tells whoever has left it that %s', async (_name, trouble, told) => {
    await open('/')
    act(() => router.push('/profile/edit'))
    fireEvent.changeText(await screen.findByLabelText('Имя'), 'Маша')
    // Holding the answer gives the test time to leave the editor. The request must have gone out
    // before «Назад», and the trouble arrives on `release()`, when the form is no longer there to
    // show it.
    const release = service.hold('PATCH /me', trouble)
    await press('Сохранить')
    await waitFor(() => expect(sent('PATCH')).toHaveLength(1))
    await press('Назад')
    release()
    await seeToast(told)
  })

  test('calls a nickname free no longer that somebody takes after the check', async () => {
    await open('/profile/edit?more=1')
    fireEvent.changeText(await screen.findByLabelText('Никнейм'), '@free_one')
    await screen.findByText('Свободно')
    // The check has already said «Свободно», so the refusal can come just from the save. Both the
    // message and the hint at the field must then change, or the two would contradict each other.
    await service.act('katya', 'PATCH /me', { nickname: 'free_one' })
    await press('Сохранить')
    expect(await screen.findByText('Этот никнейм уже занят.')).toBeOnTheScreen()
    expect(screen.getByText('Занят — выберите другой')).toBeOnTheScreen()
  })

  test('asks to wait for the check of a nickname only until it is through', async () => {
    await open('/profile/edit?more=1')
    const release = service.hold('GET /users/nickname-available')
    fireEvent.changeText(await screen.findByLabelText('Никнейм'), 'free_one')
    // The check is still held here, so the save is put off with an alert. When the check gets
    // through, the alert has to go by itself.
    await press('Сохранить')
    expect(await screen.findByText('Подождите — проверяем никнейм…')).toBeOnTheScreen()
    release()
    expect(await screen.findByText('Свободно')).toBeOnTheScreen()
    expect(screen.queryByRole('alert')).toBeNull()
    fireEvent.changeText(screen.getByLabelText('Никнейм'), 'free_one_')
    // Typing on starts a new check. It is shown at once, but the request to wait must not return,
    // since nobody has pressed save again.
    expect(screen.getByText('Проверяем…')).toBeOnTheScreen()
    expect(screen.queryByRole('alert')).toBeNull()
  })

  test('sends only what was changed in it', async () => {
    await service.act('masha', 'PATCH /me', { city: 'Springfield' })
    await open('/profile/edit')
    await screen.findByDisplayValue('Мария Соколова')
    // On another device.
    await service.act('masha', 'PATCH /me', { bio: 'Люблю чай', interestTags: ['чай'], avatarUrl: null })
    fireEvent.changeText(screen.getByLabelText('Имя'), 'Маша')
    await press('Сохранить')
    await waitFor(() => expect(screen).toHavePathname('/'))
    const meanwhile = { bio: 'Люблю чай', interestTags: ['чай'], avatarUrl: null }
    expect(service.person('masha')).toMatchObject({ name: 'Маша', ...meanwhile })
  })

  // The user drops «кофе» and adds «прогулки» while another device adds «йога». Applied to the
  // service's newer list, чай, кофе, йога, this gives чай, йога, прогулки. If that list can't be
  // read, the form's own чай, прогулки is saved and «йога» is lost.
  test.each([
    ['are kept', undefined, ['чай', 'йога', 'прогулки']],
    ['are lost only if they can’t be read', { status: 400 }, ['чай', 'прогулки']],
  ])('interests added on another device meanwhile %s', async (_case, trouble, saved) => {
    await service.act('masha', 'PATCH /me', { interestTags: ['чай', 'кофе'] })
    await open('/profile/edit')
    await press('кофе', 'checkbox')
    await press('прогулки', 'checkbox')
    await service.act('masha', 'PATCH /me', { interestTags: ['чай', 'кофе', 'йога'] })
    // Set after the form has opened, so that it hits the reading of the newer list before the save
    // and not the form's first load.
    if (trouble) service.refuse('GET /auth/me', trouble)
    await press('Сохранить')
    await waitFor(() => expect(screen).toHavePathname('/'))
    expect(service.person('masha').interestTags).toEqual(saved)
  })

  test('shows what an earlier save has changed, however late', async () => {
    await open('/settings')
    const release = service.hold('PATCH /me')
    act(() => router.push('/profile/edit'))
    fireEvent.changeText(await screen.findByLabelText('О себе'), 'Люблю чай')
    await press('Сохранить')
    await waitFor(() => expect(sent('PATCH')).toHaveLength(1))
    // The editor is left and opened anew while its save is still held, so the second form starts
    // from the old bio and has to take over the new one when the answer comes.
    act(() => router.replace('/settings'))
    act(() => router.push('/profile/edit'))
    await screen.findByLabelText('О себе')
    release()
    expect(await screen.findByDisplayValue('Люблю чай')).toBeOnTheScreen()
    // A second save from the reopened form must not bring the old bio back.
    await press('Сохранить')
    await waitFor(() => expect(sent('PATCH')).toHaveLength(2))
    expect(service.person('masha').bio).toBe('Люблю чай')
  })

  test('keeps what was saved when reading the user anew fails', async () => {
    await open('/profile/edit')
    fireEvent.changeText(await screen.findByLabelText('О себе'), 'Люблю чай')
    // The save itself goes through; what fails is reading the user again. The cache must then keep
    // the bio that was sent.
    service.refuse('GET /auth/me', { status: 400 })
    await press('Сохранить')
    await waitFor(() => expect(screen).toHavePathname('/'))
    expect(await cacheGet('me')).toMatchObject({ bio: 'Люблю чай' })
  })
})

test.each(['/my-activities', '/profile'])('%s tells meetings that could not be loaded from none', async url => {
  service.refuse('GET /me/activities', { status: 400 })
  await open(url)
  await screen.findByText('Не удалось загрузить встречи')
  // An empty list and a failed load must not look alike: the words for having no meetings may not
  // stand beside the error. After `calm()` the retry gets the real list.
  expect(screen.queryByText(/^(Здесь пока пусто|Ближайшей нет)/)).toBeNull()
  service.calm()
  await press(/Повторить/)
  expect((await screen.findAllByText(/ · идут \d+ из /)).length).toBeGreaterThan(0)
})

test.each([
  ['/invite', /«Кофе и кроссворды»/, /«Старое кино/],
  ['/my-activities', /^Завтра .* отменена/, /^Сегодня .* отменена/],
])('%s knows the day after a night with a dark screen', async (url, before, after) => {
  await open(url)
  await screen.findByText(before)
  // Twenty hours on, what was tomorrow is today. The clock is moved before the app goes to the
  // background and returns, as the return is when the screens look at the date again.
  const morning = Date.now() + 20 * HOUR_MS
  const clock = jest.spyOn(Date, 'now').mockReturnValue(morning)
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  expect(await screen.findByText(after)).toBeOnTheScreen()
  clock.mockRestore()
})

test('friends who read of a meeting find it behind the link', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' })
  await open('/invite')
  await screen.findByText(/«Кофе и кроссворды»/)
  await press('Отправить текст с ссылкой')
  // The string is read as a regular expression. `.` doesn't match a line break, so the title must
  // stand on one line and the link on the very next, with the meeting's id in its path and `ref=`
  // in its query.
  const message = expect.stringMatching(`«Кофе и кроссворды».*\n.*/a/${meetingId('kofe')}\\?.*ref=`)
  await waitFor(() => expect(share).toHaveBeenCalledWith({ message }))
})

test('an acceptance that failed is taken back, also when the circle cannot be reloaded', async () => {
  await open('/circle')
  await screen.findByText('Круг · 8')
  // The delay leaves time to see the count of 9 before the refusal. As the circle can't be
  // reloaded either, going back to 8 has to come from what the app remembers.
  service.refuse('POST /circle/requests/*/accept', { status: 400, message: 'Не сейчас', delayMs: 500 })
  service.refuse('GET /circle', { status: 400 })
  fireEvent.press(screen.getAllByRole('button', { name: /^Принять/ })[0]!)
  // Read without waiting: the new count has to be there right after the press, long before the
  // answer.
  expect(screen.getByText('Круг · 9')).toBeOnTheScreen()
  await seeToast('Не сейчас')
  expect(await screen.findByText('Круг · 8')).toBeOnTheScreen()
  expect(screen.getAllByRole('button', { name: /^Принять/ })).toHaveLength(2)
})

test('an acceptance without a network fails at once, and waits for no list', async () => {
  await open('/circle')
  await screen.findByText('Круг · 8')
  service.refuse('POST /circle/requests/*/accept', { cut: 'connection' })
  setConnected(false)
  await pressLast(/^Принять/)
  await seeToast('Не удалось ответить на заявку')
  // The one request is the first load of the screen. Without a network the failure is certain, so
  // no reload is tried before the toast.
  expect(sent('GET').filter(({ path }) => path === '/circle')).toHaveLength(1)
  // Being connected is state outside the test, so it is set back for the tests that follow.
  setConnected(true)
})

test('an acceptance whose answer was lost stays, beside one that failed', async () => {
  await open('/circle')
  await screen.findByText('Круг · 8')
  service.refuse('POST /circle/requests/*/accept', { cut: 'answer', times: 1 })
  await pressLast(/^Принять/)
  // After the lost answer the circle is read a second time to learn the truth. The next refusal is
  // set after that, so that it hits the second acceptance alone.
  await waitFor(() => expect(sent('GET').filter(({ path }) => path === '/circle')).toHaveLength(2))
  service.refuse('POST /circle/requests/*/accept', { status: 400 })
  await press(/^Принять/)
  await seeToast('Не удалось ответить на заявку')
  expect(toasts()).toHaveLength(1)
  // 8 and the one acceptance that the service did carry out make 9. `findByRole` fails on more
  // than one match, so exactly one request is left to accept.
  await screen.findByText('Круг · 9')
  await screen.findByRole('button', { name: /^Принять/ })
})

// Refused access and a missing profile read the same and lead back to the circle, as trying again
// wouldn't help; any other refusal, here 400, offers a retry.
test.each([
  [403, 'Такого профиля нет', 'К кругу ›'],
  [404, 'Такого профиля нет', 'К кругу ›'],
  [400, 'Профиль не открылся', 'Повторить'],
])('a profile refused with %i says «%s»', async (status, title, action) => {
  service.refuse('GET /users/*', { status })
  await open(`/user/${personId('anya')}`)
  expect(await screen.findByText(title)).toBeOnTheScreen()
  expect(screen.getByRole('button', { name: action })).toBeOnTheScreen()
})

test.each([
  ['ilya', 'Написать'],
  ['olya', 'Позвать на встречу'],
] as const)('the first button on the page of %s is «%s»', async (person, first) => {
  await open(`/user/${personId(person)}`)
  // Matches come in the order of the tree, so the first is the button that stands before the
  // other, if both are there.
  const [button] = await screen.findAllByRole('button', { name: /^(Написать|Позвать на встречу)$/ })
  expect(button).toHaveAccessibleName(first)
})

test('whoever comes back to a person reads of the meetings ahead as they are by now', async () => {
  await open(`/user/${personId('anya')}`)
  await screen.findByText('Кофе и кроссворды')
  act(() => setAppState('background'))
  // Changed while the app is in the background and without an event from the test; the return to
  // the app has to bring the new title.
  await service.act('masha', `PATCH /activities/${meetingId('kofe')}`, { title: 'Кофе и шахматы' })
  act(() => setAppState('active'))
  expect(await screen.findByText('Кофе и шахматы')).toBeOnTheScreen()
})

test('nobody can report or block themselves', async () => {
  await open(`/user/${personId('masha')}`)
  // The user's own page must have loaded first, or the missing «Ещё» would prove nothing.
  await screen.findByRole('button', { name: 'Редактировать профиль' })
  expect(screen.queryByRole('button', { name: 'Ещё' })).toBeNull()
})

test('a person is blocked, and let back, though both answers were lost', async () => {
  // Both requests are carried out and just their answers get lost, so the page has to find out
  // that the block, and later its end, did take place.
  service.refuse(`POST /me/blocks/${personId('oleg')}`, { cut: 'answer', times: 1 })
  service.refuse(`DELETE /me/blocks/${personId('oleg')}`, { cut: 'answer', times: 1 })
  await open(`/user/${personId('oleg')}`)
  await press('Ещё')
  await press('Заблокировать')
  await seeToast('Заблокировано')
  await press('Разблокировать')
  await screen.findByRole('button', { name: 'Написать' })
  expect(toasts().join()).not.toContain('Не удалось')
})

test('whoever was blocked has left the circle, and is gathered with nobody', async () => {
  await service.signInAs('masha')
  openApp('/circle', { circle: Circle, 'user/[id]': UserProfile }, GatedStack)
  await userEvent.press(await screen.findByRole('checkbox', { name: /Анна/ }))
  // One person is picked, which brings up the button with its count. The circle stays in the stack
  // below the profile, and so does the choice made in it.
  await button('Собрать этих же снова · 1')
  act(() => router.push(`/user/${personId('anya')}`))
  await press('Ещё')
  await press('Заблокировать')
  await seeToast('Заблокировано')
  act(() => router.back())
  // 8 less the one blocked. The picked person is gone as well, so with nobody left to gather the
  // button disappears.
  expect(await screen.findByText('Круг · 7')).toBeOnTheScreen()
  expect(screen.queryByRole('button', { name: /Собрать/ })).toBeNull()
})

test('a chat that could not be opened says so', async () => {
  service.refuse('POST /threads', { cut: 'connection' })
  await open(`/user/${personId('ilya')}`)
  await press('Написать')
  await seeToast('Не удалось открыть чат')
})

test.each([
  [{ status: 400 }, 'Не удалось отправить жалобу'],
  [{ cut: 'answer' } as const, 'Жалоба могла дойти'],
])(
  'a report that met %j stays filled, also when «Назад» was pressed by mistake, and goes with the next try',
  async (trouble, toast) => {
    // Just the first try fails. The second goes through with what was filled in before, which
    // shows that neither the failure nor the question on leaving has emptied the form.
    service.refuse('POST /reports', { ...trouble, times: 1 })
    await open('/report?reviewId=r1&userId=')
    await press(/^Спам/, 'radio')
    fireEvent.changeText(screen.getByLabelText('Подробности'), ' Реклама ')
    await press('Отправить')
    await seeToast(toast)
    // Answers the question on leaving with its first choice, which keeps the user on the page, so
    // that sending is still possible.
    jest.spyOn(Alert, 'alert').mockImplementationOnce((_title, _message, choices) => choices?.[0]?.onPress?.())
    await press('Назад')
    await press('Отправить')
    expect(await screen.findByText(/каждое обращение читают\.$/)).toBeOnTheScreen()
    // The last `POST` is the second try; the spaces around the comment are cut off.
    expect(sent('POST').at(-1)?.body).toEqual({ reviewId: 'r1', reason: 'spam', comment: 'Реклама' })
  },
)

test('the invitation’s link comes by itself once it can be had', async () => {
  const release = service.hold('GET /me/referral', { status: 400 })
  await open('/invite')
  // Fake timers go in before the refusal arrives, so that the wait for the next try is theirs.
  // `advanceTimers` lets them run along with real time, without which the `findBy` calls could
  // hang.
  jest.useFakeTimers({ advanceTimers: true })
  release()
  expect(await screen.findByText(/^Ссылку взять не получилось/)).toBeOnTheScreen()
  service.calm()
  // The trouble is over by now, and ten seconds pass at once: the next try comes without a press
  // by the user.
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  jest.useRealTimers()
  await waitFor(() => expect(screen.queryByText('…')).not.toBeOnTheScreen())
  expect(screen.queryByText(/^Ссылку взять не получилось/)).toBeNull()
})

test('a code that could not be had is asked for again', async () => {
  service.refuse('GET /me/qr-token', { status: 400, times: 1 })
  await open('/qr')
  await press('Повторить')
  expect(await screen.findByLabelText('QR-код')).toBeOnTheScreen()
})

test('a code that may have expired behind a dark screen is renewed at once', async () => {
  await open('/qr')
  await screen.findByLabelText('QR-код')
  const asked = () => service.requests().filter(({ path }) => path === '/me/qr-token')
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  // The first request is that of opening the page, the second that of coming back. The test
  // doesn't wait for the code to run out.
  await waitFor(() => expect(asked()).toHaveLength(2))
})

test('the code gives way to those who are there once the user is checked in', async () => {
  await open(`/qr?activityId=${meetingId('sad')}`, 'kostya')
  await screen.findByLabelText('QR-код')
  // Checked in by hand on the service, without the code on the screen having been read; the page
  // still has to notice and replace the code by the count.
  await service.act('kostya', `POST /activities/${meetingId('sad')}/checkins`, { method: 'manual' })
  expect(await screen.findByText('Нас уже 6')).toBeOnTheScreen()
  expect(screen.queryByLabelText('QR-код')).toBeNull()
})
