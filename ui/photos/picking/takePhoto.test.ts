/*
 * Covers `takePhoto` together with the camera arbiter it takes its hold from. The system's camera
 * and its permission are mocked, while the arbiter is the real one, so the tests can ask it
 * whether the camera is free during and after a shot. The last two tests work on the holds
 * directly.
 */
import { launchCameraAsync, requestCameraPermissionsAsync } from 'expo-image-picker'

import { holdCameraForApp, isCameraFree, resetCameraArbiter, subscribeCamera } from './cameraArbiter'
import { takePhoto } from './takePhoto'

jest.mock('expo-image-picker', () => ({ launchCameraAsync: jest.fn(), requestCameraPermissionsAsync: jest.fn() }))
const camera = jest.mocked(launchCameraAsync)
const permission = (granted: boolean, canAskAgain = true) =>
  jest
    .mocked(requestCameraPermissionsAsync)
    .mockResolvedValue({ granted, canAskAgain } as Awaited<ReturnType<typeof requestCameraPermissionsAsync>>)

// The arbiter's state outlives a test, so a hold left open, as in the last one, would reach the
// next.
afterEach(resetCameraArbiter)

test('holds the camera while it is open, and lets go of it when the person backs out or it fails', async () => {
  permission(true)
  camera.mockImplementation(async () => {
    // Runs while the camera is open; if it fails, `takePhoto` rejects and the test with it.
    expect(isCameraFree()).toBe(false)
    return { canceled: true, assets: null }
  })
  await expect(takePhoto()).resolves.toBeNull()
  expect(isCameraFree()).toBe(true)

  camera.mockRejectedValue(new Error('Камера сломана'))
  await expect(takePhoto()).rejects.toThrow('Камера сломана')
  expect(isCameraFree()).toBe(true)
})

test.each([
  [true, 'Нужен доступ к камере — разрешите его, чтобы снять фото.'],
  [false, 'Доступ к камере запрещён. Включите его в настройках приложения.'],
])('says how to give access to the camera (may ask again: %s)', async (canAskAgain, message) => {
  permission(false, canAskAgain)
  await expect(takePhoto()).rejects.toThrow(message)
})

test('tells when the last hold is gone, however often each is given back', () => {
  const told: boolean[] = []
  subscribeCamera(isFree => told.push(isFree))
  const releaseScanner = holdCameraForApp()
  const releasePhoto = holdCameraForApp()
  releaseScanner()
  // The second release must not count: with two holds, counting it would bring them to 0 and
  // report a free camera too early.
  releaseScanner()
  expect(told).toEqual([false])
  releasePhoto()
  expect(told).toEqual([false, true])
})

test('a hold from before a reset takes nothing from later ones', () => {
  const releaseOld = holdCameraForApp()
  resetCameraArbiter()
  holdCameraForApp()
  releaseOld()
  expect(isCameraFree()).toBe(false)
})
