/** One own place as its owner sees it. */
import { router } from 'expo-router'
import { useWindowDimensions } from 'react-native'

import { useOnceFocused } from '@/lib/async/focus'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import { askUser } from '@/lib/device/dialogs/askUser'
import { regionAround } from '@/lib/geo/geometry'
import { deleteMyPlace, findMyPlace } from '@/lib/places/mine'
import type { MyPlace } from '@/lib/records'
import { quoted } from '@/lib/text/quotes'
import { Button } from '@/ui/buttons/Button'
import { TextLink } from '@/ui/buttons/TextLink'
import { MapView } from '@/ui/map/MapView'
import { PinMarker } from '@/ui/map/PinMarker'
import { goBack } from '@/ui/screen/goBack'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Unloaded } from '@/ui/states/Unloaded'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import { GuestDetails } from './own/GuestDetails'
import { PLACE_GONE } from './own/placeForm'

const TITLE = 'Своё место'
const OWN_PLACE_MAP_SPAN_M = 600
/**
 * Goes both into the region's proportions and into the map's style. Changing it here keeps the two
 * equal.
 */
const MAP_HEIGHT = 160

/**
 * Both fields are optional: a missing id is shown as a place that is gone, and a missing onDeleted
 * means the page stands alone.
 */
interface Props {
  id?: string
  /** Given where it stands beside the list. Alone it closes instead. */
  onDeleted?: () => void
}

/**
 * Serves as a page of its own and as the pane beside MyPlaces. Hooks stand above the early return,
 * so that their order is the same while loading and after.
 */
export function MyPlacePane({ id, onDeleted }: Props) {
  const styles = useStyles()
  const { width } = useWindowDimensions()
  // The callback's presence is the only sign of standing beside a list. It takes away the back
  // button here and decides in DeleteLink what follows a deletion.
  const isPane = onDeleted !== undefined
  // No id resolves to null without a request, which is the same answer as for a place that wasn't
  // found. The focus option is there because the editor opened below can change the record.
  const loaded = useLoad(async () => (id ? findMyPlace(id) : null), [id], { onFocus: true })
  const place = loaded.data
  // Undefined is still loading or failed, so `gone` is false. Only null brings the PLACE_GONE
  // text.
  if (!place) return <Unloaded title={TITLE} of={loaded} gone={place === null && PLACE_GONE} noBack={isPane} />

  return (
    <Screen header={<Header title={TITLE} noBack={isPane} />}>
      <ScrollBody style={styles.body}>
        <Text role="heading" level={2} style={styles.name}>
          {place.name}
        </Text>
        {/* A map reads its region once, and the editor may have moved the point. */}
        <MapView
          key={`${place.lat},${place.lng}`}
          gestures="none"
          initialRegion={regionAround(place, OWN_PLACE_MAP_SPAN_M, { width: width - 40, height: MAP_HEIGHT })}
          style={styles.map}
        >
          <PinMarker at={place} title={place.name} />
        </MapView>
        <GuestDetails place={place} />
        <Button label="Редактировать" onPress={() => router.push({ pathname: '/my-place/edit', params: { id } })} />
        <DeleteLink place={place} onDeleted={onDeleted} />
      </ScrollBody>
    </Screen>
  )
}

function DeleteLink({ place: { id, name }, onDeleted }: { place: MyPlace } & Pick<Props, 'onDeleted'>) {
  const styles = useStyles()
  // goBack is handed to `leave` and not called directly, since the deletion takes time and the
  // user may be on another screen when it ends.
  const leave = useOnceFocused()
  const [busy, whileBusy] = useBusy()

  // A refusal returns before whileBusy, so the link never turns to «Удаляем…» for a question that
  // was cancelled.
  const remove = async () => {
    const message = `${quoted(name)} исчезнет из списка. Встречи, которые в нём прошли, останутся.`
    if (!(await askUser({ title: 'Удалить место?', message, confirm: 'Удалить', danger: true }))) return
    // The failure handler is the second argument of `then` and not a `catch`, so it reports only a
    // failed deletion and not an error thrown by onDeleted or by leaving. After a failure the page
    // stays open. whileBusy gets the whole chain, so the link stays disabled until the follow-up
    // has run.
    await whileBusy(() =>
      deleteMyPlace(id).then(onDeleted ?? (() => leave(goBack)), error => notifyFailure('Не получилось', error)),
    )
  }

  return (
    <TextLink
      danger
      label={busy ? 'Удаляем…' : 'Удалить место'}
      disabled={busy}
      onPress={remove}
      style={styles.remove}
    />
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 18 },
  name: TEXT.headline(theme),
  map: { ...outlinedCard(theme), height: MAP_HEIGHT },
  remove: { alignSelf: 'center' },
}))
