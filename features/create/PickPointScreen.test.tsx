/*
 * These tests open the picker in a small app on top of a map screen, move a fake map and press the
 * real buttons. Position lookups are mocked and the address lookup goes to a test service, so each
 * test decides when an answer comes and what it holds. Results are read from what is shown, from
 * the path, and from the pending picks that a frame around the routes reports.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { router, Stack, useLocalSearchParams } from 'expo-router'
import { ToastAndroid } from 'react-native'

import { regionAt } from '@/lib/geo/geometry'
import { getCoordsOrNull } from '@/lib/geo/location'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import type { Coordinates } from '@/lib/records'
import { type PendingPicks, usePending } from '@/shell/PendingPicks'
import { heldCalls } from '@/test/heldCalls'
import { fakeMap } from '@/test/map'
import { Blank, openApp } from '@/test/openApp'
import { useTestService } from '@/test/service'

import { PickPointScreen } from './PickPointScreen'

// Only the position lookup is replaced; the rest of the module stays real.
jest.mock('@/lib/geo/location', () => ({ ...jest.requireActual('@/lib/geo/location'), getCoordsOrNull: jest.fn() }))

const service = useTestService()

const MOSCOW = { lat: 55.7558, lng: 37.6173 }
const START = 'lat=55.75&lng=37.61'
const ADDRESS_HINT = 'примерно · двигайте карту, точка в центре'

const picked = jest.fn<void, [Pick<PendingPicks, 'place' | 'point'>]>()

/**
 * Wraps the routes, so it stays mounted and still reports the picks after the picker has closed.
 */
function Frame() {
  const { place, point } = usePending()
  picked({ place, point })
  return <Stack />
}

/**
 * The map screen is pushed first to have something to go back to: one step back ends at "/map",
 * two would end at "/".
 */
async function openPicker(query: string) {
  const Picker = () => <PickPointScreen {...useLocalSearchParams()} />
  openApp('/', { index: Blank, map: Blank, create: Blank, 'pick-point': Picker }, Frame)
  act(() => router.push('/map'))
  act(() => router.push(`/pick-point?${query}`))
  await screen.findByTestId('map')
}

const button = (name: string) => screen.getByRole('button', { name })
const lookups = () => service.requests().filter(({ path }) => path.startsWith('/places/reverse'))

beforeEach(async () => {
  jest.mocked(getCoordsOrNull).mockResolvedValue(null)
  await service.signInAs('masha')
  await setLocationChoice('device')
})

test('names the given point by its address, keeps it through a drift, and goes on to a new meeting', async () => {
  await openPicker(`next=create&${START}`)
  expect(fakeMap.props.initialRegion).toEqual(regionAt({ lat: 55.75, lng: 37.61 }, 0.005))
  await screen.findByText(ADDRESS_HINT)
  // Less than a millionth of a degree away: the hand-over below must still hold exactly 55.75 and
  // 37.61.
  await fakeMap.panTo({ lat: 55.7500009, lng: 37.6099991 })
  await userEvent.press(button('Организовать встречу здесь'))
  expect(screen).toHavePathname('/create')
  expect(picked).toHaveBeenLastCalledWith({
    place: { name: expect.stringMatching(/[а-я]/), lat: 55.75, lng: 37.61 },
    point: null,
  })
  // The new meeting took the picker's place in the history, so back skips the picker.
  act(() => router.back())
  expect(screen).toHavePathname('/map')
})

test('hands an own place its point by coordinates while there is no address, and goes back once', async () => {
  service.refuse('GET /places/reverse', { status: 404 })
  await openPicker(`next=my-place&${START}`)
  expect(screen.getByRole('heading', { name: 'Ваше место' })).toBeOnTheScreen()
  const confirm = button('Выбрать эту точку')
  // Both presses share one act, so nothing renders between them and the second meets the same
  // handler as the first.
  act(() => {
    fireEvent.press(confirm)
    fireEvent.press(confirm)
  })
  expect(screen).toHavePathname('/map')
  expect(picked).toHaveBeenLastCalledWith({
    place: null,
    point: { name: '55.75000, 37.61000', lat: 55.75, lng: 37.61 },
  })
})

test('never names a point by the late address of the one before', async () => {
  // Holds the first lookup only; the one for the next point is answered at once.
  const release = service.hold('GET /places/reverse', { times: 1 })
  await openPicker(START)
  // The first lookup has to be under way before the map moves, or no late answer would exist.
  await waitFor(() => expect(lookups()).toHaveLength(1))
  await fakeMap.panTo({ lat: 10, lng: 20 })
  release()
  expect(screen.getByText('Ищем адрес…')).toBeOnTheScreen()
  await waitFor(() => expect(lookups()).toHaveLength(2))
  expect(screen.getByText('10.00000, 20.00000')).toBeOnTheScreen()
  // There is no address in the desert.
  await screen.findByText('Двигайте карту, точка в центре')
})

// Nothing, half a point, empty values, a non-number and a latitude beyond 90. Number('') is 0, so
// empty values could pass for the point 0, 0.
test.each(['', 'lat=55.75', 'lat=&lng=', 'lat=x&lng=37.61', 'lat=555&lng=37.61'])(
  'with "%s" starts in the city of the profile',
  async query => {
    await openPicker(query)
    await waitFor(() => expect(fakeMap.moves).toEqual([{ region: regionAt(MOSCOW, 0.01), durationMs: 300 }]))
    await screen.findByText(ADDRESS_HINT)
  },
)

test('a position that comes late leaves the map on the point that the user has chosen', async () => {
  const positions = heldCalls<Coordinates>()
  jest.mocked(getCoordsOrNull).mockImplementation(positions.call)
  await openPicker('')
  await waitFor(() => expect(positions.call).toHaveBeenCalled())
  await fakeMap.panTo({ lat: 10, lng: 20 })
  await positions.answer(0, MOSCOW)
  expect(screen.getByText('10.00000, 20.00000')).toBeOnTheScreen()
  // The late position caused no camera move. The pan itself is not counted here.
  expect(fakeMap.moves).toEqual([])
})

test('goes to the user, or says why it cannot', async () => {
  await openPicker(START)
  await userEvent.press(button('Показать моё положение'))
  expect(ToastAndroid.show).toHaveBeenLastCalledWith(expect.stringContaining('Разрешите приложению'), 0)

  jest.mocked(getCoordsOrNull).mockResolvedValue({ lat: 10, lng: 20 })
  await userEvent.press(button('Показать моё положение'))
  await screen.findByText('10.00000, 20.00000')
  expect(fakeMap.props.showsUserLocation).toBe(true)

  // The mock would still give a position, so the refusal below comes from the choice alone.
  await act(() => setLocationChoice('manual'))
  await userEvent.press(button('Показать моё положение'))
  expect(ToastAndroid.show).toHaveBeenLastCalledWith(expect.stringContaining('Геолокация выключена'), 0)
  expect(fakeMap.props.showsUserLocation).toBe(false)
  // One move for three presses: neither refusal moved the map.
  expect(fakeMap.moves).toEqual([{ region: regionAt({ lat: 10, lng: 20 }, 0.005), durationMs: 300 }])
})
