/*
 * Runs `brightenScreen` against a fake brightness module that keeps the level in one variable, so
 * each test reads there what the screen was left at.
 */
import { getBrightnessAsync } from 'expo-brightness'
import { Platform } from 'react-native'

import { brightenScreen } from './brightness.native'

const mockSystemLevel = 0.3
let mockLevel: number
jest.mock('expo-brightness', () => ({
  getBrightnessAsync: jest.fn(async () => mockLevel),
  setBrightnessAsync: async (level: number) => void (mockLevel = level),
  restoreSystemBrightnessAsync: async () => void (mockLevel = mockSystemLevel),
}))

/**
 * The timer fires after the promise callbacks already queued, so the mocked calls have run through
 * by then.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => void (mockLevel = mockSystemLevel))

test.each(['android', 'ios'] as const)('on %s the brightness comes back, however quickly screens go', async system => {
  jest.replaceProperty(Platform, 'OS', system)
  // Opened and closed before any mocked call has resolved, with the next screen opening in the
  // same tick.
  brightenScreen()()
  const restore = brightenScreen()
  await settled()
  expect(mockLevel).toBe(1)
  restore()
  await settled()
  expect(mockLevel).toBe(mockSystemLevel)
})

test('a brightness that could not be put back is not touched', async () => {
  jest.replaceProperty(Platform, 'OS', 'ios')
  jest.mocked(getBrightnessAsync).mockRejectedValueOnce(new Error('Unavailable'))
  brightenScreen()
  await settled()
  expect(mockLevel).toBe(mockSystemLevel)
})
