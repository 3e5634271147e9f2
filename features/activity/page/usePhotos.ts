/** The photos of an activity, and adding one from the phone's library. */
import { launchImageLibraryAsync, requestMediaLibraryPermissionsAsync } from 'expo-image-picker'
import { useCallback, useEffect, useState } from 'react'

import type { Activity, ActivityPhoto } from '@/lib/records'
import { createLatestOnly } from '@/lib/client/requests'
import { uploadImage } from '@/lib/client/upload'
import { notify } from '@/ui/toast'

import { addPhoto, listPhotos } from '../api'

export interface Photos {
  list: ActivityPhoto[]
  /** A photo is on its way. */
  adding: boolean
  add: () => Promise<void>
}

/** null when the person backs out or gives no permission. */
async function pickPhoto(): Promise<string | null> {
  const { granted } = await requestMediaLibraryPermissionsAsync()
  if (!granted) return null
  const { assets } = await launchImageLibraryAsync({ mediaTypes: ['images'], quality: 0.7 })
  return assets?.[0]?.uri ?? null
}

/** Reads the photos again with every new record of the activity. */
export function usePhotos(activity: Activity): Photos {
  const { id } = activity
  const [list, setList] = useState<ActivityPhoto[]>([])
  const [adding, setAdding] = useState(false)
  // An answer from before a photo was added would hide it again.
  const [beginList] = useState(createLatestOnly)

  const load = useCallback(() => {
    const isLatest = beginList()
    return listPhotos(id).then(
      photos => isLatest() && setList(photos),
      () => {},
    )
  }, [id, beginList])

  useEffect(() => void load(), [activity, load])

  const add = async () => {
    try {
      const uri = await pickPhoto()
      if (!uri) return
      setAdding(true)
      const url = await uploadImage(uri, 'activity')
      await addPhoto(id, url)
      // It is there, even when the list can't be read just now.
      setList(photos => [...photos, { id: url, url }])
      await load()
    } catch {
      notify('Не удалось добавить фото', 'Попробуйте ещё раз.')
    }
    setAdding(false)
  }

  return { list, adding, add }
}
