/** The photos of a form on their way to the service. Each has a record of its own, so none gets another's link. */
import { createStore } from '@/lib/async/store'

export interface FormPhoto {
  key: string
  /** The picked file; a photo that the form began with has none. */
  localUri?: string
  /** Missing while the photo uploads. */
  url?: string
}

export const urlsOf = (photos: FormPhoto[]): string[] => photos.flatMap(({ url }) => url ?? [])
export const isUploading = (photos: FormPhoto[]): boolean => photos.some(({ url }) => !url)

export function createFormPhotos(upload: (uri: string) => Promise<string>, initialUrls: readonly string[]) {
  let made = 0
  const recordOf = (fields: Omit<FormPhoto, 'key'>): FormPhoto => ({ key: `photo-${made++}`, ...fields })

  const photos = createStore(initialUrls.map(url => recordOf({ url })))
  let failures = 0

  /** A batch arrives whole or not at all; false when it didn't. What was removed meanwhile fails nothing. */
  const add = async (uris: readonly string[]): Promise<boolean> => {
    const batch = new Map(uris.map(localUri => [recordOf({ localUri }), localUri]))
    photos.set([...photos.get(), ...batch.keys()])

    const urls = new Map<FormPhoto, string>()
    await Promise.allSettled([...batch].map(async ([photo, uri]) => urls.set(photo, await upload(uri))))

    const hasFailed = photos.get().some(photo => batch.has(photo) && !urls.has(photo))
    if (hasFailed) {
      failures++
      photos.set(photos.get().filter(photo => !batch.has(photo)))
    } else {
      photos.set(photos.get().map(photo => (batch.has(photo) ? { ...photo, url: urls.get(photo) } : photo)))
    }
    return !hasFailed
  }

  /** All links once nothing is on its way; null when an upload fails meanwhile. */
  const whenUploaded = (): Promise<{ urls: string[] } | null> =>
    new Promise(resolve => {
      const failuresBefore = failures
      const check = () => {
        const hasFailed = failures > failuresBefore
        if (!hasFailed && isUploading(photos.get())) return
        unsubscribe()
        resolve(hasFailed ? null : { urls: urlsOf(photos.get()) })
      }
      const unsubscribe = photos.watch(check)
      check()
    })

  return {
    read: photos.get,
    subscribe: photos.watch,
    add,
    whenUploaded,
    remove: (key: string) => photos.set(photos.get().filter(photo => photo.key !== key)),
    /** Begins anew with these links; what is still on its way is forgotten. */
    reset: (urls: readonly string[] = []) => photos.set(urls.map(url => recordOf({ url }))),
  }
}
