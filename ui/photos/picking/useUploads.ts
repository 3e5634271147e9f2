/** A form's photos, uploaded as soon as they are picked. Its save waits for them with `whenUploaded`. */
import { useState, useSyncExternalStore } from 'react'

import { uploadImage, type UploadKind } from '@/lib/client/upload'

import { createFormPhotos, isUploading, urlsOf } from './formPhotos'

interface Options<Initial> {
  /** What the form begins with. A record that is loaded later goes to `reset`. */
  initial?: Initial
  /** Tells the person; the failed photos have left the form by then. */
  onFailure: () => void
}

/** Several photos: receipts, the pictures of a place or a post. */
export function useUploads(kind: UploadKind, { initial = [], onFailure }: Options<readonly string[]>) {
  const [form] = useState(() => createFormPhotos(uri => uploadImage(uri, kind), initial))
  const photos = useSyncExternalStore(form.subscribe, form.read)

  const add = async (uris: readonly string[]) => {
    if (!(await form.add(uris))) onFailure()
  }

  const { remove, reset, whenUploaded } = form
  return { photos, urls: urlsOf(photos), uploading: isUploading(photos), add, remove, reset, whenUploaded }
}

/** One photo: an avatar, a cover. The former one stays until the new one has arrived. */
export function useUpload(kind: UploadKind, { initial, onFailure }: Options<string | null>) {
  const all = useUploads(kind, { initial: initial ? [initial] : [], onFailure })

  const whenUploaded = async (): Promise<{ url: string | null } | null> => {
    const uploaded = await all.whenUploaded()
    return uploaded && { url: uploaded.urls.at(-1) ?? null }
  }

  return {
    /** The picked file, to be shown before and after it has travelled. */
    localUri: all.photos.at(-1)?.localUri ?? null,
    url: all.urls.at(-1) ?? null,
    uploading: all.uploading,
    replace: (uri: string) => all.add([uri]),
    reset: (url?: string | null) => all.reset(url ? [url] : []),
    whenUploaded,
  }
}
