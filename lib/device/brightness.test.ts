import { getBrightnessAsync } from 'expo-brightness'

import { brightenScreen } from './brightness.native'

let mockLevel: number
jest.mock('expo-brightness', () => ({
  getBrightnessAsync: jest.fn(async () => mockLevel),
  setBrightnessAsync: async (level: number) => void (mockLevel = level),
  restoreSystemBrightnessAsync: async () => {},
}))

const settled = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => void (mockLevel = 0.3))

test('the brightness comes back, however quickly screens come and go', async () => {
  brightenScreen()()
  const restore = brightenScreen()
  await settled()
  expect(mockLevel).toBe(1)
  restore()
  await settled()
  expect(mockLevel).toBe(0.3)
})

test('a brightness that could not be put back is not touched', async () => {
  jest.mocked(getBrightnessAsync).mockRejectedValueOnce(new Error('Unavailable'))
  brightenScreen()
  await settled()
  expect(mockLevel).toBe(0.3)
})
