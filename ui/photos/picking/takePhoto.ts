import { launchCameraAsync, requestCameraPermissionsAsync } from 'expo-image-picker'

import { ReadableError } from '@/lib/client/problems'

import { holdCameraForApp } from './cameraArbiter'

/** The address of one photo taken with the system's camera; null when the person backs out. */
export async function takePhoto(quality = 0.7): Promise<string | null> {
  const { granted, canAskAgain } = await requestCameraPermissionsAsync()
  if (!granted) {
    throw new ReadableError(
      canAskAgain
        ? 'Нужен доступ к камере — разрешите его, чтобы снять фото.'
        : 'Доступ к камере запрещён. Включите его в настройках приложения.',
    )
  }
  const release = holdCameraForApp()
  try {
    const { assets } = await launchCameraAsync({ mediaTypes: ['images'], quality })
    return assets?.[0]?.uri ?? null
  } finally {
    release()
  }
}
