/*
 * Checks the pure arithmetic of points against figures worked out by hand. Nothing is mocked and
 * no state is shared, so the cases can run in any order.
 */
import { cameraLatForFraction, distanceMeters, parseCoords, regionAround, routeMinutes } from './geometry'
import { DEFAULT_COORDS } from './location'

// At the date line the longitudes differ by 359.98°, yet the squared sine makes that 0.02°, or
// 2224 m. The last pair are antipodes: half the globe's circumference, where rounding may push the
// arcsine's argument past 1.
test.each([
  ['the same point', DEFAULT_COORDS, DEFAULT_COORDS, 0],
  ['0.01° to the north', DEFAULT_COORDS, { ...DEFAULT_COORDS, lat: 55.7658 }, 1112],
  ['across the date line', { lat: 0, lng: 179.99 }, { lat: 0, lng: -179.99 }, 2224],
  ['the other side of the globe', { lat: 2.5, lng: 0 }, { lat: -2.5, lng: 180 }, 20_015_087],
])('distance to %s', (_name, from, to, meters) => {
  expect(distanceMeters(from, to)).toBe(meters)
})

const MOSCOW = { lat: 55.7558, lng: 37.6173 }

// With "55.7558, 37.6173" the split at blanks leaves "55.7558." and fails, so the split at commas
// decides. "1e1" is refused although `Number` would read 10.
test.each([
  ['55,7558 37,6173', MOSCOW],
  ['55.7558, 37.6173', MOSCOW],
  [' 55.7558,37.6173 ', MOSCOW],
  ['-33.9 +151.2', { lat: -33.9, lng: 151.2 }],
  ['0 0', { lat: 0, lng: 0 }],
  ['90 -180', { lat: 90, lng: -180 }],
  ['91 10', null],
  ['10 180.1', null],
  ['1000 10', null],
  ['55.7558', null],
  ['1 2 3', null],
  ['1e1 10', null],
  ['Тверская 7', null],
  ['', null],
])('reads %j as coordinates', (text, point) => {
  expect(parseCoords(text)).toEqual(point)
})

describe('the map region', () => {
  test('follows the shape of the view', () => {
    const region = regionAround({ lat: 0, lng: 10 }, 1113.2, { width: 100, height: 200 })
    expect(region.latitude).toBe(0)
    expect(region.longitude).toBe(10)
    expect(region.longitudeDelta).toBeCloseTo(0.01)
    expect(region.latitudeDelta).toBeCloseTo(0.02)
  })

  test('is as wide in metres far from the equator', () => {
    const { longitudeDelta } = regionAround({ lat: 60, lng: 10 }, 1113.2, { width: 100, height: 100 })
    expect(longitudeDelta).toBeCloseTo(0.02)
  })

  // The point stands 0.19 of the height above the middle: 0.19 × 0.006 = 0.00114.
  test('lies lower when the point shall stand higher', () => {
    expect(cameraLatForFraction(55, 0.006, 0.31)).toBeCloseTo(55 - 0.00114, 8)
    const { latitude } = regionAround({ lat: 0, lng: 0 }, 1113.2, { width: 100, height: 200 }, 0.31)
    expect(latitude).toBeCloseTo(-0.0038)
  })
})

// Walking 1000 m: 1.3 km at 4.8 km/h is 16.25 minutes, rounded to 16.
test.each([
  [0, 'transit', 1],
  [1000, 'walking', 16],
  [5000, 'driving', 16],
  [5000, 'bicycling', 28],
] as const)('%i m by %s take %i min', (meters, mode, minutes) => {
  expect(routeMinutes(meters, mode)).toBe(minutes)
})
