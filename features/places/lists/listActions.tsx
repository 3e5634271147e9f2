/** What can be done with a list as a whole: share it, see it on the map, keep it among one's own. */
import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'
import { shareText } from '@/lib/device/sharing/shareText'
import { savePlaceList, unsavePlaceList } from '@/lib/places/lists'
import type { PlaceList, PlaceListItem } from '@/lib/records'
import { trackShareOpened } from '@/lib/telemetry/analytics'
import { placeListLink } from '@/lib/text/links'
import { Button } from '@/ui/buttons/Button'
import { notify } from '@/ui/toast/toast'

import { showOnMap } from '../shared/links'

/**
 * A list that isn't open by link is turned away before anything is counted, so the analytics hold
 * only attempts that could lead to a working link.
 */
export function shareList({ id, name, visibility }: PlaceList): void {
  if (visibility !== 'link') {
    return notify('Список личный', 'Откройте доступ по ссылке в правке — тогда его можно будет отправить.')
  }
  trackShareOpened({ screen: 'list', entity: 'list', role: 'none', channel: 'system' })
  // The name and the link stand on separate lines. A rejected share is passed over in silence, as
  // nothing in the list depends on it.
  shareText(`${name}\n${placeListLink(id)}`).catch(() => {})
}

/**
 * `first` is missing when the list is empty. The button stays pressable then and explains itself
 * instead of opening the map.
 */
export function MapButton({ first }: { first?: PlaceListItem }) {
  const show = () => {
    if (!first) return notify('В списке пусто', 'Положите сюда место из его карточки.')
    const { id, placeId, name, lat, lng } = first.place
    // `||` falls back on the place's own `id` for an empty `placeId` as well as for a null one.
    showOnMap({ lat, lng, name, placeId: placeId || id })
  }
  return <Button variant="secondary" label="Показать на карте" onPress={show} />
}

/**
 * The direction comes from `myRole` alone. The button keeps no saved state of its own, so its
 * label turns only once `onChanged` has brought a list with the new role.
 */
export function SaveButton({ list, onChanged }: { list: PlaceList; onChanged: () => Promise<void> }) {
  const [busy, whileBusy] = useBusy()
  const isSaved = list.myRole === 'subscriber'
  const label = isSaved ? 'Убрать из сохранённых' : 'Сохранить список'

  const toggleSave = () =>
    whileBusy(async () => {
      const send = isSaved ? unsavePlaceList : savePlaceList
      // The failure handler is the second argument of `then`, so it speaks for the request only,
      // not for `onChanged`. The button stays busy until `onChanged` has ended too.
      await send(list.id).then(onChanged, error => notifyFailure('Не получилось', error))
    })

  return (
    <Button
      variant={isSaved ? 'secondary' : 'primary'}
      label={busy ? 'Секунду…' : label}
      disabled={busy}
      onPress={toggleSave}
    />
  )
}
