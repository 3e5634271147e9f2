/** The user's own photo: chosen in a sheet, uploaded at once. */
import { useState } from 'react'

import { problemMessage, ReadableError } from '@/lib/client/problems'

import { mayReadGallery, pickFromGallery } from './pickFromGallery'
import { type PhotoSource, usePhotoSheet } from './usePhotoSheet'
import { useUpload } from './useUploads'

const FAILED = {
  camera: 'Не удалось открыть камеру.',
  gallery: 'Не удалось открыть галерею.',
  files: 'Не удалось открыть файлы.',
} satisfies Record<PhotoSource, string>

async function openGallery(): Promise<string[]> {
  if (await mayReadGallery()) return pickFromGallery({ square: true })
  throw new ReadableError('Нет доступа к галерее. Разрешите его в настройках или выберите файл.')
}

interface Options {
  /** What `error` says of a photo that did not arrive. */
  uploadFailed: string
  /** After such a failure the former photo is gone as well. */
  dropsFormer?: boolean
}

export type AvatarPicker = ReturnType<typeof useAvatarPicker>

export function useAvatarPicker(current: string | null | undefined, { uploadFailed, dropsFormer }: Options) {
  const [error, setError] = useState<string | null>(null)
  const [hasFailed, setHasFailed] = useState(false)
  const photo = useUpload('avatar', {
    initial: current,
    onFailure: () => {
      setError(uploadFailed)
      setHasFailed(true)
    },
  })
  const sources = usePhotoSheet({
    openGallery,
    problem: error,
    onFailure: (source, failure) => setError(problemMessage(failure) || FAILED[source]),
    onPicked: ([uri]) => {
      setError(null)
      setHasFailed(false)
      if (uri) void photo.replace(uri)
    },
  })

  const isDropped = dropsFormer && hasFailed
  return {
    localUri: isDropped ? null : photo.localUri,
    avatarUrl: isDropped ? null : photo.url,
    /** The picture is on its way. */
    busy: photo.uploading,
    whenUploaded: photo.whenUploaded,
    /** For the screen's error line; while the sheet is open it stands there. */
    error: sources.isOpen ? null : error,
    setError,
    openSheet: () => {
      setError(null)
      sources.open()
    },
    /** Belongs among the children of the screen. */
    sheetNode: sources.sheet,
  }
}
