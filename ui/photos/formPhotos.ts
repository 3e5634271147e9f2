/** The photos of a form on their way to the service. Each has a record of its own, so none gets another's link. */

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

  let photos = initialUrls.map(url => recordOf({ url }))
  let failures = 0
  const listeners = new Set<() => void>()

  const change = (next: FormPhoto[]) => {
    photos = next
    for (const listener of [...listeners]) listener()
  }

  const subscribe = (listener: () => void) => {
    listeners.add(listener)
    return () => void listeners.delete(listener)
  }

  /** A batch arrives whole or not at all; false when it didn't. What was removed meanwhile fails nothing. */
  const add = async (uris: readonly string[]): Promise<boolean> => {
    const batch = new Map(uris.map(localUri => [recordOf({ localUri }), localUri]))
    change([...photos, ...batch.keys()])

    const urls = new Map<FormPhoto, string>()
    await Promise.allSettled([...batch].map(async ([photo, uri]) => urls.set(photo, await upload(uri))))

    const hasFailed = photos.some(photo => batch.has(photo) && !urls.has(photo))
    if (hasFailed) {
      failures++
      change(photos.filter(photo => !batch.has(photo)))
    } else {
      change(photos.map(photo => (batch.has(photo) ? { ...photo, url: urls.get(photo) } : photo)))
    }
    return !hasFailed
  }

  /** All links once nothing is on its way; null when an upload fails meanwhile. */
  const whenUploaded = (): Promise<{ urls: string[] } | null> =>
    new Promise(resolve => {
      const failuresBefore = failures
      const check = () => {
        const hasFailed = failures > failuresBefore
        if (!hasFailed && isUploading(photos)) return
        unsubscribe()
        resolve(hasFailed ? null : { urls: urlsOf(photos) })
      }
      const unsubscribe = subscribe(check)
      check()
    })

  return {
    read: () => photos,
    subscribe,
    add,
    whenUploaded,
    remove: (key: string) => change(photos.filter(photo => photo.key !== key)),
    /** Begins anew with these links; what is still on its way is forgotten. */
    reset: (urls: readonly string[] = []) => change(urls.map(url => recordOf({ url }))),
  }
}
