/*
 * Tests the choice between the device and the area of the profile, and the points and texts that
 * follow from it. Here the module is loaded once and shared by all tests, so its state, the cache
 * and the feed's stale mark are reset before each. Device permissions and server replies are
 * faked, while the cache and the city directory are used through their own functions. Several
 * tests change the choice while a read is still under way, to check that the late answer doesn't
 * overwrite it.
 */
import { act, renderHook } from '@testing-library/react-native'
import * as Device from 'expo-location'

import { fakeRequests } from '@/test/fakeRequests'

import { consumeFeedStale } from '../activities/feed/stale'
import { cacheGet, cacheSet, wipeLocalData } from '../storage/cache'
import { DEFAULT_COORDS } from './location'
import {
  cityCenter,
  enableDeviceLocation,
  feedGeoNotice,
  forgetLocationChoice,
  getLocationChoice,
  homeOrDeviceCoords,
  isLocationChoiceLoaded,
  loadLocationChoice,
  setLocationChoice,
  showsUserDot,
  useLocationChoice,
  userCoordsOrNull,
} from './locationChoice'

jest.mock('expo-location', () => ({
  getForegroundPermissionsAsync: jest.fn(),
  requestForegroundPermissionsAsync: jest.fn(),
}))

const device = jest.mocked(Device)
const permission = (granted: boolean, canAskAgain = true) =>
  ({ granted, canAskAgain }) as Device.LocationPermissionResponse

let requests: ReturnType<typeof fakeRequests>

beforeEach(async () => {
  jest.clearAllMocks()
  // Refused by default, so that no test gets a position from the device unless it sets one up.
  device.getForegroundPermissionsAsync.mockResolvedValue(permission(false, false))
  requests = fakeRequests()
  await wipeLocalData()
  forgetLocationChoice()
  // Reading the mark also clears it; otherwise a change made by one test would count as a stale
  // feed in the next.
  consumeFeedStale()
})

describe('the choice', () => {
  // A value that isn't one of the two choices loads as null, and so does an empty cache. Both
  // still count as loaded.
  test.each([
    ['manual', 'manual'],
    ['device', 'device'],
    ['something older', null],
    [null, null],
  ])('stored as %j loads as %j', async (stored, loaded) => {
    await cacheSet('location-choice', stored)
    expect(await loadLocationChoice()).toBe(loaded)
    expect(isLocationChoiceLoaded()).toBe(true)
  })

  test('made during the first load has the last word', async () => {
    await cacheSet('location-choice', 'device')
    const loading = loadLocationChoice()
    // Not awaited on purpose: the choice changes before the function's first await, while the
    // cache is still being read. The read then sees that the generation has moved on and returns
    // "manual" instead of the stored "device".
    void setLocationChoice('manual')
    expect(await loading).toBe('manual')
    expect(getLocationChoice()).toBe('manual')
  })

  test('forgotten during the first load stays forgotten', async () => {
    await cacheSet('location-choice', 'manual')
    const loading = loadLocationChoice()
    forgetLocationChoice()
    await loading
    expect(getLocationChoice()).toBeNull()
    // Since it doesn't count as loaded, the next load reads the cache again, as the next user of
    // the device needs.
    expect(isLocationChoiceLoaded()).toBe(false)
  })

  test('reloads the feed only when it differs', async () => {
    await setLocationChoice('manual')
    expect(consumeFeedStale()).toBe(true)
    await setLocationChoice('manual')
    expect(consumeFeedStale()).toBe(false)
    expect(await cacheGet('location-choice')).toBe('manual')
  })

  test('reaches the screens that show it', async () => {
    await cacheSet('location-choice', 'manual')
    const { result } = renderHook(useLocationChoice)
    await act(loadLocationChoice)
    expect(result.current).toBe('manual')
    await act(() => setLocationChoice('device'))
    expect(result.current).toBe('device')
  })

  test('shows no dot before it is known', () => {
    // Null stands for two situations: before the load it shows no dot, after it the choice is open
    // and works like "device".
    expect([showsUserDot(null, false), showsUserDot(null, true), showsUserDot('manual', true)]).toEqual([
      false,
      true,
      false,
    ])
  })
})

test('the area of the profile leaves the device alone', async () => {
  await setLocationChoice('manual')
  expect(await userCoordsOrNull()).toBeNull()
  expect(await homeOrDeviceCoords('Россия', 'Казань')).toEqual({
    lat: expect.closeTo(55.8, 1),
    lng: expect.closeTo(49.1, 1),
  })
  // Not even the permission is read, let alone asked for.
  expect(device.getForegroundPermissionsAsync).not.toHaveBeenCalled()
})

test.each<[string, Device.LocationPermissionResponse | Error, string]>([
  ['granted', permission(true), 'device'],
  ['denied', permission(false), 'manual'],
  ['denied', new Error('no dialog'), 'manual'],
  // Holds for the process, and so goes last.
  ['blocked', permission(false, false), 'manual'],
])('switching to the device is %s', async (outcome, reply, choice) => {
  // Starts from "manual", so that a refusal can be seen to leave the choice as it was.
  await setLocationChoice('manual')
  device.getForegroundPermissionsAsync.mockResolvedValue(permission(false))
  // An error in the dialog makes the permission "unknown", which is reported as "denied".
  device.requestForegroundPermissionsAsync.mockImplementation(async () => {
    if (reply instanceof Error) throw reply
    return reply
  })
  expect(await enableDeviceLocation()).toBe(outcome)
  expect(getLocationChoice()).toBe(choice)
})

describe('the centre of a city', () => {
  const FOUND = { status: 200, text: '{"lat":1,"lng":2,"address":"Мышкин, Россия","shortAddress":"Мышкин"}' }

  // Covers another letter case, a Latin alias without a country, and an unlisted city with blanks
  // around it.
  test.each([
    ['Россия', 'москва'],
    ['', 'Moscow'],
    [null, ' Рязань '],
  ])('%j, %j is in the directory', async (country, city) => {
    expect(await cityCenter(country, city)).toMatchObject({ source: 'directory' })
    expect(requests.sent).toHaveLength(0)
  })

  test('that is not listed is asked for once', async () => {
    // The 404 isn't remembered, so the second call asks again and stores what it finds. The third
    // has the same key once its blanks are trimmed and is answered from the cache: three calls,
    // two requests.
    requests.next({ status: 404 }, FOUND)
    expect(await cityCenter('Россия', 'Мышкин')).toBeNull()
    const center = { lat: 1, lng: 2, source: 'geocoder' }
    expect(await cityCenter('Россия', 'Мышкин')).toEqual(center)
    expect(await cityCenter(' Россия ', ' Мышкин ')).toEqual(center)
    expect(requests.sent).toHaveLength(2)
    expect(decodeURIComponent(requests.sent[1]!.url)).toMatch(/\?q=Мышкин, Россия$/)
  })

  test('that is found after a sign-out is not stored', async () => {
    requests.next(FOUND)
    const finding = cityCenter('Россия', 'Углич')
    // Moves the generation on while the geocoder is being asked. The caller still gets the point,
    // but it isn't written into the cache that the sign-out has emptied.
    forgetLocationChoice()
    await finding
    expect(await cacheGet('cityCoords:v3:Россия|Углич')).toBeNull()
  })

  // Plain objects inherit these names, so a bare lookup by such a word can yield a function where
  // a centre is expected.
  test.each(['constructor', 'toString'])('is not found in a word like %s', async city => {
    requests.next({ status: 404 })
    expect(await cityCenter('Россия', city)).toBeNull()
  })

  test('falls back to the default point', async () => {
    requests.next({ status: 500 })
    expect(await homeOrDeviceCoords('Россия', 'Мышкин')).toEqual(DEFAULT_COORDS)
    // A blank city ends the search before any request, so the one reply above is enough.
    expect(await homeOrDeviceCoords(null, ' ')).toEqual(DEFAULT_COORDS)
  })
})

// Only false brings a text: with true the device was used, and with null nothing has loaded yet.
// The city is trimmed before it is quoted, and a blank one counts as unknown.
test.each([
  [true, 'Казань', true, null],
  [null, 'Казань', true, null],
  [false, ' Казань ', true, 'Показываем встречи по району из профиля — Казань. '],
  [false, 'Казань', false, 'Не нашли «Казань» на карте — показываем встречи в центре Москвы. '],
  [false, ' ', false, 'Мы не знаем, где вы, — показываем встречи в центре Москвы. '],
])('with the device used %s and the city %j found %s the feed says %j', (used, city, found, text) => {
  expect(feedGeoNotice(used, city, found)).toBe(text)
})
