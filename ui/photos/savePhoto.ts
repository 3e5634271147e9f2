import { unlessSilent } from '@/lib/client/whatBecameOf'
import { addPhoto, mayAddPhotos } from '@/lib/device/pictures/photoLibrary'
import { downloadCopy, signMedia } from '@/lib/storage/mediaCache'

import { notify } from '../toast/toast'

/** Puts a photo of the service into the device's own photo library and tells how it went. Never fails. */
export async function savePhoto(publicUrl: string): Promise<void> {
  try {
    if (!(await mayAddPhotos())) {
      notify('Нет доступа к галерее', 'Разрешите сохранение фото в настройках или нажмите «Поделиться».')
      return
    }
    const link = await unlessSilent(signMedia(publicUrl))
    if (!link) throw new Error('no link to the photo')
    await addPhoto(await downloadCopy(link, `vl-photo-${Date.now()}.jpg`))
    notify('Сохранено в галерею')
  } catch {
    notify('Не удалось сохранить', 'Проверьте связь или нажмите «Поделиться».')
  }
}
