/*
 * Runs the location module against a mocked device and a fake clock. The module remembers its last
 * position between calls, so each test loads its own copy through `freshLocation` and then changes
 * what the device answers. Failures come in two kinds, a rejected promise and one that never
 * settles; the second kind ends only when the clock is moved past the module's time limits.
 */
import * as Device from 'expo-location'

jest.mock('expo-location', () => ({
  Accuracy: { Balanced: 3 },
  getForegroundPermissionsAsync: jest.fn(),
  requestForegroundPermissionsAsync: jest.fn(),
  hasServicesEnabledAsync: jest.fn(),
  getLastKnownPositionAsync: jest.fn(),
  getCurrentPositionAsync: jest.fn(),
  watchHeadingAsync: jest.fn(),
}))

const device = jest.mocked(Device)
/**
 * Stands for a device that doesn't answer: it neither resolves nor rejects, so only a time limit
 * gets past it.
 */
const never = new Promise<never>(() => {})

const permission = (granted: boolean, canAskAgain = true) =>
  ({ granted, canAskAgain }) as Device.LocationPermissionResponse
const position = (latitude: number, longitude: number) => ({ coords: { latitude, longitude } }) as Device.LocationObject

/** A fresh process: no position read yet. */
const freshLocation = (): typeof import('./location') => {
  let location: typeof import('./location')
  jest.isolateModules(() => {
    location = require('./location')
  })
  return location!
}

beforeEach(() => {
  // Resetting also drops the answers that the previous test set, so the defaults below must follow
  // it: permission granted, services on, position 1, 2 remembered.
  jest.resetAllMocks()
  // The fake clock also drives `Date.now()`, by which the module tells the age of its position.
  jest.useFakeTimers()
  device.getForegroundPermissionsAsync.mockResolvedValue(permission(true))
  device.hasServicesEnabledAsync.mockResolvedValue(true)
  device.getLastKnownPositionAsync.mockResolvedValue(position(1, 2))
})
afterEach(() => jest.useRealTimers())

test('asks the device once a minute', async () => {
  const { getCoordsOrNull, lastKnownCoords } = freshLocation()
  expect(lastKnownCoords()).toBeNull()
  expect(await getCoordsOrNull()).toEqual({ lat: 1, lng: 2 })

  device.getLastKnownPositionAsync.mockResolvedValue(position(3, 4))
  // At 59,999 ms the age is still below the limit of 60,000 and the remembered point returns; one
  // millisecond later it no longer is, and the device is asked.
  jest.advanceTimersByTime(59_999)
  expect(await getCoordsOrNull()).toEqual({ lat: 1, lng: 2 })
  jest.advanceTimersByTime(1)
  expect(await getCoordsOrNull()).toEqual({ lat: 3, lng: 4 })
})

test('reads a fresh position when the phone remembers none in time', async () => {
  device.getLastKnownPositionAsync.mockReturnValue(never)
  device.getCurrentPositionAsync.mockResolvedValue(position(5, 6))
  const reading = freshLocation().getCoordsOrNull()
  // The async variant lets promises settle between timers. The time limit for the position starts
  // only after the permission has been awaited, so the waiting has to alternate with the clock.
  await jest.advanceTimersByTimeAsync(6000)
  expect(await reading).toEqual({ lat: 5, lng: 6 })
})

test('asks until a request is refused for good: a mere read says so also of a permission that was for one time', async () => {
  const { getCoordsOrNull, locationPermission } = freshLocation()
  device.getForegroundPermissionsAsync.mockResolvedValue(permission(false, false))
  expect([await getCoordsOrNull({ mayAsk: false }), await locationPermission()]).toEqual([null, 'ask'])
  expect(device.requestForegroundPermissionsAsync).not.toHaveBeenCalled()

  // The first refusal leaves the question open, the second closes it, and the third round shows no
  // dialog any more: three calls, two requests.
  for (const canAskAgain of [true, false, false]) {
    device.requestForegroundPermissionsAsync.mockResolvedValue(permission(false, canAskAgain))
    expect(await getCoordsOrNull()).toBeNull()
  }
  expect(device.requestForegroundPermissionsAsync).toHaveBeenCalledTimes(2)
  expect(await locationPermission()).toBe('blocked')
})

test.each([
  ['refused', 'denied', 'blocked'],
  ['only closed', 'undetermined', 'ask'],
])('a browser’s question that was %s', async (_name, kept, state) => {
  // Has to come before `freshLocation`, which loads the module and with it whatever stands for the
  // position file at that moment. Unlike `jest.mock`, `doMock` isn't hoisted.
  jest.doMock('../device/location/position', () => jest.requireActual('../device/location/position.web'))
  const { locationPermission, requestLocationPermission } = freshLocation()
  const browsers = (status: string) => ({ ...permission(false), status }) as Device.LocationPermissionResponse
  // The request answers "denied" in both cases; what the browser keeps afterwards tells a refusal
  // from a dialog that was merely closed.
  device.requestForegroundPermissionsAsync.mockResolvedValue(browsers('denied'))
  device.getForegroundPermissionsAsync.mockResolvedValue(browsers(kept))
  const states = [await requestLocationPermission(), await locationPermission()]
  // Undone before the assertion, so that a failed one doesn't leave the browser's variant to the
  // tests below.
  jest.dontMock('../device/location/position')
  expect(states).toEqual([state, state])
})

// The number is how long the module waits before it gives up: 6 s for a read, 20 s for the dialog,
// and 12 s where the remembered and the current position each use up their 6. Outright failures
// need no waiting.
test.each<[string, number, () => void]>([
  ['the permission does not come', 6000, () => device.getForegroundPermissionsAsync.mockReturnValue(never)],
  ['the permission fails', 0, () => device.getForegroundPermissionsAsync.mockRejectedValue(new Error())],
  [
    'the user never answers the dialog',
    20_000,
    () => {
      device.getForegroundPermissionsAsync.mockResolvedValue(permission(false))
      device.requestForegroundPermissionsAsync.mockReturnValue(never)
    },
  ],
  ['location is switched off', 0, () => device.hasServicesEnabledAsync.mockResolvedValue(false)],
  ['the position fails', 0, () => device.getLastKnownPositionAsync.mockRejectedValue(new Error())],
  [
    'no position comes',
    12_000,
    () => {
      device.getLastKnownPositionAsync.mockReturnValue(never)
      device.getCurrentPositionAsync.mockReturnValue(never)
    },
  ],
])('gives no position when %s, and keeps the older one', async (_name, waitsMs, breakDevice) => {
  const { getCoordsOrNull, lastKnownCoords } = freshLocation()
  await getCoordsOrNull()
  // Makes the first position too old to be returned, or the broken device would never be asked.
  jest.advanceTimersByTime(60_000)

  breakDevice()
  const reading = getCoordsOrNull()
  await jest.advanceTimersByTimeAsync(waitsMs)
  expect(await reading).toBeNull()
  expect(lastKnownCoords()).toEqual({ lat: 1, lng: 2 })
})

describe('the heading', () => {
  const remove = jest.fn()
  // Plays the compass by calling the listener that was last handed to the device.
  const turn = (trueHeading: number, magHeading: number) =>
    device.watchHeadingAsync.mock.lastCall![0]({ trueHeading, magHeading, accuracy: 3 })

  beforeEach(() => device.watchHeadingAsync.mockResolvedValue({ remove }))

  test('is the true one, else the magnetic one, else unknown', async () => {
    const headings: (number | null)[] = []
    const stop = freshLocation().watchHeading(heading => headings.push(heading))
    await jest.advanceTimersByTimeAsync(0)
    // True north is 0, a valid heading that a check for truthiness would drop in favour of the
    // magnetic 90.
    turn(0, 90)
    turn(-1, 90)
    turn(-1, -1)
    stop()
    turn(10, 10)
    expect(headings).toEqual([0, 90, null])
    expect(remove).toHaveBeenCalledTimes(1)
  })

  test('is no longer followed when stopped before the compass has started', async () => {
    let started = (_subscription: { remove: () => void }) => {}
    device.watchHeadingAsync.mockReturnValue(new Promise(resolve => (started = resolve)))
    const stop = freshLocation().watchHeading(() => {})
    await jest.advanceTimersByTimeAsync(0)
    stop()
    // The compass starts only after the stop, when `stop` had nothing to remove yet; the
    // subscription must be removed as soon as it arrives.
    started({ remove })
    await jest.advanceTimersByTimeAsync(0)
    expect(remove).toHaveBeenCalledTimes(1)
  })

  test('is unknown when the compass fails', async () => {
    device.watchHeadingAsync.mockRejectedValue(new Error('no compass'))
    const onHeading = jest.fn()
    freshLocation().watchHeading(onHeading)
    await jest.advanceTimersByTimeAsync(0)
    expect(onHeading.mock.calls).toEqual([[null]])
  })
})
