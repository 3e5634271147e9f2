/*
 * Runs the feed as an app with routes against a test service, from sign-in to what stands on the
 * screen. Tests change meetings behind the app's back with `service.act`, hold or refuse answers
 * to act out a bad line, and then let the app hear of it through a live notice, a reconnection, a
 * return to the foreground or a stale mark. What the feed stores on the device is read and written
 * directly. The number of list requests often matters as much as the text, since many changes must
 * show without a new load.
 */
import '@/test/flashList'

import { act, screen, userEvent, waitFor } from '@testing-library/react-native'
import * as Location from 'expo-location'
import { router, Stack, useLocalSearchParams } from 'expo-router'
import { Alert, ScrollView, Share } from 'react-native'

import { ActivityDetailPane } from '@/features/activity/ActivityDetailPane'
import { CreateScreen } from '@/features/create/CreateScreen'
import { blockPerson } from '@/lib/people/api'
import * as recapCalls from '@/lib/activities/after/recaps'
import { markFeedStale } from '@/lib/activities/feed/stale'
import { delay } from '@/lib/async/waiting'
import * as billCalls from '@/lib/bills/api'
import { HOUR_MS } from '@/lib/durations'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import { cacheGet, cacheSet, wipeLocalData } from '@/lib/storage/cache'
import type { Activity, Notification } from '@/lib/records'
import { activityOf } from '@/test/activity'
import { setAppState } from '@/test/comings'
import { reconnectLive, sendLive } from '@/test/liveSocket'
import { Blank, GatedStack, openApp } from '@/test/openApp'
import { meetingId, personId, useTestService } from '@/test/service'
import { press, pressLast, toasts } from '@/test/steps'

import { FeedScreen } from './FeedScreen'

jest.mock('@/lib/device/sharing/contacts', () => ({ pickContact: jest.fn() }))
// The position is never granted but may be asked for again. Only the request is a spy, as tests
// count that one alone.
jest.mock('expo-location', () => ({
  getForegroundPermissionsAsync: async () => ({ granted: false, canAskAgain: true }),
  requestForegroundPermissionsAsync: jest.fn(async () => ({ granted: false, canAskAgain: true })),
}))

const service = useTestService()

const openFeed = () => openApp('/feed', { feed: FeedScreen, 'activity/[id]': Blank, notifications: Blank })
const shown = (text: string | RegExp) => screen.findByText(text)
/**
 * Pasting sets the text in one change, so no search starts for half a word.
 */
const searchFor = async (text: string) => userEvent.paste(await screen.findByLabelText('Поиск встреч'), text)
/**
 * The question mark keeps requests for a single meeting or for a join out of the count.
 */
const feedLoads = () => service.requests().filter(({ path }) => path.startsWith('/activities?'))

beforeEach(async () => {
  // What an earlier test left in storage would otherwise stand there as the stored week.
  await wipeLocalData()
  await service.signInAs('masha')
  await setLocationChoice('manual')
})

// The age of the stored week is told by the hour if it was loaded today and by the date if not,
// hence one timestamp of each kind.
test.each([
  ['на 9:05', new Date().setHours(9, 5)],
  ['сохранённое 12 марта', new Date(2025, 2, 12, 9, 5).getTime()],
])('the stored week stands there before any answer, and stays when there is none: «%s»', async (age, loadedAt) => {
  await cacheSet('feed', [activityOf({ title: 'Кофе с прошлого раза', joined: true })])
  await cacheSet('feedAt', loadedAt)
  // The request hangs first, which proves that the stored week doesn't wait for it, and fails only
  // on release.
  const release = service.hold('GET /activities', { status: 503 })
  openFeed()
  await shown('Кофе с прошлого раза')
  release()
  await shown(`Не удалось обновить — показываем ${age}`)
  service.calm()
  await press('Обновить')
  await shown('Книжный клуб: «Мастер и Маргарита»')
  expect(screen.queryByText(/Не удалось обновить/)).toBeNull()
})

test('what stands above the stored week is there with it, and a skipped debrief is not', async () => {
  const notices = [/показываем встречи/i, /^Разобрать встречу/]
  const seen = () => notices.map(name => screen.queryByRole('button', { name }) !== null)
  // Stands for a restart: the screen is gone, but what it has stored remains.
  const reopen = async () => {
    screen.unmount()
    openFeed()
    await shown('Кофе и кроссворды')
  }
  openFeed()
  await waitFor(() => expect(seen()).toEqual([true, true]))
  await shown('Кофе и кроссворды')
  // With both answers held, whatever the reopened screen shows has to come from storage.
  const release = [service.hold('GET /activities'), service.hold('GET /me/debriefs')]
  await reopen()
  expect(seen()).toEqual([true, true])
  await press(/^Пропустить разбор/)
  await reopen()
  expect(seen()).toEqual([true, false])
  screen.unmount()
  release.forEach(go => go())
})

test('the return from the question for the position does not ask it again', async () => {
  await setLocationChoice('device')
  openFeed()
  await shown('Кофе и кроссворды')
  const loads = feedLoads().length
  // Opening the feed may have asked already; only a question after the return counts.
  jest.mocked(Location.requestForegroundPermissionsAsync).mockClear()
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  // Waits for the new load first. Without it, the check below would pass before the return had
  // done anything.
  await waitFor(() => expect(feedLoads().length).toBeGreaterThan(loads))
  expect(Location.requestForegroundPermissionsAsync).not.toHaveBeenCalled()
})

// The latest meeting is normally offered, so «Кофе и кроссворды» takes the place of «Долгий обед».
// Once the older debrief keeps the user from joining others, it has to come back, together with
// the reason.
test('whoever comes back after a meeting is asked how it was, unless an older one stands in the way of the next', async () => {
  const comeBackAfter = (hours: number) => {
    service.moveClock(hours * HOUR_MS)
    act(() => setAppState('background'))
    act(() => setAppState('active'))
  }
  openFeed()
  await screen.findByRole('button', { name: /^Разобрать встречу Долгий обед/ })
  comeBackAfter(10)
  await screen.findByRole('button', { name: /^Разобрать встречу Кофе и кроссворды/ })
  comeBackAfter(14)
  await shown('Пара минут — и снова можно записываться')
  expect(screen.getByRole('button', { name: /^Разобрать встречу Долгий обед/ })).toBeOnTheScreen()
})

test('without anything stored, a failure can be repeated', async () => {
  service.refuse('GET /activities', { status: 503, times: 1 })
  openFeed()
  await shown('Не удалось загрузить неделю')
  await press('Обновить')
  await shown('Кофе и кроссворды')
})

test('a week that failed to load comes by itself once the service is well', async () => {
  const release = service.hold('GET /activities', { status: 503, times: 1 })
  openFeed()
  await waitFor(() => expect(feedLoads()).toHaveLength(1))
  // The clock is swapped while the request still hangs, so the timer for the next attempt starts
  // on the fake one and ten seconds pass at once.
  jest.useFakeTimers({ advanceTimers: true })
  release()
  await shown('Не удалось загрузить неделю')
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  await shown('Кофе и кроссворды')
})

test('a meeting joined from its day moves into the user’s week, says so, and is there after a restart without a network', async () => {
  openFeed()
  // Which meeting comes first depends on the weekday.
  const [join] = await screen.findAllByTestId(/^week-join-/)
  // Both buttons carry the id of the meeting, `week-join-…` before and `week-mine-…` after, which
  // makes it possible to follow the one that came first.
  const mine = join!.props.testID.replace('join', 'mine')
  await userEvent.press(join!)
  expect(toasts()).toEqual([expect.stringMatching(/^Вы идёте: /)])
  expect(await screen.findByTestId(mine)).toBeOnTheScreen()
  const isStored = async () => JSON.stringify(await cacheGet('mine')).includes(mine.replace('week-mine-', ''))
  // The write may end after the screen has changed, so the storage is polled. A restart without a
  // network has nothing else to read from.
  await waitFor(async () => expect(await isStored()).toBe(true))
})

test('a join that nobody could answer for shows by itself once the line is back', async () => {
  openFeed()
  const [join] = await screen.findAllByTestId(/^week-join-/)
  const mine = join!.props.testID.replace('join', 'mine')
  jest.useFakeTimers({ advanceTimers: true })
  // The join loses its answer twice and the meeting can't be read either, so the app can't tell
  // whether the user is in. It reports a failure, but has to look again by itself later.
  service.refuse('POST /activities/*/join', { cut: 'answer', times: 2 })
  service.refuse('GET /activities/*', { status: 503 })
  await userEvent.press(join!)
  await waitFor(() => expect(toasts().at(-1)).toMatch(/^Не удалось присоединиться/))
  service.calm()
  await act(() => jest.advanceTimersByTimeAsync(15_000))
  expect(await screen.findByTestId(mine)).toBeOnTheScreen()
})

test('the search finds meetings and people, and gives the week back', async () => {
  openFeed()
  await shown('8 встреч')
  await press('Поиск и фильтры')
  await searchFor('анна')
  await shown('Встреч по запросу нет')
  await screen.findByRole('button', { name: 'Анна Белова, @anya' })
  await press('Все встречи рядом ›')
  expect(await shown('8 встреч')).toBeOnTheScreen()
})

test('a search on a bad line says that it is under way, then that it failed', async () => {
  openFeed()
  await shown('8 встреч')
  await press('Поиск и фильтры')
  const release = service.hold('GET /activities', { status: 503, times: 1 })
  await searchFor('Шахматы')
  await screen.findByLabelText('Загрузка')
  // Hidden elements count here, so the old list may not linger even in a part that screen readers
  // skip.
  expect(screen.queryByText('Кофе и кроссворды', { includeHiddenElements: true })).toBeNull()
  release()
  await press('Обновить')
  await screen.findByText('Шахматы и чай из термоса', { includeHiddenElements: true })
})

// A failed search for people must offer another try; to say that nobody was found would be wrong.
test('the search does not call people unknown whom it could not look for', async () => {
  openFeed()
  await shown('8 встреч')
  service.refuse('GET /users/search', { status: 503, times: 1 })
  await press('Поиск и фильтры')
  await searchFor('анна')
  await press('Повторить')
  await screen.findByRole('button', { name: 'Анна Белова, @anya' })
})

test('asks with the chosen filters until they are taken back', async () => {
  openFeed()
  await press(/^Все встречи рядом · \d+ ›$/)
  await press('Как попасть: Любой вход')
  await press('По заявке')
  await press('Сбросить фильтры')
  await waitFor(async () => expect(await cacheGet('feed-filters')).toEqual({ when: 'any', access: 'any' }))
  // Exactly three loads: on opening, with the filter and after it was taken back. The stored
  // filters have to be reset as well, or the next start would bring them back.
  expect(feedLoads().map(({ path }) => path.includes('access=approval'))).toEqual([false, true, false])
})

test('a meeting offered where none was found opens as its card says', async () => {
  // The real create screen gets the route's parameters, so the test covers what the card hands
  // over: Friday 19:00 and 6 seats have to arrive in the form.
  const Create = () => <CreateScreen params={useLocalSearchParams()} />
  openApp('/feed', { feed: FeedScreen, create: Create })
  await press('Поиск и фильтры')
  await searchFor('маджонг')
  await shown('пт 19:00 · 6 мест')
  await userEvent.press(screen.getByText('Маджонг'))
  expect(await screen.findByTestId('phrase-title')).toHaveTextContent(/Маджонг/)
  expect(screen.getByTestId('phrase-time')).toHaveTextContent(/19:00/)
  expect(screen.getByText('Заполнили за вас: вечер, 6 мест — можно не менять')).toBeOnTheScreen()
})

test('hides a meeting for good', async () => {
  openFeed()
  await press('Поиск и фильтры')
  await searchFor('Шахматы')
  await press('Действия со встречей')
  await press('Не показывать')
  await shown('Ничего не нашлось рядом')
  // The id is stored on the device, so the meeting can be left out of later loads as well.
  expect(await cacheGet('feedHidden')).toEqual([meetingId('shahmaty')])
})

test('deletes one’s own meeting after a question', async () => {
  // Answers the question at once with its second button, the one that deletes.
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.[1]?.onPress?.())
  // The spies call through; they only show when the menu has read the bills and the series.
  const reads = [jest.spyOn(billCalls, 'listBills'), jest.spyOn(recapCalls, 'getSeries')]
  const id = meetingId('kofe')
  await service.act('masha', `POST /activities/${id}/series`)
  await service.act('masha', `POST /activities/${id}/bills`, {
    ...{ title: 'Кофе', amount: 500_00, currency: 'RUB', mode: 'equal', receiptUrls: [] },
    participants: [{ userId: personId('masha') }, { userId: personId('sonya') }],
  })
  openFeed()
  await press('Поиск и фильтры')
  await searchFor('кроссворды')
  await press('Действия со встречей')
  await waitFor(() => reads.forEach(read => expect(read).toHaveBeenCalled()))
  // The question names open bills and the running series only if both answers are in, so they are
  // awaited before «Удалить» is pressed.
  await act(() => Promise.all(reads.map(read => read.mock.results.at(-1)?.value)))
  await press('Удалить')
  await shown('Ничего не нашлось рядом')
  expect(jest.mocked(Alert.alert).mock.lastCall?.slice(0, 2)).toEqual([
    'Удалить встречу?',
    'Это действие нельзя отменить. Участники потеряют доступ к встрече, чату и счетам, а рассчитались ещё не все. ' +
      'Чтобы следующая встреча не появилась сама, сначала остановите серию на странице встречи.',
  ])
})

test('what changes elsewhere shows at once', async () => {
  openFeed()
  await shown('8 встреч')
  await service.act('masha', `POST /activities/${meetingId('les')}/join`)
  // The join happened on the service alone. The mark is what makes the feed load again and count
  // nine.
  act(() => markFeedStale())
  await shown('9 встреч')
})

/** As after each notification of a meeting. */
const tellOf = (activityId: string) =>
  sendLive('notification.created', { notification: { data: { activityId } } as unknown as Notification })

// With 30 more meetings the list has several pages, and a fresh load would throw the later ones
// away. A notice carries only the id, so the app has to fetch that one meeting and put it in
// place; the number of list loads stays the same.
test('a meeting that its host changes, cancels or deletes does so in the list, which keeps its later pages', async () => {
  service.addMeetings(30)
  const id = meetingId('kino')
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${id}`)
  const { host, title } = activity
  openFeed()
  await press('Поиск и фильтры')
  const card = () => screen.findByRole('button', { name: new RegExp(`^${title}`) })
  const loads = feedLoads().length

  await card()
  await service.act(host.id, `PATCH /activities/${id}`, { title: `${title}, в девять` })
  tellOf(id)
  await screen.findByRole('button', { name: new RegExp(`^${title}, в девять`) })
  await service.act(host.id, `POST /activities/${id}/cancel`, { reason: 'Дождь' })
  tellOf(id)
  await shown('Отменена')
  await service.act(host.id, `DELETE /activities/${id}`)
  tellOf(id)
  await waitFor(() => expect(screen.queryByText('Отменена')).not.toBeOnTheScreen())
  expect(feedLoads()).toHaveLength(loads)
})

// No notice is sent for the change: the reconnection alone has to make the feed look after the
// user's own meetings. Counting only requests with this radius shows that the list itself was
// loaded just once.
test('what the user’s own meetings went through while the line was down shows without a load of the list', async () => {
  const id = meetingId('uzhin')
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${id}`)
  openFeed()
  await screen.findByTestId(`week-mine-${id}`)
  await service.act(activity.host.id, `PATCH /activities/${id}`, { title: 'Ужин на крыше' })
  reconnectLive()
  await shown('Ужин на крыше')
  expect(feedLoads().filter(({ path }) => path.includes('&radius=50000&'))).toHaveLength(1)
})

test('a card says what the user has just read on the meeting’s page', async () => {
  const id = meetingId('shahmaty')
  // The stack keeps the feed alive under the meeting's page, so going back shows the same list and
  // not a freshly loaded one.
  openApp('/feed', { feed: FeedScreen, 'activity/[id]': () => <ActivityDetailPane id={id} /> }, Stack)
  await press('Поиск и фильтры')
  await searchFor('Шахматы')
  const card = () => screen.findByRole('button', { name: /^Шахматы/ })
  // The card has to stand there with its old title before the change, or there would be nothing to
  // correct.
  await card()
  await service.act('oleg', `PATCH /activities/${id}`, { title: 'Шахматы у фонтана' })
  await userEvent.press(await card())
  await screen.findByRole('heading', { name: 'Шахматы у фонтана' })
  act(() => router.back())
  await screen.findByRole('button', { name: /^Шахматы у фонтана/ })

  await service.act('oleg', `DELETE /activities/${id}`)
  await userEvent.press(await card())
  await shown('Встреча закрыта или её больше нет')
  act(() => router.back())
  await shown('Ничего не нашлось рядом')
})

test('somebody who is let into a meeting that strangers don’t find has it in the week', async () => {
  const id = meetingId('les')
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${id}`)
  // Unlisted and by approval, the meeting leaves the join as a mere request. The week therefore
  // still counts eight, and only the host's approval brings it in.
  await service.act(activity.host.id, `PATCH /activities/${id}`, { visibility: 'linkOnly', requiresApproval: true })
  await service.act('masha', `POST /activities/${id}/join`)
  openFeed()
  await shown('8 встреч')
  await service.act(activity.host.id, `POST /activities/${id}/members/${personId('masha')}/approve`)
  tellOf(id)
  expect(await screen.findByTestId(`week-mine-${id}`)).toBeOnTheScreen()
})

test('a meeting that has moved unheard is shared with its new day, which its card has then, too', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' })
  openFeed()
  await press('Поиск и фильтры')
  await searchFor('Шахматы')
  await screen.findByRole('button', { name: /^Шахматы и чай/ })
  const change = { title: 'Шахматы у фонтана', startsAt: '2031-05-06T07:08:00.000Z', endsAt: null }
  await service.act('oleg', `PATCH /activities/${meetingId('shahmaty')}`, change)
  await press('Действия со встречей')
  await screen.findByText('Шахматы у фонтана')
  await press('Поделиться ссылкой')
  await press('Ещё…')
  // The dot does not match a line break, so the new day has to stand in the line right after the
  // new title.
  await waitFor(() => expect(share).toHaveBeenCalledWith({ message: expect.stringMatching(/фонтана\n.*06\.05\.2031/) }))
})

test('the meetings of a person leave the list when the person is blocked', async () => {
  openFeed()
  await press('Поиск и фильтры')
  await searchFor('Шахматы')
  await screen.findByRole('button', { name: /^Шахматы и чай/ })
  // The block is made outside the screen, and the list has to react without a press or a reload by
  // the user.
  await act(() => blockPerson(personId('oleg')))
  await shown('Ничего не нашлось рядом')
})

test('the list stays where it was scrolled to when it is loaded again', async () => {
  openFeed()
  await press(/^Все встречи рядом/)
  await screen.findByRole('button', { name: 'Как попасть: Любой вход' })
  const scrollTo = jest.mocked(ScrollView.prototype.scrollTo)
  // Proves that the spy sees the scrolling of this screen; otherwise the check at the end would
  // hold for a list that is never observed.
  expect(scrollTo).toHaveBeenCalled()
  scrollTo.mockClear()
  await act(async () => markFeedStale())
  await waitFor(() => expect(feedLoads()).toHaveLength(2))
  expect(scrollTo).not.toHaveBeenCalled()
})

test('a category without meetings says so, and is taken back with the filters', async () => {
  // A small radius around another city leaves a list in which the chosen category has no meeting.
  await service.act('masha', 'PATCH /me', { country: 'Россия', city: 'Омск', radiusKm: 5 })
  openApp('/feed', { feed: FeedScreen, notifications: Blank }, GatedStack)
  await press(/^Все встречи рядом/)
  await press('Фильтр: Бизнес')
  await shown('Ничего не нашлось')
  await press('Сбросить фильтры')
  await screen.findByRole('button', { name: /^Паста у меня дома/ })
})

// An empty result under a category or a filter has to offer the way out, as the meeting exists
// beyond it.
test.each([
  ['a category', ['Фильтр: Бизнес']],
  ['a filter', ['Когда: Когда угодно', 'Сегодня']],
])('a search under %s doesn’t deny a meeting beyond it', async (_of, choice) => {
  openFeed()
  await press(/^Все встречи рядом/)
  for (const pressed of choice) await press(pressed)
  await press('Поиск и фильтры')
  await searchFor('каркассон')
  await shown('Ничего не нашлось')
  await pressLast('Сбросить фильтры')
  await screen.findByRole('button', { name: /Каркассон/ })
})

test('a category is not called empty before its last page has come', async () => {
  service.addMeetings(60)
  await service.signInAs('lena')
  openFeed()
  await press('Все встречи рядом ›')
  const release = service.hold('GET /activities', { status: 503, times: 1 })
  await press('Фильтр: Спорт')
  await screen.findByLabelText('Загрузка')
  expect(screen.queryByText('Ничего не нашлось')).toBeNull()
  // Set up before the first failure is released, so that the list's own second attempt hangs and
  // the screen can be checked in the middle of it.
  const releaseNext = service.hold('GET /activities', { times: 1 })
  jest.useFakeTimers({ advanceTimers: true })
  release()
  await screen.findByText('Обновить')
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  jest.useRealTimers()
  // The first page, the page that failed and the attempt that the list made by itself.
  await waitFor(() => expect(feedLoads()).toHaveLength(3))
  // It stays under the finger while the list tries by itself.
  expect(screen.getByText('Обновить')).toBeOnTheScreen()
  releaseNext()
  await screen.findAllByRole('button', { name: /^Пробежка вдоль реки/ })
})

test('a search that opens with a chosen category looks for its meetings on further pages, too', async () => {
  service.addMeetings(60)
  await service.signInAs('lena')
  openFeed()
  await press('Поиск и фильтры')
  await press('Фильтр: Спорт')
  await screen.findAllByRole('button', { name: /^Пробежка вдоль реки/ })
  await press('Отмена')
  // The week has those of other categories, too.
  await shown('3 встречи')
  const loads = feedLoads().length
  // The list is loaded again while the search is closed; opened anew, the search still has to
  // reach the category's meetings beyond the first page.
  act(() => markFeedStale())
  await waitFor(() => expect(feedLoads()).toHaveLength(loads + 1))
  await press('Поиск и фильтры')
  await screen.findAllByRole('button', { name: /^Пробежка вдоль реки/ })
})

test('a page that did not come is not asked for again while the user stays at the end', async () => {
  service.addMeetings(20)
  openFeed()
  await press(/^Все встречи рядом/)
  // Refused without a limit, so a list that kept asking would show up as a growing count.
  service.refuse('GET /activities', { status: 500 })
  // So few that the end is in sight.
  await press('Фильтр: Поездка')
  await waitFor(() => expect(feedLoads()).toHaveLength(2))
  // A repeated request would follow soon, so the count is taken once more after a short wait.
  await act(() => delay(50))
  expect(feedLoads()).toHaveLength(2)
})
