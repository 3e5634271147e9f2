/*
 * Checks the geolocation step against a mocked device: what it asks the system, what it tells the
 * newcomer, and that each outcome leads on to the notifications step. Every test starts from a
 * fresh sign-in with the step already on screen.
 */
import { screen, waitFor } from '@testing-library/react-native'
import * as Device from 'expo-location'

import { wipeLocalData } from '@/lib/storage/cache'
import { openOnboarding } from '@/test/openOnboarding'
import { useTestService } from '@/test/service'
import { press } from '@/test/steps'

// Neither function has an answer of its own, so a test that presses «Разрешить» has to set both
// first.
jest.mock('expo-location', () => ({
  getForegroundPermissionsAsync: jest.fn(),
  requestForegroundPermissionsAsync: jest.fn(),
}))

const service = useTestService()
const device = jest.mocked(Device)
const permission = (granted: boolean, canAskAgain: boolean) =>
  ({ granted, canAskAgain }) as Device.LocationPermissionResponse

beforeEach(async () => {
  // Resets the call counts that the tests compare. Answers set by an earlier case survive this.
  jest.clearAllMocks()
  await wipeLocalData()
  await service.signInAs('masha')
  openOnboarding('geo')
  await screen.findByRole('heading', { name: 'Разрешите геолокацию' })
})

// The columns after the name are: granted beforehand, the system's answer, requests expected, text
// expected. With permission already there the count is 0, since no dialog is needed.
test.each([
  ['already there', true, permission(true, true), 0, /^Геолокация включена/],
  ['given now', false, permission(true, true), 1, /^Геолокация включена/],
  ['refused for good', false, permission(false, false), 1, /^Ничего страшного/],
])('shows how it went before it goes on: %s', async (_case, granted, answer, requests, outcome) => {
  device.getForegroundPermissionsAsync.mockResolvedValue(permission(granted, true))
  device.requestForegroundPermissionsAsync.mockResolvedValue(answer)
  await press('Разрешить')
  expect(await screen.findByText(outcome)).toBeOnTheScreen()
  expect(device.requestForegroundPermissionsAsync).toHaveBeenCalledTimes(requests)
  await press('Продолжить')
  await waitFor(() => expect(screen).toHavePathname('/onboarding/notifications'))
})

test('asks the system nothing when the newcomer refuses', async () => {
  await press('Отказаться')
  await waitFor(() => expect(screen).toHavePathname('/onboarding/notifications'))
  // A refusal skips even the silent look at the current permission, not just the dialog.
  expect(device.getForegroundPermissionsAsync).not.toHaveBeenCalled()
})
