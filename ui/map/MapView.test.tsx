/*
 * Runs `MapView` with its layers and surface against `fakeMap`, which records moves and redraws
 * and lets a test decide when the map loads and where it comes to rest. The tests cover what
 * `MapView` holds back or leaves out as well as what it passes on.
 */
import { render, screen, userEvent } from '@testing-library/react-native'
import { createRef } from 'react'
import { Text } from 'react-native'

import { regionAt } from '@/lib/geo/geometry'
import { fakeMap } from '@/test/map'

import { Circle, Marker } from './layers'
import type { MapCamera } from './mapTypes'
import { MapView } from './MapView'

/**
 * The getter reads the object at each access, so a test can change the value after the modules
 * have loaded. Jest moves the mock above the imports and accepts the outer variable because its
 * name begins with `mock`.
 */
const mockConfig = { LACKS_ANDROID_MAPS_KEY: false }
jest.mock('@/lib/client/config', () => ({
  get LACKS_ANDROID_MAPS_KEY() {
    return mockConfig.LACKS_ANDROID_MAPS_KEY
  },
}))
// Also undoes `jest.replaceProperty`, so the missing key doesn't reach another test.
afterEach(() => jest.restoreAllMocks())

const PARK = { lat: 55.73, lng: 37.6 }
const POND = { lat: 55.76, lng: 37.59 }

test('of the moves asked for before it is ready, makes the last', async () => {
  fakeMap.loadSlowly()
  const camera = createRef<MapCamera>()
  render(<MapView ref={camera} />)
  camera.current!.moveTo(regionAt(PARK, 0.01), 300)
  camera.current!.moveTo(regionAt(POND, 0.01), 350)
  // Nothing may reach the map yet. `MapView` has room for one waiting move, so the second call has
  // replaced the first.
  expect(fakeMap.moves).toEqual([])
  await fakeMap.load()
  expect(fakeMap.moves).toEqual([{ region: regionAt(POND, 0.01), durationMs: 350 }])
})

test('reports where the user left it, but not the ocean where it began', async () => {
  const onSettled = jest.fn()
  const onHeading = jest.fn()
  render(<MapView onSettled={onSettled} onHeading={onHeading} />)
  await fakeMap.settle(regionAt(PARK, 0.01), 30)
  // Without an `initialRegion` the map starts unaimed. Comparing the whole list of calls shows
  // that no rest was reported before this one.
  expect(onSettled.mock.calls).toEqual([[regionAt(PARK, 0.01)]])
  expect(onHeading.mock.calls).toEqual([[30]])
})

test('leaves out what lies off the globe', async () => {
  const camera = createRef<MapCamera>()
  const onPress = jest.fn()
  // NaN fails as a latitude here, and the 91 below lies beyond the pole at 90.
  const nowhere = { lat: NaN, lng: 37.6 }
  render(
    <MapView ref={camera} initialRegion={regionAt({ lat: 91, lng: 0 }, 0.01)}>
      {[PARK, nowhere].map(point => (
        <Marker key={point.lat} at={point} label="Парк" onPress={onPress}>
          {null}
        </Marker>
      ))}
      <Circle center={nowhere} radiusM={50} color="black" fill="grey" />
    </MapView>,
  )
  camera.current!.moveTo(regionAt(nowhere, 0.01))
  // `getByLabelText` throws when it finds two, so this also shows that the marker at `nowhere` was
  // left out.
  await userEvent.press(screen.getByLabelText('Парк'))
  expect(onPress).toHaveBeenCalledTimes(1)
  expect(screen.queryByTestId('map-circle')).toBeNull()
  expect([fakeMap.props.initialRegion, fakeMap.moves]).toEqual([undefined, []])
})

test('a marker’s image follows its picture, until it is frozen with the last one', () => {
  const pin = (redraws: boolean, going: string) => (
    <MapView>
      <Marker at={PARK} label="Парк" redraws={redraws}>
        <Text>{going}</Text>
      </Marker>
    </MapView>
  )
  const { rerender } = render(pin(true, '3/6'))
  const drawn = fakeMap.redraws
  const redrawsOf = (redraws: boolean, going: string) => {
    rerender(pin(redraws, going))
    return fakeMap.redraws - drawn
  }
  // The counts add up from the first render: a new picture makes 1, freezing makes 2, and a change
  // while frozen leaves it at 2.
  expect([redrawsOf(true, '4/6'), redrawsOf(false, '4/6'), redrawsOf(false, '5/6')]).toEqual([1, 2, 2])
})

test('a build for Android without a key says so in place of the map', () => {
  // The notice also needs `Platform.OS` to be `android`, so this holds only where the tests run as
  // Android.
  jest.replaceProperty(mockConfig, 'LACKS_ANDROID_MAPS_KEY', true)
  render(<MapView />)
  expect(screen.getByText('В этой сборке карта не подключена')).toBeOnTheScreen()
  expect(screen.queryByTestId('map')).toBeNull()
})
