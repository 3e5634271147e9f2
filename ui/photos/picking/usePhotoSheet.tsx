/** The photo sheet with its camera, gallery and files at work. */
import { type ReactNode, useState } from 'react'

import { notifyFailure } from '@/lib/client/problems'

import { PhotoPickerSheet } from './PhotoPickerSheet'
import { pickFromGallery } from './pickFromGallery'
import { pickImageFile } from './pickImageFile'
import { takePhoto } from './takePhoto'

export type PhotoSource = 'camera' | 'gallery' | 'files'

interface Options {
  /** Without a source the photos were chosen in the sheet itself. */
  onPicked: (uris: string[], details: { source?: PhotoSource; caption?: string }) => void
  limit?: number
  quality?: number
  withCaption?: boolean
  unsentCaption?: string
  onPoll?: () => void
  /** For a screen that opens the system's gallery in a way of its own. */
  openGallery?: () => Promise<string[]>
  /** A toast unless told otherwise. The sheet stays open. */
  onFailure?: (source: PhotoSource, error: unknown) => void
  /** Stands in the sheet, which covers the screen's own error line. */
  problem?: string | null
}

const FAILED = {
  camera: 'Камера недоступна',
  gallery: 'Не удалось открыть галерею',
  files: 'Не удалось открыть файлы',
} satisfies Record<PhotoSource, string>

const toastFailure = (source: PhotoSource, error: unknown): void => notifyFailure(FAILED[source], error)

const asList = (uri: string | null): string[] => (uri ? [uri] : [])

/** `sheet` belongs into the screen's tree. */
export function usePhotoSheet(options: Options): { open: () => void; isOpen: boolean; sheet: ReactNode } {
  const { onPicked, limit, quality, openGallery, onFailure = toastFailure, ...sheetProps } = options
  const [isOpen, setIsOpen] = useState(false)

  const from = (source: PhotoSource, pick: () => Promise<string[]>) => async () => {
    const uris = await pick().catch(error => void onFailure(source, error))
    if (!uris?.length) return false
    onPicked(uris, { source })
    return true
  }

  const sheet = (
    <PhotoPickerSheet
      {...sheetProps}
      visible={isOpen}
      limit={limit}
      onClose={() => setIsOpen(false)}
      onPicked={(uris, caption) => onPicked(uris, { caption })}
      onCamera={from('camera', () => takePhoto(quality).then(asList))}
      onGallery={from('gallery', openGallery ?? (() => pickFromGallery({ limit, quality })))}
      onFiles={from('files', () => pickImageFile().then(asList))}
    />
  )
  return { open: () => setIsOpen(true), isOpen, sheet }
}
