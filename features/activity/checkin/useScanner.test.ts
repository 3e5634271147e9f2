/*
 * Follows a refused camera through a trip to the system's settings and back, with the real
 * permission hook over a faked answer.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'

import { setAppState } from '@/test/comings'

import { useScanner } from './useScanner'

/**
 * Jest lifts the mock above this line and lets its factory use outside variables only if their
 * names begin with `mock`.
 */
let mockIsAllowed = false

jest.mock('expo-camera', () => {
  // Reads the flag at each call, so flipping it while in the background changes the next answer.
  const answer = async () => ({ granted: mockIsAllowed, canAskAgain: false })
  const { createPermissionHook } = require('expo-modules-core')
  return { useCameraPermissions: createPermissionHook({ getMethod: answer, requestMethod: answer }) }
})

test('whoever allows the camera in the system’s settings is not asked for it on the return', async () => {
  const { result } = renderHook(useScanner)
  await act(() => result.current.openScanner())
  expect(result.current.needsAccess).toBe(true)
  setAppState('background')
  mockIsAllowed = true
  setAppState('active')
  await waitFor(() => expect(result.current.needsAccess).toBe(false))
})
