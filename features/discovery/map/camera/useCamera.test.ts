/*
 * Drives the camera hook with a fake map that records each `moveTo` and reports nothing by itself,
 * so the tests play its reports by hand. Distances are laid out due north of one aimed point.
 */
import { act, renderHook } from '@testing-library/react-native'

import { type MapRegion, regionAt } from '@/lib/geo/geometry'

import { hasLeft } from './regions'
import { useCamera } from './useCamera'

/**
 * With nothing covered at the side, an aim keeps its longitude.
 */
const CLEAR = { width: 400, height: 800, middleY: 400, coveredW: 0 }
/**
 * Turns meters into degrees of latitude: 300 m is about 0.0027.
 */
const north = (meters: number, span = 0.01) => regionAt({ lat: 55 + meters / 111_195, lng: 37 }, span)

function aimedCamera() {
  const moveTo = jest.fn<void, [MapRegion]>()
  const mapRef = { current: { moveTo, faceNorth: () => {} } }
  const { result } = renderHook(() => useCamera(mapRef, CLEAR, jest.fn()))
  act(() => result.current.aim({ lat: 55, lng: 37 }, at => regionAt(at, 0.01)))
  // The aim has itself moved the map once; from here only the later moves count.
  moveTo.mockClear()
  return { result, moveTo, report: (region: MapRegion) => act(() => result.current.onRegionSettled(region)) }
}

// 301 m is just beyond the tolerance of 300, and five misses use up the tries, so the sixth report
// is taken as it is. In the second row 300 m counts as a hit, and the 900 after it as the user's
// own move.
test.each([
  ['five times at most', [301, 900, 900, 900, 900, 900, 900], 5],
  ['never after it has hit', [900, 300, 900], 1],
])('a map that misses its first aim is sent there again, %s', (_name, missesM, corrections) => {
  const { result, moveTo, report } = aimedCamera()
  for (const meters of missesM) report(north(meters))
  expect(moveTo.mock.calls).toEqual(Array(corrections).fill([north(0)]))
  expect(result.current.region).toEqual(north(900))
})

test('a trembling camera keeps its region', () => {
  const { result, report } = aimedCamera()
  const { region } = result.current
  report(north(0.4))
  expect(result.current.region).toBe(region)
})

test('a cluster is opened to a quarter of the span, down to the closest', () => {
  const { result, moveTo } = aimedCamera()
  // Each press has its own `act`, so the second starts from the region that the first has set:
  // 0.01 / 4 = 0.0025, then 0.000625, which is raised to 0.002.
  for (let press = 0; press < 2; press += 1) act(() => result.current.zoomInto({ lat: 55, lng: 37 }))
  expect(moveTo.mock.calls.map(([region]) => region.latitudeDelta)).toEqual([0.0025, 0.002])
})

// Half of 0.01° is about 556 m. Half of 0.005° would be 278 m, so there the floor of 300 m
// decides.
test.each([
  [556, 0.01, false],
  [557, 0.01, true],
  [300, 0.005, false],
  [301, 0.005, true],
])('%i m away with a span of %d°, searching again is offered: %s', (meters, span, isOffered) => {
  expect(hasLeft(north(0), north(meters, span))).toBe(isOffered)
})
