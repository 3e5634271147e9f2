/*
 * Checks that usePrivacy keeps a change when two readings overlap and the older one is answered
 * last.
 */
import { act, renderHook } from '@testing-library/react-native'

import { PRIVACY_DEFAULTS } from '@/features/onboarding/privacy'
import type { Privacy } from '@/lib/records'
import { heldCalls } from '@/test/heldCalls'

import { getPrivacy, savePrivacy } from '@/lib/account/api'
import { usePrivacy } from './usePrivacy'

jest.mock('@/lib/account/api')
jest.mock('@/lib/account/session', () => ({ useAuth: () => ({ user: null }) }))

test('a reading from before a change does not take it back', async () => {
  // Holds every getPrivacy call open so that the test picks the order of the answers: call 0 is
  // the reading on mount, call 1 the one onChange makes before it saves.
  const readings = heldCalls<Privacy>()
  jest.mocked(getPrivacy).mockImplementation(readings.call)
  jest.mocked(savePrivacy).mockImplementation(async privacy => privacy)
  const { result } = renderHook(usePrivacy)

  act(() => void result.current.onChange({ publicProfile: false }))
  await readings.answer(1, PRIVACY_DEFAULTS)
  await readings.answer(0, PRIVACY_DEFAULTS)
  expect(result.current).toMatchObject({ privacy: { publicProfile: false }, disabled: false })
})
