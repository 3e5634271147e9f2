/** The photos of an activity, and adding one from the phone's library. */
import { addPhoto, listPhotos } from '@/lib/activities/api'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { isRefusal } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import { uploadImage } from '@/lib/client/upload'
import type { Activity, ActivityPhoto } from '@/lib/records'
import { mayReadGallery, pickFromGallery } from '@/ui/photos/picking/pickFromGallery'

export interface Photos {
  list: ActivityPhoto[]
  /** A photo is on its way. */
  adding: boolean
  add: () => Promise<void>
}

/** Only the list tells of a photo whose answer got lost: picked again, it would be there twice. */
async function addOnce(activityId: string, url: string): Promise<void> {
  try {
    await addPhoto(activityId, url)
  } catch (error) {
    const isThere = !isRefusal(error) && (await listPhotos(activityId)).some(photo => photo.url === url)
    if (!isThere) throw error
  }
}

/** Reads the photos again with every new record of the activity. */
export function usePhotos(activity: Activity): Photos {
  const { id } = activity
  const { data: list = [], set, reload } = useLoad(() => listPhotos(id), [id], { revision: activity })
  const [adding, whileAdding] = useBusy()

  const addPicked = async (uri: string) => {
    const url = await uploadImage(uri, 'activity')
    await addOnce(id, url)
    // It is there, even when the list can't be read just now.
    set([...list, { id: url, url }])
    await reload()
  }

  const add = async () => {
    try {
      const [uri] = (await mayReadGallery()) ? await pickFromGallery() : []
      if (uri) await whileAdding(() => addPicked(uri))
    } catch {
      notifyFailure('Не удалось добавить фото')
    }
  }

  return { list, adding, add }
}
