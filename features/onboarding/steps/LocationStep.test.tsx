/*
 * Checks the three ways through the location step: the device names the city, the device fails and
 * the fields appear, or the newcomer chooses by hand from the start. Besides the screen, the tests
 * look at what was sent to the service, what the draft holds, and which location choice is cached.
 * Permission and geocoder answers are set by each test that needs them; the rest of the device is
 * fixed.
 */
import { screen, waitFor } from '@testing-library/react-native'
import * as Device from 'expo-location'

import { cacheGet, wipeLocalData } from '@/lib/storage/cache'
import { loadOnboarding, saveOnboarding } from '@/lib/account/onboarding'
import { openOnboarding } from '@/test/openOnboarding'
import { useTestService } from '@/test/service'
import { press, pressLast } from '@/test/steps'

// This object replaces the whole module, so anything it does not list is undefined for the code
// under test.
jest.mock('expo-location', () => ({
  Accuracy: { Balanced: 3 },
  getForegroundPermissionsAsync: jest.fn(),
  // A request always ends in a final refusal, so the granted cases depend on the permission read
  // beforehand.
  requestForegroundPermissionsAsync: async () => ({ granted: false, canAskAgain: false }),
  hasServicesEnabledAsync: async () => true,
  // The position is the same in every test; what it is called depends on the geocoder's answer.
  getLastKnownPositionAsync: async () => ({ coords: { latitude: 56.86, longitude: 35.9 } }),
  reverseGeocodeAsync: jest.fn(),
}))

const service = useTestService()
const device = jest.mocked(Device)

/**
 * Keeps only the PATCH bodies, in the order sent, so an empty list proves that nothing was saved.
 */
const saved = () =>
  service
    .requests()
    .filter(({ method }) => method === 'PATCH')
    .map(({ body }) => body)

beforeEach(async () => {
  await wipeLocalData()
  await service.signInAs('roma@example.com')
  // The intent makes this the short way, and it has to be in the draft before the step opens.
  await saveOnboarding('location', { intent: 'find' })
  openOnboarding('location')
  await screen.findByRole('heading', { name: 'Где искать встречи?' })
})

const permission = (granted: boolean) => ({ granted }) as Device.LocationPermissionResponse
/**
 * No country name is given: «Россия» in the expected request comes from the code RU.
 */
const TVER = { isoCountryCode: 'RU', city: 'Тверь' }

// A position is remembered for a minute: the case without one goes first.
test.each([
  ['a refusal for good', false, {}, /^Геолокация запрещена/, 'Страна, Начните вводить страну'],
  ['an unknown place', true, {}, /^Не получилось определить город/, 'Страна, Начните вводить страну'],
  ['a place without a city', true, { isoCountryCode: 'RU' }, /^Страну нашли/, 'Страна, Россия'],
])('%s lets the newcomer choose by hand', async (_case, granted, area, note, country) => {
  device.getForegroundPermissionsAsync.mockResolvedValue(permission(granted))
  device.reverseGeocodeAsync.mockResolvedValue([area as Device.LocationGeocodedAddress])
  await press('Разрешить геолокацию')
  expect(await screen.findByText(note)).toBeOnTheScreen()
  expect(screen.getByRole('button', { name: country })).toBeOnTheScreen()
  // The link to the settings is offered only after a refusal, since settings cannot help with an
  // unknown place.
  expect(screen.queryByRole('button', { name: 'Открыть настройки' }) !== null).toBe(!granted)
  // Falling back to the fields does not turn the stored choice into 'manual'.
  expect(await cacheGet('location-choice')).toBe('device')
  expect(saved()).toEqual([])
})

test('the position names the city; the radius waits for the end', async () => {
  device.getForegroundPermissionsAsync.mockResolvedValue(permission(true))
  device.reverseGeocodeAsync.mockResolvedValue([TVER as Device.LocationGeocodedAddress])
  // The label holds a non-breaking space, and a plain one would not match.
  await press('20\u00a0км')
  await press('Разрешить геолокацию')
  await waitFor(() => expect(screen).toHavePathname('/onboarding/interests'))
  // The radius is missing from the request and turns up only in the draft below.
  expect(saved()).toEqual([{ country: 'Россия', city: 'Тверь' }])
  expect((await loadOnboarding())?.draft).toEqual({ intent: 'find', country: 'Россия', city: 'Тверь', radiusKm: 20 })
})

test('another country takes the city away, the same one keeps it', async () => {
  const choose = async (field: string, value: string) => {
    await press(field)
    await pressLast(value)
  }
  await press('Указать район вручную')
  await choose('Страна, Начните вводить страну', 'Россия')
  await choose('Город, Начните вводить город', 'Казань')
  // Choosing the same country again leaves «Казань» in place. «Беларусь» then empties the city,
  // which disables the button until «Минск» is chosen.
  await choose('Страна, Россия', 'Россия')
  expect(screen.getByRole('button', { name: 'Город, Казань' })).toBeOnTheScreen()
  await choose('Страна, Россия', 'Беларусь')
  expect(screen.getByRole('button', { name: 'Дальше' })).toBeDisabled()
  await choose('Город, Начните вводить город', 'Минск')
  await press('Дальше')
  await waitFor(() => expect(saved()).toEqual([{ country: 'Беларусь', city: 'Минск' }]))
  expect(await cacheGet('location-choice')).toBe('manual')
})
