import { pickDocument } from '@/lib/device/files/documentPicker'

/** The address of one image from the device's files; null when the person backs out. */
export const pickImageFile = async (): Promise<string | null> => (await pickDocument('image/*'))?.uri ?? null
