/** The receipt photos of a bill's form: taken or picked, and uploaded at once. */
import { ReadableError } from '@/lib/client/problems'
import { mayReadGallery, pickFromGallery } from '@/ui/photos/picking/pickFromGallery'
import { takePhoto } from '@/ui/photos/picking/takePhoto'
import { useUploads } from '@/ui/photos/picking/useUploads'

const PHOTOS_PER_PICK = 10
export const UPLOAD_FAILED = 'Не удалось загрузить фото чека. Попробуйте ещё раз.'

/**
 * Failures of the camera, the gallery and the upload all end in the caller's one error line.
 */
export function useReceipts(showError: (text: string | null) => void) {
  const uploads = useUploads('document', { onFailure: () => showError(UPLOAD_FAILED) })

  function shoot(): Promise<void> {
    // Clears more than an old photo error: useBillEditor replaces its whole error state, so a
    // problem of the draft shown there goes as well.
    showError(null)
    // The second handler hears only takePhoto's own failure. Without a uri an empty list is added.
    return takePhoto().then(
      uri => void uploads.add(uri ? [uri] : []),
      // Only the refused permission comes in words for people.
      error =>
        showError(
          error instanceof ReadableError
            ? 'Нужен доступ к камере, чтобы сфотографировать чек.'
            : 'Не удалось открыть камеру. Попробуйте ещё раз.',
        ),
    )
  }

  async function pick(): Promise<void> {
    showError(null)
    try {
      // The upload isn't awaited: pick ends once it has begun, and a failed upload is told through
      // onFailure above.
      if (await mayReadGallery()) void uploads.add(await pickFromGallery({ limit: PHOTOS_PER_PICK }))
      else showError('Нужен доступ к фото, чтобы прикрепить чек.')
    } catch {
      showError(UPLOAD_FAILED)
    }
  }

  return { ...uploads, shoot, pick }
}
