import { act, screen, userEvent, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { Text } from 'react-native'

import ActivityDetail from '@/app/activity/[id]'
import { ActivityDetailPane } from '@/features/activity/ActivityDetailPane'
import { readings } from '@/lib/activities/known'
import { doubtMine, listMyNext, MINE_KEY } from '@/lib/activities/mine'
import { delay } from '@/lib/async/waiting'
import { api } from '@/lib/client/api'
import { HOUR_MS } from '@/lib/durations'
import { handleNotificationResponse } from '@/lib/push/pushResponses'
import type { Activity, Notification } from '@/lib/records'
import { cacheGet } from '@/lib/storage/cache'

import { setAppState } from '../comings'
import { reconnectLive, sendLive } from '../liveSocket'
import { Blank, GatedStack, openApp } from '../openApp'
import { meetingId, type MeetingKey, personId, useTestService } from '../service'
import { button, press, pressLast, tap, toasts } from '../steps'

const service = useTestService()

const inHours = (hours: number) => ({
  startsAt: new Date(Date.now() + hours * HOUR_MS).toISOString(),
  endsAt: new Date(Date.now() + (hours + 2) * HOUR_MS).toISOString(),
})
/** Volleyball, which the viewer has no tie to, at a time of the test's choice. */
const moveVolleyball = (hours: number, fields: Partial<Activity> = {}) =>
  service.act('pasha', `PATCH /activities/${meetingId('voleybol')}`, { ...inHours(hours), ...fields })

const open = (key: Parameters<typeof meetingId>[0], query = '') =>
  openApp(
    `/activity/${meetingId(key)}${query}`,
    {
      'activity/[id]': ActivityDetail,
      'activity/[id]/live-map': Blank,
      'activity/other': Blank,
      index: Blank,
      '(tabs)/feed': Blank,
    },
    GatedStack,
  )

const text = (words: string | RegExp) => screen.findByText(words)
const sent = (method: string) =>
  service
    .requests()
    .filter(request => request.method === method && !request.path.startsWith('/analytics'))
    .map(({ path }) => path.split('/').at(-1))
const loads = (key: Parameters<typeof meetingId>[0]) =>
  service.requests().filter(({ method, path }) => method === 'GET' && path === `/activities/${meetingId(key)}`).length

beforeEach(() => service.signInAs('masha'))

describe('what the page shows', () => {
  test('an address that is no activity’s leads home', async () => {
    openApp('/activity/kofe', { 'activity/[id]': ActivityDetail, index: () => <Text>Дом</Text> }, GatedStack)
    await text('Дом')
    expect(service.requests().map(({ path }) => path)).toEqual(['/auth/me'])
  })

  test.each([
    ['kofe', 1],
    ['pasta', 0],
  ] as const)('a link into %s is offered %d times: one for the invited opens nothing', async (key, offered) => {
    open(key)
    await button(/^Управление/)
    expect(screen.queryAllByRole('button', { name: /^Поделиться/ })).toHaveLength(offered)
  })

  test('a closed activity says so, and can’t be tried again', async () => {
    await service.signInAs('lena')
    service.refuse('GET /activities/*', { status: 403 })
    open('pasta')
    await text('Встреча закрыта или её больше нет')
    expect(screen.queryByRole('button', { name: 'Обновить' })).toBeNull()
    await press('К неделе')
    expect(screen).toHavePathname('/feed')
  })

  test('a stranger to whom topics and photos are closed is told so, and not to try again', async () => {
    for (const part of ['topics', 'photos'] as const) service.refuse(`GET /activities/*/${part}`, { status: 403 })
    await moveVolleyball(0)
    open('voleybol')
    await text('Темы видны только участникам.')
    await text('Фото видны только участникам.')
    expect(screen.queryByRole('button', { name: 'Повторить' })).toBeNull()
  })

  test('a failed load can be tried again; later ones keep what is there', async () => {
    service.refuse('GET /activities/*', { status: 500 })
    open('voleybol')
    await text('Не удалось загрузить встречу')
    service.calm()
    await press('Обновить')
    await text('Волейбол для давно не игравших')

    service.refuse('GET /activities/*', { status: 500 })
    const before = loads('voleybol')
    setAppState('background')
    setAppState('active')
    await waitFor(() => expect(loads('voleybol')).toBe(before + 1))
    expect(screen.getByText('Волейбол для давно не игравших')).toBeOnTheScreen()
  })

  test.each([
    ['a guest', 'joined', true],
    ['a guest', 'left', false],
    ['a stranger', 'joined', false],
  ])('%s at ?welcome=%s is greeted: %s', async (who, welcome, isGreeted) => {
    if (who === 'a guest') await service.act('masha', `POST /activities/${meetingId('imeniny')}/join`)
    open('imeniny', `?welcome=${welcome}&inviter=${'Катя'.repeat(11)}`)
    await text('День рождения Кати')
    expect(screen.queryAllByText(`Вас позвал(а) ${'Катя'.repeat(10)}`)).toHaveLength(isGreeted ? 1 : 0)
  })

  test('follows the news of its own activity, and the viewer’s return', async () => {
    open('voleybol')
    await text('Волейбол для давно не игравших')
    expect(loads('voleybol')).toBe(1)
    await moveVolleyball(50, { title: 'Волейбол на песке' })
    const news = (key: 'voleybol' | 'kofe') => ({
      notification: { data: { activityId: meetingId(key) } } as Notification,
    })
    sendLive('notification.created', news('kofe'))
    expect(loads('voleybol')).toBe(1)
    sendLive('notification.created', news('voleybol'))
    await text('Волейбол на песке')
    expect(loads('voleybol')).toBe(2)

    act(() => router.push('/activity/other'))
    await waitFor(() => expect(screen).toHavePathname('/activity/other'))
    act(() => router.back())
    await waitFor(() => expect(loads('voleybol')).toBe(3))
  })

  test('shows an answer that was given by a notification’s button', async () => {
    await service.act('vera', `PATCH /activities/${meetingId('knigi')}`, inHours(5))
    const { items } = await service.act<{ items: Notification[] }>('masha', 'GET /notifications')
    const { id, data } = items.find(({ type }) => type === 'confirm_request')!
    open('knigi')
    await button('Приду')
    await act(() => handleNotificationResponse({ action: 'going', data: { ...data, notificationId: id } }, router.push))
    await waitFor(() => expect(screen.queryByRole('button', { name: 'Приду' })).not.toBeOnTheScreen())
  })

  test('asks for what was never told while the connection was lost', async () => {
    open('voleybol')
    await text('Волейбол для давно не игравших')
    await moveVolleyball(50, { title: 'Волейбол на песке' })
    reconnectLive()
    await text('Волейбол на песке')
  })

  test.each([
    ['pasta', 'masha', 'katya', /код подъезда 0412/, 'Квартира: 27'],
    ['kazan', 'aigul', 'masha', 'Москва, SVO → Казань, KZN', 'Квартира у Кремля'],
  ] as const)('on the day a guest of «%s» still finds the way in', async (key, host, guest, ...words) => {
    await service.act(host, `PATCH /activities/${meetingId(key)}`, inHours(5))
    await service.signInAs(guest)
    open(key)
    await screen.findByTestId('meeting-eve')
    for (const found of words) await text(found)
  })

  test.each<[what: string, meeting: MeetingKey, guest: string, happen: () => unknown]>([
    ['a trip', 'kazan', 'ruslan', () => {}],
    [
      'a trip on its eve',
      'kazan',
      'ruslan',
      () => service.act('aigul', `PATCH /activities/${meetingId('kazan')}`, inHours(5)),
    ],
    [
      'a meeting that was called off',
      'uzhin',
      'katya',
      () => service.act('lena', `POST /activities/${meetingId('uzhin')}/cancel`, { reason: 'Потоп' }),
    ],
  ])('a guest of %s gets to its bills with no debt of their own', async (_what, meeting, guest, happen) => {
    await happen()
    await service.signInAs(guest)
    open(meeting)
    await button('Расходы')
  })

  test('a trip’s plan is read with its record, not with each look at the page’s sheets', async () => {
    const plans = () => service.requests().filter(({ path }) => /\/(legs|stays)$/.test(path)).length
    open('kazan')
    await text('Где живём')
    expect(plans()).toBe(2)
    await press('Действия с поездкой')
    await button('Пожаловаться на поездку')
    expect(plans()).toBe(2)

    sendLive('notification.created', { notification: { data: { activityId: meetingId('kazan') } } as Notification })
    await waitFor(() => expect(plans()).toBe(4))
  })
})

describe('without an answer', () => {
  const TOLD = 'Время и место могли измениться'
  const storedTitles = async () => (await cacheGet<Activity[]>(MINE_KEY))?.map(({ title }) => title)
  /** What was in memory is gone, what the device keeps is there. */
  const restart = () => {
    doubtMine()
    readings.set(new Map())
  }

  beforeEach(async () => {
    await service.signInAs('katya')
    const words = { howToFind: 'Окна с гирляндой', rules: ['Тапочки есть'], description: 'У нас две кошки' }
    await service.act('masha', `PATCH /activities/${meetingId('pasta')}`, words)
    await listMyNext()
    await waitFor(async () => expect(await storedTitles()).toContain('Паста у меня дома'))
    restart()
  })

  test('a guest reads how to get there and in, can answer nothing, and sees the page once the line is back', async () => {
    service.refuse('GET /activities/*', { status: 503 })
    open('pasta')
    await text(TOLD)
    for (const words of [
      'Паста у меня дома',
      /· У Маши дома$/,
      'Окна с гирляндой',
      /код подъезда 0412/,
      'Квартира: 27',
      'Тапочки есть',
      'У нас две кошки',
    ]) {
      expect(screen.getByText(words)).toBeOnTheScreen()
    }
    const controls = [...screen.getAllByRole('button'), ...screen.queryAllByRole('link')]
    expect(controls.map(({ props }) => props.accessibilityLabel)).toEqual(['Назад', 'Обновить', 'Маршрут'])

    service.calm()
    await press('Обновить')
    await button(/^Действия/)
    expect(screen.queryByText(TOLD)).toBeNull()
  })

  test('a refusal takes the place of what is known however late it comes, and stays when the line fails again', async () => {
    const answer = service.hold('GET /activities/*', { status: 403, times: 1 })
    open('pasta')
    await screen.findByText(TOLD, {}, { timeout: 8000 })
    service.refuse('GET /activities/*', { status: 503 })
    await press('Обновить')
    await waitFor(() => expect(screen.getByRole('button', { name: 'Обновить' })).toBeEnabled())
    answer()
    await text('Встреча закрыта или её больше нет')
    const before = loads('pasta')
    act(() => {
      setAppState('background')
      setAppState('active')
    })
    await waitFor(() => expect(loads('pasta')).toBe(before + 1))
    await act(() => delay(50))
    expect(screen.getByText('Встреча закрыта или её больше нет')).toBeOnTheScreen()
    await waitFor(async () => expect(await storedTitles()).not.toContain('Паста у меня дома'))
  }, 15_000)

  test.each([
    [1, TOLD],
    [7, 'Не удалось загрузить встречу'],
  ])('whoever opens a meeting %i hours after its planned end reads «%s»', async (hours, words) => {
    const { activity } = await service.act<{ activity: Activity }>('katya', `GET /activities/${meetingId('pasta')}`)
    const now = jest.spyOn(Date, 'now').mockReturnValue(Date.parse(activity.endsAt!) + hours * HOUR_MS)
    service.refuse('GET /activities/*', { status: 503 })
    open('pasta')
    await text(words)
    now.mockRestore()
  })

  test('what the page reads of one meeting is there after a restart, and the others stay', async () => {
    const before = await storedTitles()
    await service.act('masha', `PATCH /activities/${meetingId('pasta')}`, { title: 'Паста и вино' })
    open('pasta')
    await text('Паста и вино')
    const after = before!.map(title => (title === 'Паста у меня дома' ? 'Паста и вино' : title))
    await waitFor(async () => expect((await storedTitles())?.sort()).toEqual(after.sort()))

    await service.act('masha', `POST /activities/${meetingId('pasta')}/cancel`, { reason: 'Потоп' })
    sendLive('notification.created', { notification: { data: { activityId: meetingId('pasta') } } as Notification })
    await text(/^ОТМЕНЕНА/)
    await waitFor(async () => expect(await storedTitles()).toHaveLength(before!.length - 1))
  })
})

test.each([
  ['days before a trip', 'kazan', 'aigul', 200, 0],
  ['on the eve', 'sad', 'anya', 5, 0],
  ['during a meeting', 'sad', 'anya', 0, 1],
  ['after a meeting', 'sad', 'anya', 0, 4],
  ['after a trip', 'kazan', 'aigul', 0, 4],
] as const)('whoever is shown to others %s finds the way to the switch', async (_when, key, host, startsIn, later) => {
  await service.act(host, `PATCH /activities/${meetingId(key)}`, inHours(startsIn))
  await service.act('masha', `POST /activities/${meetingId(key)}/location/sharing`)
  await service.act(host, `PATCH /activities/${meetingId(key)}`, { trackingEnabled: false })
  service.moveClock(later * HOUR_MS)
  open(key)
  await press(/^(Вас видно на карте|Смотреть, кто где|Где все)$/)
  expect(screen).toHavePathname(`/activity/${meetingId(key)}/live-map`)
})

test.each([
  ['on the eve', 1, 5, 0],
  ['after a meeting', 0, 0, 4],
])('%s the map is offered %d times to a guest who isn’t shown on it', async (_when, times, startsIn, later) => {
  await service.act('anya', `PATCH /activities/${meetingId('sad')}`, inHours(startsIn))
  service.moveClock(later * HOUR_MS)
  open('sad')
  await button(/^Чат встречи/)
  expect(screen.queryAllByRole('button', { name: 'Где все' })).toHaveLength(times)
})

test('days before a trip nobody is asked to show on the map where they live', async () => {
  open('kazan')
  await button('Подтвердить участие')
  expect(screen.queryByText('Участники на карте')).toBeNull()
})

describe('joining', () => {
  test('on the eve confirms at once, and the good news stays over the view of the eve', async () => {
    await moveVolleyball(10)
    open('voleybol', '?guestRef=friend')
    await press('Пойду')
    await text(/^Вы идёте в/)
    await screen.findByTestId('meeting-eve', { includeHiddenElements: true })
    await press('Готово')
    await text(/^Вы подтвердили — вас ждут/)
    expect(sent('POST')).toEqual(['join', 'confirm'])
    expect(service.requests().find(({ path }) => path.endsWith('/join'))?.body).toEqual({ guestRef: 'friend' })
  })

  test('after a join the meeting and its topics are read once', async () => {
    await moveVolleyball(72)
    open('voleybol')
    await press('Пойду')
    await press('Готово')
    await text('Вы идёте')
    await act(() => delay(50))
    const asked = service.requests().map(({ path }) => path.split('/').at(-1))
    expect(asked.slice(asked.indexOf('join') + 1).sort()).toEqual([meetingId('voleybol'), 'topics'])
  })

  test.each([
    ['over', () => service.moveClock(13 * HOUR_MS), 'Разобрать встречу'],
    [
      'called off',
      () => service.act('pasha', `POST /activities/${meetingId('voleybol')}/cancel`, { reason: 'Нет мяча' }),
      'ОТМЕНЕНА · Павел: Нет мяча',
    ],
  ])('good news that nobody has closed gives way once the meeting is %s', async (_end, endMeeting, news) => {
    await moveVolleyball(10)
    open('voleybol')
    await press('Пойду')
    await text(/^Вы идёте в/)
    await act(async () => endMeeting())
    setAppState('background')
    setAppState('active')
    await text(news)
    expect(screen.queryByText(/^Вы идёте в/)).toBeNull()
  })

  test('days before, the guest confirms by hand and may leave without a question', async () => {
    await moveVolleyball(72)
    open('voleybol')
    await press('Пойду')
    await press('Готово')
    await screen.findByPlaceholderText('Например: темп и маршрут')
    await press('Подтвердить участие')
    await text('Вы идёте')
    await waitFor(() => expect(screen.queryByText('Вы точно идёте?')).not.toBeOnTheScreen())
    expect(sent('POST')).toEqual(['join', 'confirm'])
    await press('Выйти из встречи')
    expect(await button('Пойду')).toBeEnabled()
  })

  test('in the last minutes a guest whose phone is ahead is not asked whether they come', async () => {
    await service.signInAs('kostya')
    const now = Date.now
    const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() + 4 * HOUR_MS)
    open('sad')
    await text(/^Фото/)
    expect(screen.queryByText('Вы точно идёте?')).toBeNull()
    clock.mockRestore()
  })

  test('whoever joins a meeting that was moved meanwhile reads the new day, and is asked again before it', async () => {
    await moveVolleyball(10)
    open('voleybol')
    await button('Пойду')
    await moveVolleyball(72)
    await press('Пойду')
    await press('Готово')
    await text('Вы точно идёте?')
    expect(sent('POST')).toEqual(['join'])
  })

  test('a full meeting has a queue, which is not left by mistake', async () => {
    await moveVolleyball(72, { capacity: 6 })
    open('voleybol')
    await press('Пойду, если освободится место')
    await text('В очереди 1-й')
    expect(toasts()).toEqual(['Вы в листе ожидания. Пустим, как будет место.'])
    await press('Выйти из очереди')
    const sheet = await screen.findByText('Место в очереди не сохранится: встать снова можно только в конец.')
    expect(sheet).toBeOnTheScreen()
    await pressLast('Выйти из очереди')
    await button('Пойду, если освободится место')
  })

  test('a seat kept for a friend is free to nobody but them', async () => {
    await moveVolleyball(72, { capacity: 7 })
    const id = meetingId('voleybol')
    const { url } = await service.act<{ url: string }>('misha', `POST /activities/${id}/plus-one`)
    open('voleybol')
    await button('Пойду, если освободится место')
    act(() => router.replace(`/activity/${id}?guestRef=${new URL(url).searchParams.get('ref')}`))
    await press('Пойду')
    await text(/^Вы идёте в/)
  })

  test('the question about the queue is over once a seat has come', async () => {
    await moveVolleyball(72, { capacity: 6 })
    open('voleybol')
    await press('Пойду, если освободится место')
    await press('Выйти из очереди')
    await text('Выйти из очереди?')
    await moveVolleyball(72, { capacity: 7 })
    sendLive('notification.created', { notification: { data: { activityId: meetingId('voleybol') } } as Notification })
    await text('Вы идёте')
    await waitFor(() => expect(screen.queryByText('Выйти из очереди?')).not.toBeOnTheScreen())
  })

  test('shortly before the meeting others already count on the guest', async () => {
    await moveVolleyball(5)
    await service.act('masha', `POST /activities/${meetingId('voleybol')}/join`)
    open('voleybol')
    await press('Не смогу — отдать место')
    await text('Отдать место в «Волейбол для давно не игравших»?')
    expect(sent('POST')).toEqual(['join'])
    await press('Отдать место')
    await button('Пойду')
  })

  test('whoever leaves is no longer greeted as a guest', async () => {
    await moveVolleyball(72)
    await service.act('masha', `POST /activities/${meetingId('voleybol')}/join`)
    open('voleybol', '?welcome=joined&inviter=Катя')
    await text('Вас позвал(а) Катя')
    await press('Выйти из встречи')
    await button('Пойду')
    expect(screen.queryByText('Вас позвал(а) Катя')).toBeNull()
  })

  test.each([
    ['they are let in', `members/${personId('masha')}/approve`, 'Вы идёте'],
    ['the meeting is called off', 'cancel', 'ОТМЕНЕНА · Алина: Болею'],
  ])('a newcomer is no longer told to wait once %s', async (_news, call, told) => {
    const id = meetingId('zavtrak')
    open('zavtrak', '?welcome=pending')
    await text('Заявка отправлена — ждём организатора')
    await service.act('alina', `POST /activities/${id}/${call}`, { reason: 'Болею' })
    sendLive('notification.created', { notification: { data: { activityId: id } } as Notification })
    await text(told)
    expect(screen.queryByText('Заявка отправлена — ждём организатора')).toBeNull()
  })

  test('a meeting for the invited only closes behind those who leave it', async () => {
    await service.act('masha', `POST /activities/${meetingId('imeniny')}/join`)
    open('imeniny')
    await press('Выйти из встречи')
    await text(/Вернуться можно только по новому приглашению\.$/)
    await press('Отдать место')
    await text('Вы вышли из встречи')
    expect(toasts()).toEqual([])
  })

  test('nobody is awaited at a meeting that was deleted', async () => {
    const id = meetingId('sad')
    const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${id}`)
    open('sad')
    await text(activity.title)
    await service.act(activity.host.id, `DELETE /activities/${id}`)
    sendLive('notification.created', { notification: { data: { activityId: id } } as Notification })
    await text('Встреча закрыта или её больше нет')
  })

  test('a request is taken back without a question; a refused one can’t be pressed', async () => {
    open('zavtrak')
    await press('Отозвать заявку')
    await button('Подать заявку')
    act(() => router.replace(`/activity/${meetingId('pitchi')}`))
    expect(await button('Заявка отклонена')).toBeDisabled()
  })

  test('the second half of a double tap takes back neither a request nor its withdrawal', async () => {
    await service.signInAs('vadim')
    open('zavtrak')
    await tap('Подать заявку')
    await tap('Отозвать заявку', 100)
    await tap('Отозвать заявку')
    await tap('Подать заявку', 100)
    expect(screen.getByRole('button', { name: 'Подать заявку' })).toBeEnabled()
    expect(sent('POST')).toEqual(['join', 'leave'])
  })

  test.each([
    [{ status: 422, message: 'Запись закрылась' }, 'Запись закрылась'],
    [{ cut: 'connection' as const }, 'Нет связи с сервером.'],
  ])('a join that fails by %j says «%s»', async (trouble, told) => {
    service.refuse('POST /activities/*/join', trouble)
    open('voleybol')
    await press('Пойду')
    await waitFor(() => expect(toasts()).toEqual([`Не получилось записаться. ${told}`]))
    await waitFor(() => expect(screen.getByRole('button', { name: 'Пойду' })).toBeEnabled())
    await act(() => delay(50))
    // Only a seat brings the question what to talk about.
    expect(screen.queryByRole('button', { name: 'Предложить' })).toBeNull()
  })

  test('a guest whose «Приду» fails keeps the seat, and is not told of a failed join', async () => {
    await moveVolleyball(10)
    await service.act('masha', `POST /activities/${meetingId('voleybol')}/join`)
    service.refuse('POST /activities/*/confirm', { cut: 'connection' })
    open('voleybol')
    await press('Приду')
    await waitFor(() => expect(toasts()).toEqual(['Ответ «приду» не дошёл. Нет связи с сервером.']))
  })

  test('a slow answer from before the join does not take it back', async () => {
    await moveVolleyball(72)
    open('voleybol')
    await button('Пойду')
    const { get } = api
    let arrive = () => {}
    jest.spyOn(api, 'get').mockImplementationOnce(async target => {
      const answer = await get(target)
      await new Promise<void>(resolve => {
        arrive = resolve
      })
      return answer
    })
    setAppState('background')
    setAppState('active')
    await press('Пойду')
    await press('Готово')
    await act(async () => arrive())
    expect(screen.getByText('Вы идёте')).toBeOnTheScreen()
  })
})

describe('the host', () => {
  test('calls a meeting with guests off, and says why', async () => {
    await service.act('masha', `PATCH /activities/${meetingId('kofe')}`, { requiresApproval: true })
    open('kofe')
    await text('Заявки')
    await press('Управление встречей')
    await press(/^Отменить встречу/)
    expect(await button('Отменить и сообщить гостям')).toBeDisabled()
    await userEvent.type(screen.getByPlaceholderText('Например: болею'), '  Прорвало трубу ')
    service.refuse('POST /activities/*/cancel', { status: 409, message: 'Встреча уже идёт', times: 1 })
    await press('Отменить и сообщить гостям')
    await waitFor(() => expect(toasts()).toEqual(['Не удалось отменить. Встреча уже идёт']))
    await press('Отменить и сообщить гостям')
    await text('ОТМЕНЕНА · Мария: Прорвало трубу')
    await text(/^Отменена: /)
    await text(/^Кто записался/)
    await button('Расходы')
    const forOpen = ['Вы организатор', 'Заявки', 'Скан QR', 'Команда', '+ Тема']
    for (const gone of forOpen) expect(screen.queryByText(gone)).toBeNull()
  })

  describe('without guests', () => {
    const planTrip = async () => {
      const { activity } = await service.act<{ activity: Activity }>('masha', 'POST /activities', {
        ...{ type: 'trip', title: 'За город', description: null, secret: null, place: 'Дача', lat: 55.7, lng: 37.6 },
        ...{ capacity: 4, visibility: 'public', requiresApproval: false, trackingEnabled: false },
        ...{ interestTags: [], communityId: null, ...inHours(50) },
      })
      return activity.id
    }
    const deleteTrip = async () => {
      await press('Управление поездкой')
      await text('Гостей пока нет')
      await press('Удалить')
      await text('Удалить поездку?')
      await press('Удалить')
    }

    test('deletes the meeting and is led away', async () => {
      openApp(`/activity/${await planTrip()}`, { 'activity/[id]': ActivityDetail, index: Blank }, GatedStack)
      await deleteTrip()
      await waitFor(() => expect(screen).toHavePathname('/'))
    })

    test('a slow deletion leaves the screen alone that is open by then', async () => {
      const routes = { 'activity/[id]': ActivityDetail, 'activity/other': Blank, index: Blank }
      openApp(`/activity/${await planTrip()}`, routes, GatedStack)
      const release = service.hold('DELETE /activities/*')
      await deleteTrip()
      act(() => router.push('/activity/other'))
      release()
      await screen.findByText('Удалено', { includeHiddenElements: true })
      expect(screen).toHavePathname('/activity/other')
    })

    test('deletes it beside the list, and stays there', async () => {
      const id = await planTrip()
      openApp('/feed', { '(tabs)/feed': () => <ActivityDetailPane id={id} asPane />, index: Blank }, GatedStack)
      await deleteTrip()
      await text('Удалено')
      expect(screen).toHavePathname('/feed')
    })
  })

  test('keeps the sheet that lies open when the meeting ends', async () => {
    await service.signInAs('anya')
    open('sad')
    await button('Начать круг')
    const before = loads('sad')
    service.moveClock(5 * HOUR_MS)
    setAppState('background')
    setAppState('active')
    await waitFor(() => expect(loads('sad')).toBe(before + 1))
    await act(() => delay(50))
    expect(screen.getByRole('button', { name: 'Начать круг' })).toBeOnTheScreen()
    await press('Закрыть')
    await text('Когда снова?')
  })

  test('sees the page as guests do', async () => {
    open('kofe')
    await text('Вы организатор')
    expect(screen.queryByText(/^Зачем:/)).toBeNull()
    await userEvent.press(screen.getByRole('tab', { name: 'Как видят гости' }))
    expect(screen.getByText(/^Зачем:/)).toBeOnTheScreen()
    expect(screen.getByText('Так видят гости')).toBeOnTheScreen()
    expect(screen.queryByRole('button', { name: 'Пойду' })).toBeNull()
  })
})

describe('who is in', () => {
  test('a guest is told what their leaving means', async () => {
    open('uzhin')
    await press('Действия со встречей')
    expect(await button('Не смогу — отдать место')).toHaveTextContent(/Елена и ещё 2 рассчитывают на вас$/)
  })

  test.each([
    ['an admin', 'knigi', 1],
    ['an organizer', 'kino', 0],
  ] as const)('%s of %s is offered to edit it %d times', async (_role, key, offered) => {
    open(key)
    await press('Управление встречей')
    await button('Пригласить')
    expect(screen.queryAllByRole('button', { name: 'Изменить' })).toHaveLength(offered)
  })

  test.each([
    ['kofe', 'masha', 'Управление встречей', /^Изменить/],
    ['kino', 'nikita', 'Действия со встречей', /^Пожаловаться/],
    ['uzhin', 'lena', 'Действия со встречей', /^Пожаловаться/],
  ] as const)('nobody is offered to invite to %s once %s has cancelled it', async (key, host, menu, offered) => {
    await service.act(host, `POST /activities/${meetingId(key)}/cancel`, { reason: 'Болею' })
    open(key)
    await press(menu)
    await button(offered)
    expect(screen.queryByRole('button', { name: /^(Позвать|Пригласить)/ })).toBeNull()
  })

  test('the actions stay as they are while somebody chooses one, and open anew for one that has gone', async () => {
    const id = meetingId('uzhin')
    open('uzhin')
    await press('Действия со встречей')
    await service.act('lena', `POST /activities/${id}/organizers`, { userId: personId('masha'), role: 'organizer' })
    sendLive('notification.created', { notification: { data: { activityId: id } } as Notification })
    await screen.findByLabelText('Управление встречей', { includeHiddenElements: true })
    await press(/^Не смогу — отдать место/)
    await button('Пригласить')
    expect(sent('POST')).not.toContain('leave')
  })

  test('people are found by name', async () => {
    // On its eve the meeting would show a guest another view, without the search.
    await service.act('nikita', `PATCH /activities/${meetingId('kino')}`, inHours(72))
    open('kino')
    const field = await screen.findByPlaceholderText('Найти участника по имени')
    await userEvent.type(field, 'мар')
    await text(/Мария Соколова/)
    await userEvent.type(field, 'ъъ')
    await text('Никого с таким именем не нашлось.')
    service.refuse('GET /activities/*/members', { status: 503, times: 1 })
    await userEvent.clear(field)
    expect(await text('ведёт')).toBeOnTheScreen()
    await userEvent.type(field, 'мар')
    await text('Не удалось выполнить поиск')
    await press('Повторить')
    await text(/Мария Соколова/)
  })
})

test('opening another activity leaves nothing of the last one', async () => {
  open('kofe')
  await text('Кофе и кроссворды')
  service.refuse('GET /activities/*', { status: 500 })
  act(() => router.setParams({ id: meetingId('voleybol') }))
  await text('Не удалось загрузить встречу')
  expect(screen.queryByText('Кофе и кроссворды')).toBeNull()
})
