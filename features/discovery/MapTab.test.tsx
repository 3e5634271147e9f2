/*
 * Drives the map tab through the whole app against a test service and a fake map, and checks the
 * sheet, the pins, the search and the moves of the map. Tests act as the user does, by typing,
 * pressing, panning, turning the device or leaving and returning, then look at the screen, the
 * requests the service has logged and the moves the fake map has recorded. The service can refuse,
 * hold or release answers, which puts a test between two states of loading. Window size, position
 * and signed-in user are shared state, set anew before each test.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { Dimensions, ToastAndroid } from 'react-native'

import { delay } from '@/lib/async/waiting'
import { api, path } from '@/lib/client/api'
import { noteGap } from '@/lib/client/changes'
import { DOUBLE_TAP_MS } from '@/lib/device/taps/doubleTap'
import { HOUR_MS } from '@/lib/durations'
import { DEFAULT_COORDS, getCoordsOrNull } from '@/lib/geo/location'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import { cacheGet, wipeLocalData } from '@/lib/storage/cache'
import type { Activity, Coordinates, Page } from '@/lib/records'
import { pressBackKey } from '@/test/backKey'
import { setAppState } from '@/test/comings'
import { fakeMap } from '@/test/map'
import { Blank, openApp } from '@/test/openApp'
import { meetingId, useTestService } from '@/test/service'
import { button, press } from '@/test/steps'

import { SIDE_NAV_W } from '@/ui/screen/layout'
import { requestMapFocus } from './mapFocus'
import { MapTab } from './MapTab'

// Only the position is faked. The rest of the module stays real, so DEFAULT_COORDS below is the
// value that the app itself uses.
jest.mock('@/lib/geo/location', () => ({ ...jest.requireActual('@/lib/geo/location'), getCoordsOrNull: jest.fn() }))

const service = useTestService()

const HOME = { lat: 55.76, lng: 37.62 }
const FAR_AWAY = { lat: 59.9, lng: 30.3 }
const CLUSTER = /встреч рядом, увеличить/

/**
 * Only the map is real. The other routes are blank, just enough for a press to lead somewhere and
 * for its path to be checked.
 */
const SCREENS = {
  index: Blank,
  map: MapTab,
  'pick-point': Blank,
  'poi/[id]': Blank,
  'activity/[id]': Blank,
  'activity/[id]/live-map': Blank,
}
const Frame = () => <Stack />

/**
 * Waiting for a text of the sheet means that the first load has ended. Tests in which it fails or
 * finds nothing pass the text that appears instead.
 */
async function openMap(shown: string | RegExp = 'Ближайшая по времени') {
  openApp('/map', SCREENS, Frame)
  await screen.findByText(shown)
}

const field = () => screen.getByLabelText('Искать место или встречу')
/**
 * Nothing is trimmed here, and an empty text is a case of its own: submitting it is how a test
 * drops the places found before.
 */
const submit = (text: string) => {
  fireEvent(field(), 'focus')
  fireEvent.changeText(field(), text)
  fireEvent(field(), 'submitEditing')
}
/**
 * Counts the loads of pins only; the sheet's lists are requested under other paths.
 */
const markerLoads = () => service.requests().filter(({ path }) => path.startsWith('/activities/map'))
const lastMove = () => fakeMap.moves.at(-1)!

/** Where the last move has brought a point. */
function pointOnMap({ lat, lng }: Coordinates, mapWidth: number) {
  // A linear projection: the centre of the region falls on half the width and half the height, so
  // a centred point on a map 390 wide gives [195, 400]. Latitude is subtracted the other way round
  // because y grows downwards.
  const { latitude, longitude, latitudeDelta, longitudeDelta } = lastMove().region
  return [((lng - longitude) / longitudeDelta + 0.5) * mapWidth, ((latitude - lat) / latitudeDelta + 0.5) * 800]
}

/**
 * The height stays 800 at every width, and pointOnMap counts on that number.
 */
const setWidth = (width: number) => Dimensions.set({ window: { width, height: 800, scale: 1, fontScale: 1 } })

// Some tests leave another width or position behind, so both are set again. The wipe precedes the
// sign-in and the location choice, so that it can't take away anything these two store.
beforeEach(async () => {
  setWidth(390)
  jest.mocked(getCoordsOrNull).mockResolvedValue(HOME)
  await wipeLocalData()
  await service.signInAs('masha')
  await setLocationChoice('device')
})

test('panning loads nothing until the user asks, and a failure leaves the pins', async () => {
  await openMap()
  await screen.findAllByLabelText(CLUSTER)
  expect(screen.queryByText('Искать в этом районе')).toBeNull()
  // The one load counted after this is that of the opening; the pan has added none.
  await fakeMap.panTo(FAR_AWAY)
  expect(markerLoads()).toHaveLength(1)

  service.refuse('GET /activities/map', { status: 400 })
  await press('Искать в этом районе')
  await waitFor(() => expect(markerLoads()).toHaveLength(2))
  // The offer goes away even though the search has failed, and the clusters of the former area are
  // still there.
  expect(screen.queryByText('Искать в этом районе')).toBeNull()
  expect(screen.getAllByLabelText(CLUSTER)).not.toHaveLength(0)
})

test('the sheet shows the first page at once, but knows every meeting nearby', async () => {
  service.addMeetings(60)
  // The first page.
  service.refuse('GET /activities', { times: 1 })
  // Holds the pages after the first until sendTheRest is called, so everything checked up to then
  // is drawn from the first page alone.
  const sendTheRest = service.hold('GET /activities')
  await openMap()
  expect(screen.queryByText('Идёт сейчас')).toBeNull()
  const joinButton = `map-join-${meetingId('sketch')}`
  await userEvent.press(screen.getByTestId(joinButton))
  // The join takes effect while the other pages are still on their way.
  await waitFor(() => expect(screen.queryByTestId(joinButton)).not.toBeOnTheScreen())
  fireEvent.changeText(field(), 'битцевск')
  // The message that nothing by this name is nearby would be premature while pages are missing.
  expect(screen.queryByText(/рядом/)).toBeNull()
  sendTheRest()
  await button('Уборка в Битцевском лесу')
  fireEvent.changeText(field(), '')
  // This heading was absent at the start and shows only now that the later pages have come.
  screen.getByText('Идёт сейчас')
})

test.each([
  ['beyond the list', 200, {}],
  ['on a page that did not come', 60, { status: 503 }],
])('a meeting %s is found by its name', async (_name, others, trouble) => {
  service.addMeetings(others)
  // The first page.
  service.refuse('GET /activities', { times: 1 })
  // In the first case this is a second plain answer, as trouble is empty. In the other the second
  // page fails once with 503.
  service.refuse('GET /activities', { times: 1, ...trouble })
  await openMap()
  fireEvent(field(), 'focus')
  fireEvent.changeText(field(), 'битцевск')
  await button('Уборка в Битцевском лесу')
  // Longer text that still matches keeps the result at once: getByRole doesn't wait for another
  // answer.
  fireEvent.changeText(field(), 'битцевском')
  screen.getByRole('button', { name: 'Уборка в Битцевском лесу' })
  // Only requests for follow-on pages carry a cursor. The limit keeps a search by name from paging
  // through everything.
  const pages = service.requests().filter(({ path }) => path.includes('cursor='))
  expect(pages.length).toBeLessThanOrEqual(4)
})

test('after a broken connection the pins tell what was missed', async () => {
  await openMap()
  const walk = meetingId('sad')
  await screen.findByLabelText(/^Прогулка по Нескучному саду, участники/)
  // Another user renames the meeting, and noteGap then tells the client that it may have missed
  // changes. The pin can learn the new title only by loading again.
  await service.act('anya', `PATCH /activities/${walk}`, { title: 'Прогулка под дождём' })
  act(noteGap)
  await screen.findByLabelText(/^Прогулка под дождём, участники/)
})

test('a view that reaches beyond the pole is searched all the same', async () => {
  await openMap()
  await screen.findAllByLabelText(CLUSTER)
  // Latitude reaches from 40 to 100 and longitude from 140 to 200, past the limits of 90 and 180.
  // A refused search would leave the old clusters standing, so their disappearance shows that this
  // one was answered.
  await fakeMap.settle({ latitude: 70, longitude: 170, latitudeDelta: 60, longitudeDelta: 60 })
  await press('Искать в этом районе')
  await waitFor(() => expect(screen.queryByLabelText(CLUSTER)).not.toBeOnTheScreen())
})

test('a point from another screen is shown with the meetings around it, and the search waits beneath', async () => {
  await openMap()
  submit('кофейня')
  await button(/^Даблби, кофейня/)
  await press(/^Очистить/)
  await press(/^Даблби, кофейня/)
  // The focus is requested while another screen covers the map, which takes it up on the way back.
  requestMapFocus({ ...FAR_AWAY, name: 'Летний сад', placeId: 'g/7' })
  act(() => router.back())
  await press('Открыть панель встреч')
  screen.getByText('Места')
  // The centre lies 0.00114° south of the point, so the point appears above the middle of the map,
  // where the sheet doesn't cover it.
  expect(lastMove().region).toMatchObject({ latitude: expect.closeTo(59.89886, 6), longitude: 30.3 })
  // The search has waited beneath the point; only dropping it reveals what the sheet says about
  // the meetings around.
  submit('')
  await screen.findByText('Рядом никто не собирается')
  await userEvent.press(screen.getByLabelText('Место: Летний сад'))
  expect(screen).toHavePathname('/poi/g/7')
})

test('after a journey distances count from where the user is, but a few steps search no places anew', async () => {
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${meetingId('sad')}`)
  const searches = () => service.requests().filter(({ path }) => path.startsWith('/places/search'))
  // The new position is in place before the return, since coming back to the map is what makes it
  // read the position again.
  const comeBackAt = (position: Coordinates) => {
    jest.mocked(getCoordsOrNull).mockResolvedValue(position)
    act(() => router.push('/pick-point'))
    return act(async () => router.back())
  }
  await openMap()
  submit('кофейня')
  await button(/^Даблби, кофейня/)
  // 0.002° of latitude is some 220 metres, too little for a new search.
  await comeBackAt({ ...HOME, lat: HOME.lat + 0.002 })
  expect(searches()).toHaveLength(1)

  service.refuse('GET /places/search', { status: 400 })
  await comeBackAt(activity)
  await waitFor(() => expect(searches()).toHaveLength(2))
  // Gives the refused answer time to arrive; the row must outlast it, not just precede it.
  await act(() => delay(50))
  screen.getByRole('button', { name: /^Даблби, кофейня/ })
  submit('')
  // The user now stands at the meeting's own coordinates, so its distance is exactly zero.
  await screen.findByText('0 м')
})

test('the way back brings what has changed, by the user or in an hour, and takes away what is over', async () => {
  // The real clock is kept before the spy takes its place. Calling Date.now inside the mock would
  // call the mock itself without end.
  const { now } = Date
  const clock = jest.spyOn(Date, 'now')
  await openMap()
  // loads() returns its counts in this order: meetings nearby, then the user's own.
  const lists = ['&radius=50000', '/me/activities']
  const loads = () => lists.map(path => service.requests().filter(request => request.path.includes(path)).length)
  const goAndReturn = async (meanwhile = async () => {}) => {
    act(() => router.push('/pick-point'))
    await act(meanwhile)
    act(() => router.back())
  }
  // Hours count from the real time, not from the former call: after 0.9 and then 1.1 only 0.2
  // hours lie between the two returns, but the nearby list is by then over an hour old.
  const returnAfter = (hours: number) => {
    clock.mockImplementation(() => now() + hours * HOUR_MS)
    act(() => setAppState('background'))
    act(() => setAppState('active'))
  }

  screen.getByTestId(`map-join-${meetingId('sketch')}`)
  // The join goes straight to the service while another screen is open, so the tab's own button
  // has no part in it.
  await goAndReturn(() => api.post(path`/activities/${meetingId('sketch')}/join`))
  await waitFor(() => expect(screen.queryByTestId(`map-join-${meetingId('sketch')}`)).not.toBeOnTheScreen())
  // Of the user's own, those that they have joined elsewhere come sooner.
  returnAfter(0.9)
  await waitFor(() => expect(loads()).toEqual([1, 2]))
  returnAfter(1.1)
  await waitFor(() => expect(loads()).toEqual([2, 3]))

  // With both loads refused, no fresh answer can remove the walk. It has to vanish because the
  // clock has passed its end.
  service.refuse('GET /activities', { status: 400 })
  service.refuse('GET /activities/map', { status: 400 })
  const walk = /^Прогулка по Нескучному саду/
  expect(await screen.findAllByLabelText(walk)).toHaveLength(2)
  returnAfter(12)
  expect(screen.queryAllByLabelText(walk)).toEqual([])
  // Later tests need the real time again.
  clock.mockRestore()
})

test('a joined meeting counts the user and loses its button; a refused one stays as it was', async () => {
  await openMap()
  fireEvent.changeText(field(), 'скетчбуки')
  const join = () => userEvent.press(screen.getByTestId(`map-join-${meetingId('sketch')}`))
  // Refused once only: the first press leaves 2 of 5 and shows a toast, the second goes through
  // and makes it 3.
  service.refuse(`POST /activities/${meetingId('sketch')}/join`, { status: 400, times: 1 })
  await join()
  await waitFor(() => expect(ToastAndroid.show).toHaveBeenCalled())
  screen.getByHintText(/идут 2 из 5/)
  await join()
  await screen.findByHintText(/идут 3 из 5/)
  expect(screen.queryByText('Пойду')).toBeNull()
  screen.getByText('Вы идёте: Кофе и скетчбуки')
})

test('a segment narrows the pins and the sheet, until it is pressed again', async () => {
  await openMap()
  await screen.findAllByLabelText(CLUSTER)
  await userEvent.press(screen.getByTestId('map-seg-now'))
  expect(screen.queryByText('Кофе и скетчбуки')).toBeNull()
  // The segment leaves too few meetings for a cluster, so the walk stands as a pin of its own.
  expect(screen.queryByLabelText(CLUSTER)).toBeNull()
  screen.getByLabelText('Прогулка по Нескучному саду, участники на карте')
  await userEvent.press(screen.getByTestId('map-seg-now'))
  // No waiting here: lifting the segment brings the clusters back from what is already loaded.
  screen.getAllByLabelText(CLUSTER)
})

test('an address keeps its pin while one of its meetings is in the segment', async () => {
  // On Sunday, where a dinner on Monday has given the pin its times.
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${meetingId('shahmaty')}`)
  await openMap()
  // Close enough for the address to have a cluster of its own, which can be told by its latitude.
  await fakeMap.settle({ latitude: activity.lat, longitude: activity.lng, latitudeDelta: 0.01, longitudeDelta: 0.005 })
  const pins = () => screen.queryAllByLabelText(CLUSTER).map(({ props }) => props.coordinate.latitude)
  await waitFor(() => expect(pins()).toContain(activity.lat))
  await userEvent.press(screen.getByTestId('map-seg-weekend'))
  expect(pins()).toContain(activity.lat)
  // The other half of the rule: in a segment with none of its meetings the address loses its pin.
  await userEvent.press(screen.getByTestId('map-seg-today'))
  expect(pins()).not.toContain(activity.lat)
})

test('meetings at one address, which no zoom tells apart, lead the sheet while the map is at them', async () => {
  service.addMeetings(22)
  const search = `GET /activities?lat=55.75&lng=37.6&radius=50000&q=${encodeURIComponent('вареничная')}` as const
  // The service's answer gives both the meetings at the address and the order in which the sheet
  // must list them.
  const { items } = await service.act<Page<Activity>>('masha', search)
  const { lat, lng } = items[0]!
  await openMap()
  submit('кофейня')
  await screen.findByRole('button', { name: /^Даблби/ })
  await fakeMap.settle({ latitude: lat, longitude: lng, latitudeDelta: 0.003, longitudeDelta: 0.002 })
  const moves = fakeMap.moves.length
  await userEvent.press(screen.getAllByLabelText(CLUSTER).find(({ props }) => props.coordinate.latitude === lat)!)
  // Reads as many join buttons from the top as the address has meetings, so a stranger among them
  // or another order fails the comparison.
  const firstRows = () =>
    screen
      .getAllByTestId(/^map-join-/)
      .slice(0, items.length)
      .map(({ props }) => props.testID)
  const atAddress = items.map(({ id }) => `map-join-${id}`)
  expect(firstRows()).toEqual(atAddress)
  // Zooming in couldn't separate pins at one point, so the press must not move the map.
  expect(fakeMap.moves).toHaveLength(moves)

  // Once the view is much wider than the address, its meetings give up their place at the top.
  await fakeMap.settle({ latitude: lat, longitude: lng, latitudeDelta: 0.1, longitudeDelta: 0.1 })
  expect(firstRows()).not.toEqual(atAddress)
})

test('those who share their position lead to their meeting’s live map', async () => {
  await openMap()
  const [person] = await screen.findAllByLabelText(/на карте, встреча «Прогулка по Нескучному саду»/)
  await userEvent.press(person!)
  expect(screen).toHavePathname(`/activity/${meetingId('sad')}/live-map`)
})

test('a submitted search shows its places and is remembered; the back key closes it', async () => {
  await openMap()
  const moves = fakeMap.moves.length
  // The blanks around the word test the trimming: it is remembered without them.
  submit(' кофейня ')
  await screen.findByLabelText('Место: Даблби')
  screen.getByRole('button', { name: /^Даблби, кофейня/ })
  // One search makes one move of the map, not a move for meetings and another for places.
  expect(fakeMap.moves).toHaveLength(moves + 1)
  await waitFor(async () => expect(await cacheGet('map:recent-searches')).toEqual(['кофейня']))

  // The back key has to take the place pins with it. The remembered search is then offered when
  // the empty field gets the focus, and pressing it searches without typing.
  await act(async () => void pressBackKey())
  expect(screen.queryByLabelText('Место: Даблби')).toBeNull()
  fireEvent(field(), 'focus')
  await press('кофейня')
  await screen.findByLabelText('Место: Даблби')
})

test.each([
  ['the user', HOME],
  ['the city’s centre, of whom no position is known', null],
])('places are found around %s, in the part of the map that is clear', async (_name, position) => {
  jest.mocked(getCoordsOrNull).mockResolvedValue(position)
  // Without a position the search is expected around the default coordinates, so the projection
  // uses the same fallback.
  const pointOnScreen = (mapWidth: number) => pointOnMap(position ?? DEFAULT_COORDS, mapWidth)
  await openMap()
  submit('кофейня')
  await screen.findByRole('button', { name: /^Даблби/ })
  // Half of 390 is 195, so the point is centred across; at 129.5 of 800 it sits well above the
  // middle, clear of the sheet.
  expect(pointOnScreen(390)).toEqual([expect.closeTo(195), expect.closeTo(129.5)])
  await act(async () => setWidth(1280))
  // The map is narrower than the window by the side navigation. Beside the list the point moves
  // sideways, and down to 436, a little below the middle at 400.
  await waitFor(() => expect(pointOnScreen(1280 - SIDE_NAV_W)).toEqual([expect.closeTo(303), expect.closeTo(436)]))
})

test.each([
  ['moved', { latitude: FAR_AWAY.lat, longitude: FAR_AWAY.lng }],
  ['zoomed in', { latitudeDelta: 0.01, longitudeDelta: 0.01 }],
  ['zoomed out', { latitudeDelta: 0.3, longitudeDelta: 0.3 }],
])('a map that the user has %s stays so when the phone is turned', async (_name, region) => {
  await openMap()
  await fakeMap.settle(region)
  const moves = fakeMap.moves.length
  // The fake clock starts only after the map is open. Running it a second ahead gives a delayed
  // move the time to show itself.
  jest.useFakeTimers()
  act(() => setWidth(800))
  await act(() => jest.advanceTimersByTimeAsync(1000))
  jest.useRealTimers()
  expect(fakeMap.moves).toHaveLength(moves)
})

/**
 * The request is made while the map is covered, as a real screen would make it before closing.
 */
const showFarAway = async () => {
  act(() => router.push('/pick-point'))
  requestMapFocus(FAR_AWAY)
  act(() => router.back())
}

test('on a tablet the user and a point from another screen stand beside the list, not under it', async () => {
  setWidth(1024)
  const x = (point: Coordinates) => pointOnMap(point, 1024 - SIDE_NAV_W)[0]
  await openMap()
  expect(x(HOME)).toBeCloseTo(175)
  // Moves the user out of view first; otherwise the button would have nothing to prove.
  await fakeMap.panTo(FAR_AWAY)
  await press('Показать моё положение')
  await waitFor(() => expect(x(HOME)).toBeCloseTo(175))

  await showFarAway()
  await waitFor(() => expect(x(FAR_AWAY)).toBeCloseTo(175))
})

// The last column is how the point comes into view. The first view needs no action, as opening the
// map shows it.
test.each([
  ['the first view', HOME, async () => {}],
  ['the user', HOME, () => press('Показать моё положение')],
  ['a point from another screen', FAR_AWAY, showFarAway],
])('when a tablet is turned, %s comes beside the list, with the meetings around', async (_name, point, ask) => {
  setWidth(768)
  await openMap()
  await ask()
  // At 768 there is no side navigation to subtract, and the point is centred: 768 / 2 = 384.
  await waitFor(() => expect(pointOnMap(point, 768)[0]).toBeCloseTo(384))
  await act(async () => setWidth(1024))
  // At the same zoom a map of another shape shows other spans.
  await fakeMap.settle({ latitudeDelta: 0.1, longitudeDelta: 0.2 })
  await waitFor(() => expect(pointOnMap(point, 1024 - SIDE_NAV_W)[0]).toBeCloseTo(175))

  const { latitude, latitudeDelta } = lastMove().region
  // The northern limit of the last pin search must reach the top edge of the view: for a centre at
  // 55.76 and a span of 0.1, that is 55.81. The 1e-6 allows for rounding.
  const searchedTo = () => Number(/maxLat=([\d.]+)/.exec(markerLoads().at(-1)!.path)![1])
  await waitFor(() => expect(searchedTo()).toBeGreaterThan(latitude + latitudeDelta / 2 - 1e-6))
})

test('while places are looked for, meetings that match stand over a spinner, which replaces the former places', async () => {
  await openMap()
  submit('парк')
  const park = /^Парк Горького/
  await screen.findByRole('button', { name: park })
  // Keeps the second search unanswered, so that the state between the two results can be examined.
  const release = service.hold('GET /places/search')
  submit('кофе')
  const join = screen.getByTestId(`map-join-${meetingId('sketch')}`)
  screen.getByLabelText('Загрузка')
  expect(screen.queryByRole('button', { name: park })).toBeNull()
  release()
  await screen.findByRole('button', { name: /^Даблби/ })
  expect(screen.queryByLabelText('Загрузка')).toBeNull()
  // The very row found before the answer is still mounted: the places joined the meetings without
  // rebuilding them.
  expect(join).toBeOnTheScreen()
})

test('where only meetings are found, nothing is offered that would sort places', async () => {
  jest.mocked(getCoordsOrNull).mockResolvedValue(null)
  await openMap()
  submit('скетчбуки')
  // The filter is there while places may still come, and goes once the search has found none. Its
  // other label, for an unknown position, must not remain either.
  screen.getByRole('button', { name: 'Открыто' })
  await waitFor(() => expect(screen.queryByText('Места')).not.toBeOnTheScreen())
  expect(screen.queryByRole('button', { name: /^Открыто|^Мы не знаем, где вы/ })).toBeNull()
})

test('an emptied field waits for no places', async () => {
  await openMap()
  const release = service.hold('GET /places/search')
  submit('кофейня')
  screen.getByText('Места')
  await press(/^Очистить/)
  // The answer comes only after the field was emptied. The short delay lets it arrive, so its
  // absence from the sheet is not mere earliness.
  release()
  await act(() => delay(50))
  expect(screen.queryByText('Места')).toBeNull()
  expect(screen.queryByLabelText('Загрузка')).toBeNull()
})

test('places that are found at a later try stay out of a field that was emptied meanwhile', async () => {
  service.refuse('GET /places/search', { status: 503 })
  await openMap()
  // With advanceTimers the fake clock also runs along with real time, so the waits below still
  // end.
  jest.useFakeTimers({ advanceTimers: true })
  submit('кофейня')
  await screen.findByText(/^Поиск мест сейчас недоступен/)
  await press(/^Очистить/)
  // The service recovers before the clock jumps ahead, so a later try in those ten seconds would
  // succeed and could bring its places.
  service.calm()
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  jest.useRealTimers()
  await act(() => delay(50))
  expect(screen.queryByText('Места')).toBeNull()
})

test('while places can’t be searched the sheet says so and offers no address; the search key tries again', async () => {
  service.refuse('GET /places/search', { status: 400 })
  await openMap()
  submit('Тверская 7')
  await screen.findByText('Поиск мест сейчас недоступен — встречи ищем')
  screen.getByText('Встреч по запросу тоже не нашлось.')
  expect(screen.queryByText(/Найти адрес/)).toBeNull()

  service.calm()
  // The same text as before: submitting it again has to search again, not count as unchanged.
  submit('Тверская 7')
  await screen.findByText('Места')
})

test('typed text that finds nothing says so, also when the field is left', async () => {
  await openMap()
  fireEvent(field(), 'focus')
  fireEvent.changeText(field(), 'каток')
  // Nothing was submitted, so this is said of the meetings alone and at once.
  screen.getByText('Встреч с таким названием рядом нет.')
  fireEvent(field(), 'blur')
  screen.getByText('Встреч с таким названием рядом нет.')
})

test.each([
  ['it is submitted', async () => submit('')],
  ['the back key is pressed', () => act(async () => void pressBackKey())],
])('an emptied field keeps the places on the sheet, until %s', async (_name, dropPlaces) => {
  await openMap()
  submit('кофейня')
  await screen.findByRole('button', { name: /^Даблби/ })
  await press(/^Очистить/)
  // Emptying the field is not yet leaving the search: the places stay until the user says so in
  // one of the two ways.
  screen.getByText('Места')
  await dropPlaces()
  await screen.findByText('Ближайшая по времени')
})

test('without a position one search after another starts from the same point', async () => {
  jest.mocked(getCoordsOrNull).mockResolvedValue(null)
  await openMap()
  submit('кофейня')
  await screen.findByRole('button', { name: /^Даблби/ })
  submit('парк')
  await screen.findByRole('button', { name: /^Парк Горького/ })
  const searches = service.requests().filter(({ path }) => path.startsWith('/places/search'))
  // The first search has moved the map to its places. Equal latitudes show that the second didn't
  // start from there.
  const [first, second] = searches.map(({ path }) => Number(/lat=([\d.]+)/.exec(path)![1]))
  expect(second).toBe(first)
})

test('an address that is no place starts a meeting there, as typed coordinates do', async () => {
  await openMap()
  submit('Сретенка 127')
  const address = 'Найти адрес «Сретенка 127» на карте'
  // The sheet has just moved there: this press was meant for something else.
  fireEvent.press(await button(address))
  await act(() => delay(DOUBLE_TAP_MS))
  expect(screen).toHavePathname('/map')
  await press(address)
  await waitFor(() => expect(screen).toHavePathname('/pick-point'))
  act(() => router.back())
  // Decimal commas are read as points, and the space parts the two numbers: 55,7558 37,6173 gives
  // lat 55.7558 and lng 37.6173. The picker opens at once, with no address row between.
  submit('55,7558 37,6173')
  expect(screen).toHavePathnameWithParams('/pick-point?next=create&lat=55.7558&lng=37.6173')
})

test('meetings that could not be loaded are not called absent, and come at the next try', async () => {
  service.refuse('GET /activities', { status: 503, times: 1 })
  await openMap('Встречи не загрузились')
  fireEvent.changeText(field(), 'прогулка')
  // Text that matches nothing in a list that never came proves nothing, so the failure is still
  // shown instead of "not found".
  screen.getByText('Встречи не загрузились')
  fireEvent.changeText(field(), '')
  await press('Повторить')
  await screen.findByText('Ближайшая по времени')
})

test('without a position and without meetings the sheet asks where to look, until the settings allow it', async () => {
  jest.mocked(getCoordsOrNull).mockResolvedValue(null)
  // Puts the map where no meetings are. Both coordinates are zero, which is a real point and not a
  // missing one.
  requestMapFocus({ lat: 0, lng: 0, name: 'Остров Ноль' })
  await openMap('Где искать?')

  jest.mocked(getCoordsOrNull).mockResolvedValue(HOME)
  // Stands for a visit to the settings: the return to the app is what makes it ask for the
  // position again.
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  await screen.findByText('Рядом никто не собирается')
})

test('the compass shows while the map is turned', async () => {
  await openMap()
  const compass = 'Повернуть карту севером вверх'
  // A turn of 0.4 degrees is too slight to count as turned; 30 is enough.
  await fakeMap.settle({}, 0.4)
  expect(screen.queryByLabelText(compass)).toBeNull()
  await fakeMap.settle({}, 30)
  await press(compass)
  expect(screen.queryByLabelText(compass)).toBeNull()
})
