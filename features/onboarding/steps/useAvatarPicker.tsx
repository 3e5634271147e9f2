/*
 * Gives a screen a photo picker: a sheet with camera, gallery and files, an upload that starts as
 * soon as a picture is chosen, and the state to show for it. Every source ends in the same upload,
 * which moves the picture from a local file to an address on the service. The caller must render
 * the returned sheet, or opening it shows nothing.
 */
import { launchImageLibraryAsync, requestMediaLibraryPermissionsAsync } from 'expo-image-picker'
import { type ReactNode, useState } from 'react'

import { uploadImage } from '@/lib/client/upload'
import { PhotoPickerSheet } from '@/ui/photos/PhotoPickerSheet'
import { pickImageFile } from '@/ui/photos/pickImageFile'
import { takePhoto } from '@/ui/photos/takePhoto'

export interface AvatarPicker {
  /** The picked file, shown before and after it has travelled. */
  localUri: string | null
  /** The picture as the service has it. */
  avatarUrl: string | null
  /** The picture is on its way. */
  busy: boolean
  error: string | null
  /**
   * Lets the caller clear the picker's message or put its own in its place.
   */
  setError: (error: string | null) => void
  openSheet: () => void
  /** Belongs among the children of the screen. */
  sheetNode: ReactNode
}

/**
 * Null means the newcomer closed the gallery without choosing. A refused permission is thrown
 * instead, so that its text can be shown.
 */
async function pickFromGallery(): Promise<string | null> {
  const { granted } = await requestMediaLibraryPermissionsAsync()
  if (!granted) throw new Error('Нет доступа к галерее. Разрешите его в настройках или выберите файл.')
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsEditing: true,
    aspect: [1, 1],
    quality: 0.7,
  })
  return assets?.[0]?.uri ?? null
}

/** The newcomer's photo: chosen in a sheet, uploaded at once. */
export function useAvatarPicker(current: string | null = null): AvatarPicker {
  // File and address sit in one state so that they change together. The current address is read at
  // the first render only.
  const [picture, setPicture] = useState<{ localUri: string | null; avatarUrl: string | null }>({
    localUri: null,
    avatarUrl: current,
  })
  const [busy, setBusy] = useState(false)
  const [error, setError] = useState<string | null>(null)
  const [sheetOpen, setSheetOpen] = useState(false)

  const upload = async (uri: string) => {
    setError(null)
    setBusy(true)
    // The file is shown at once while the earlier address stays until the upload ends, so during
    // busy the two may belong to different pictures.
    setPicture(({ avatarUrl }) => ({ localUri: uri, avatarUrl }))
    try {
      const avatarUrl = await uploadImage(uri, 'avatar')
      setPicture({ localUri: uri, avatarUrl })
    } catch {
      // A failed upload drops the earlier address too, so the screen does not go on to save a
      // picture other than the one just chosen.
      setPicture({ localUri: null, avatarUrl: null })
      setError('Не удалось загрузить фото. Можно пропустить этот шаг.')
    }
    setBusy(false)
  }

  /** Answers whether there was a photo: the sheet then closes. */
  const from = (source: () => Promise<string | null>, failed: string) => async () => {
    try {
      const uri = await source()
      // Not awaited: the sheet can close while the upload runs, and upload catches its own
      // failures.
      if (uri) void upload(uri)
      return uri !== null
    } catch (failure) {
      // The thrown text goes first, which is how the gallery's permission message gets through.
      // The general one serves when there is none.
      setError((failure instanceof Error && failure.message) || failed)
      return false
    }
  }

  const sheetNode = (
    <PhotoPickerSheet
      visible={sheetOpen}
      onClose={() => setSheetOpen(false)}
      onPicked={([uri]) => {
        if (uri) void upload(uri)
      }}
      onCamera={from(takePhoto, 'Не удалось открыть камеру.')}
      onGallery={from(pickFromGallery, 'Не удалось открыть галерею.')}
      onFiles={from(pickImageFile, 'Не удалось открыть файлы.')}
    />
  )
  return { ...picture, busy, error, setError, openSheet: () => setSheetOpen(true), sheetNode }
}
