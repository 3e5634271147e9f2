/** The photos of an activity, and adding one from the phone's library. */
import { useState } from 'react'

import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import { uploadImage } from '@/lib/client/upload'
import type { Activity, ActivityPhoto } from '@/lib/records'
import { mayReadGallery, pickFromGallery } from '@/ui/photos/picking/pickFromGallery'

import { addPhoto, listPhotos } from '../api'

export interface Photos {
  list: ActivityPhoto[]
  /** A photo is on its way. */
  adding: boolean
  add: () => Promise<void>
}

/** Reads the photos again with every new record of the activity. */
export function usePhotos(activity: Activity): Photos {
  const { id } = activity
  const { data: list = [], set, reload } = useLoad(() => listPhotos(id), [id], { revision: activity })
  const [adding, setAdding] = useState(false)

  const add = async () => {
    try {
      const [uri] = (await mayReadGallery()) ? await pickFromGallery() : []
      if (!uri) return
      setAdding(true)
      const url = await uploadImage(uri, 'activity')
      await addPhoto(id, url)
      // It is there, even when the list can't be read just now.
      set([...list, { id: url, url }])
      await reload()
    } catch {
      notifyFailure('Не удалось добавить фото')
    }
    setAdding(false)
  }

  return { list, adding, add }
}
