/** The photos of an activity, and adding one from the phone's library. */
import { addPhoto, listPhotos } from '@/lib/activities/api'
import type { Loading } from '@/lib/async/loader'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import { uploadImage } from '@/lib/client/upload'
import { makeSure } from '@/lib/client/whatBecameOf'
import type { Activity, ActivityPhoto } from '@/lib/records'
import { mayReadGallery, pickFromGallery } from '@/ui/photos/picking/pickFromGallery'

export interface Photos {
  list: ActivityPhoto[]
  state: Loading<ActivityPhoto[]>['state']
  error: unknown
  retry: () => Promise<void>
  /** A photo is on its way. */
  adding: boolean
  add: () => Promise<void>
}

/** From the meeting's start on, its photos are read again with every new record. */
export function usePhotos(activity: Activity): Photos {
  const { id, status } = activity
  const follows = status !== 'upcoming' && activity
  const { data: list = [], state, error, update, retry } = useLoad(() => listPhotos(id), [id], { follows })
  const [adding, whileAdding] = useBusy()

  const addPicked = async (uri: string) => {
    const url = await uploadImage(uri, 'activity')
    // Picked again, a photo that has arrived would be there twice.
    await makeSure(addPhoto(id, url), async () => (await listPhotos(id)).some(photo => photo.url === url))
    // It is there, even when the list can't be read just now.
    update(shown => (shown.some(photo => photo.url === url) ? shown : [...shown, { id: url, url }]))
  }

  const add = async () => {
    try {
      const [uri] = (await mayReadGallery()) ? await pickFromGallery() : []
      if (uri) await whileAdding(() => addPicked(uri))
    } catch {
      notifyFailure('Не удалось добавить фото')
    }
  }

  return { list, state, error, retry, adding, add }
}
