/*
 * Opens the feed on its news side against a test service, and checks what the user sees together
 * with the requests made and what the cache holds. Each test starts from a wiped device, so what
 * it needs stored is written before `openNews`, which signs in, stores the mode and only then
 * opens the screen. Refusals and holds are set up ahead of the request they are meant for, and a
 * held request goes on once its release is called. The playlist's queue is shared module state,
 * which some tests fill themselves.
 */
import '@/test/flashList'
import '@/test/liveSocket'

import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { Alert, RefreshControl } from 'react-native'

import { FeedScreen } from '@/features/discovery/FeedScreen'
import { wipeDevice } from '@/lib/account/deviceWipe'
import { delay } from '@/lib/async/waiting'
import { openInAppBrowser } from '@/lib/device/links/openLink'
import { DOUBLE_TAP_MS } from '@/lib/device/taps/doubleTap'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import type { NewsItem } from '@/lib/records'
import { cacheGet, cacheSet } from '@/lib/storage/cache'
import { Blank, openApp } from '@/test/openApp'
import { newsId, useTestService } from '@/test/service'
import { button, press, toasts } from '@/test/steps'

import { getNewsQueue, setQueue } from './player/queue'

// Jest lifts this above the imports, so the `openInAppBrowser` imported here is the mock as well.
jest.mock('@/lib/device/links/openLink', () => ({ openInAppBrowser: jest.fn() }))

const VINYL = 'Винил снова обогнал компакт-диски'
const PARTNERS = 'Как кофейня нашла партнёров среди соседей'

const service = useTestService()
const alert = jest.spyOn(Alert, 'alert')

/**
 * Takes every heading of the screen, not just those of posts. Non-breaking spaces become plain
 * ones, or the titles would not equal the constants above.
 */
const titles = () =>
  screen.getAllByRole('heading').map(({ props }) => (props.children as string).replaceAll('\u00a0', ' '))
/**
 * Calls the handler directly, as there is no gesture to make here. `void` drops its result, so
 * `act` stays synchronous and a test can look at the screen while the refresh is still running.
 */
const pull = () => act(() => void screen.UNSAFE_getByType(RefreshControl).props.onRefresh())
const storedPosts = () => cacheGet<NewsItem[]>('news')

/**
 * Answers the next alert only, so it has to be called before the press that raises it. Where no
 * button has that text, nothing is pressed.
 */
const answerWith = (label: string) =>
  alert.mockImplementationOnce((_title, _message, buttons) => buttons?.find(({ text }) => text === label)?.onPress?.())

async function openNews(who = 'masha'): Promise<void> {
  await service.signInAs(who)
  await cacheSet('feedMode', 'news')
  openApp('/feed', { feed: FeedScreen, notifications: Blank }, Stack)
}

beforeEach(async () => {
  alert.mockClear()
  await wipeDevice()
  await setLocationChoice('manual')
})

test('without access the tab stays with the meetings, and asks nothing else of the news', async () => {
  await openNews('lev')
  await waitFor(async () => expect(await cacheGet('newsAccess')).toBe(false))
  expect(screen.queryByText('Новости')).toBeNull()
  // The one request is the question about access itself, whose path starts with `/news` too.
  expect(service.requests().filter(({ path }) => path.startsWith('/news'))).toHaveLength(1)
})

test.each([
  ['the stored one holds', true],
  ['it is asked again', null],
])('where nobody answers whether the user has news, %s', async (_what, hadNews) => {
  await cacheSet('newsAccess', hadNews)
  const release = service.hold('GET /news/access', { status: 503, times: 1 })
  await openNews()
  await waitFor(() => expect(service.requests().map(({ path }) => path)).toContain('/news/access'))
  // The clock is faked once the question is out, but before it fails, so that the wait for another
  // try falls on the fake clock. With a stored yes a second is enough; with null the time has to
  // cover the next question, hence 15 seconds.
  jest.useFakeTimers({ advanceTimers: true })
  release()
  await act(() => jest.advanceTimersByTimeAsync(hadNews ? 1000 : 15_000))
  await screen.findByText(VINYL)
})

test('the way back to the meetings is there before the first posts are', async () => {
  // Holds the list back, so that the screen stays in its loading state while the tabs are checked.
  const release = service.hold('GET /news')
  await openNews()
  await screen.findByRole('tab', { name: 'Новости', selected: true })
  expect(screen.getByLabelText('Загрузка')).toBeOnTheScreen()
  await press('Встречи', 'tab')
  await screen.findByText('Ваша неделя')
  release()
})

test('a chip narrows the posts; the search leads to the meetings for this visit only', async () => {
  // 200 seconds less the 75 already heard leave 125, shown below as 2:05.
  await cacheSet('newsProgress', { [newsId('vinyl')]: { position: 75, duration: 200, done: false, at: 1 } })
  await openNews()
  await press('Рассылка: Hi-Fi')
  await button(`Продолжить: ${VINYL}`)
  expect(screen.getByText('Осталось 2:05')).toBeOnTheScreen()
  expect(screen.queryByText(PARTNERS)).toBeNull()
  await press('Поиск и фильтры')
  await screen.findByLabelText('Поиск встреч')
  // The search has switched the screen to the meetings, but the stored mode is untouched, so the
  // next visit opens the news.
  expect(await cacheGet('feedMode')).toBe('news')
})

test('a list that fails says so until another try brings it, by the button or by a pull', async () => {
  service.refuse('GET /news', { status: 503, times: 1 })
  await openNews()
  const release = service.hold('GET /news', { status: 503, times: 1 })
  await screen.findByText('Не удалось загрузить новости')
  pull()
  await waitFor(() => expect(service.requests().map(({ path }) => path)).toContain('/news?fresh=1'))
  // The pulled request is still held here: a list that failed must not pass for an empty one
  // meanwhile. After the release it fails as well, and the button makes the third try.
  expect(screen.queryByText('Новостей пока нет')).toBeNull()
  release()
  await press('Повторить')
  await screen.findByText(VINYL)
})

test('a post without a day is still shown', async () => {
  // Refused every time, so the post can only come from the cache.
  service.refuse('GET /news', { status: 503 })
  await cacheSet('news', [{ id: '7', title: VINYL, sourceName: 'Hi-Fi', day: null, photos: [] }])
  await openNews()
  await screen.findByText(VINYL)
})

test('a confirmed like is stored, a refused one goes back, and the heart follows a new list', async () => {
  await openNews()
  await press(`Нравится: ${VINYL}`)
  await waitFor(async () => expect((await storedPosts())?.[0]?.liked).toBe(true))

  service.refuse('POST /news/*/like', { status: 503, times: 1 })
  await press(`Убрать сердечко: ${VINYL}`)
  // The same label as the one pressed: the heart is set again after the refusal.
  await button(`Убрать сердечко: ${VINYL}`)

  // Changes the like past the screen, as another device would. Only the pulled list can bring the
  // news of it.
  await service.act('masha', `POST /news/${newsId('vinyl')}/like`, { on: false })
  pull()
  await button(`Нравится: ${VINYL}`)
})

test('a dismissed post goes at once, also from the playlist, and comes back at the top when the service refuses', async () => {
  // Fills the stored list with 200 ids. One more pushes out the oldest: `old-1` to `old-199` and
  // the new id make 200 again.
  const older = Array.from({ length: 200 }, (_, index) => `old-${index}`)
  await cacheSet('newsDismissed', older)
  await openNews()
  const queued = ['vinyl', 'partners'].map(key => ({
    id: newsId(key),
    meta: { title: key, source: '' },
    status: 'ready' as const,
  }))
  act(() => setQueue(queued))
  answerWith('Удалить')
  await press(`Удалить как нерелевантную: ${VINYL}`)
  await waitFor(async () => expect(await cacheGet('newsDismissed')).toEqual([...older.slice(1), newsId('vinyl')]))
  expect(titles()).not.toContain(VINYL)

  service.refuse('POST /news/*/dismiss', { status: 503 })
  answerWith('Удалить')
  await press(`Удалить как нерелевантную: ${PARTNERS}`)
  // One request for each of the two posts. Waiting for the second keeps the next check from
  // looking at the list before the dismissal was sent.
  await waitFor(() => expect(service.requests().filter(({ path }) => path.endsWith('/dismiss'))).toHaveLength(2))
  // Index 1 is the top post, as another heading of the screen comes before it.
  await waitFor(() => expect(titles()[1]).toBe(PARTNERS))
  // Only the first post has left the playlist; the one whose dismissal was refused is in it as
  // before.
  expect(getNewsQueue()).toEqual(queued.slice(1))
})

// With the answer cut off nobody knows whether the report arrived, so the words say that it may
// have. A 400 is a plain failure. The text is kept in both cases.
test.each([
  ['lost its answer', { cut: 'answer' }, /^Замечание могло дойти.*«Редактор новостей»/],
  ['was refused', { status: 400 }, /^Не удалось отправить/],
] as const)('a report that %s stays typed', async (_name, trouble, words) => {
  service.refuse('POST /news/*/report', trouble)
  await openNews()
  await press(`Сообщить о неточности: ${VINYL}`)
  fireEvent.changeText(await screen.findByLabelText('Текст замечания'), 'Пластинок меньше')
  await press('Отправить')
  await waitFor(() => expect(toasts()).toEqual([expect.stringMatching(words)]))
  expect(screen.getByLabelText('Текст замечания')).toHaveDisplayValue('Пластинок меньше')
})

test('neither a material nor a question that took its time comes up over another screen', async () => {
  await openNews()
  const [read, check] = [`Прочитать: ${PARTNERS}`, new RegExp(`^Дубль.*${PARTNERS}`)]
  const releases = [service.hold('POST /news/*/full'), service.hold('POST /news/*/duplicate')]
  await press(read)
  await press(check)
  act(() => router.push('/notifications'))
  for (const release of releases) release()
  // The feed now lies under another screen, hence `hidden`. A button that is enabled again shows
  // that its job is over.
  for (const label of [read, check])
    await waitFor(() => expect(screen.getByLabelText(label, { hidden: true })).toBeEnabled())
  // Leaves time for anything that opens with a delay, so that the two checks below don't pass too
  // early.
  await act(() => delay(2 * DOUBLE_TAP_MS))
  expect(openInAppBrowser).not.toHaveBeenCalled()
  expect(alert).not.toHaveBeenCalled()

  act(() => router.back())
  // The question has waited and comes up on the return. The material has not: it takes another
  // press.
  await waitFor(() => expect(alert).toHaveBeenCalledTimes(1))
  await press(read)
  await waitFor(() => expect(openInAppBrowser).toHaveBeenCalledTimes(1))
})

test('a post that is no duplicate is taken down only when the user insists', async () => {
  await openNews()
  act(() => setQueue([{ id: newsId('vinyl'), meta: { title: VINYL, source: 'Hi-Fi' }, status: 'ready' }]))
  answerWith('Снять')
  await press(new RegExp(`^Дубль.*${VINYL}`))
  await waitFor(() => expect(titles()).not.toContain(VINYL))
  expect(getNewsQueue()).toEqual([])
  // The last request is the one after the user's answer, and it alone is looked at: `force`
  // carries the user's decision to the service.
  expect(service.requests().findLast(({ path }) => path.endsWith('/duplicate'))?.body).toEqual({ force: true })
})
