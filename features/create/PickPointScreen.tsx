/** Choosing a point by moving the map under a fixed mark. The point goes to whoever asked through the pending picks. */
import { router } from 'expo-router'
import { useRef, useState } from 'react'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { usePageTitle } from '@/lib/device/window/pageTitle'
import { coordinatesText } from '@/lib/geo/geometry'
import { pointParam } from '@/lib/text/params'
import { usePending } from '@/shell/PendingPicks'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { RoundButton } from '@/ui/buttons/RoundButton'
import type { MapCamera } from '@/ui/map/mapTypes'
import { MapView } from '@/ui/map/MapView'
import { useShowsUserDot } from '@/ui/map/userPosition'
import { BottomBar } from '@/ui/screen/BottomBar'
import { goBack } from '@/ui/screen/goBack'
import { Screen } from '@/ui/screen/Screen'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { raisedPill, TEXT, themedStyles } from '@/ui/theme'

import { CenterMark } from './pickPoint/CenterMark'
import { useAddressAt } from './pickPoint/useAddressAt'
import { useCenterPoint } from './pickPoint/useCenterPoint'

/** As they stand in the address. */
interface Props {
  /**
   * Unknown because an address can hold anything; pointParam has to make a point of both before
   * they are used.
   */
  lat?: unknown
  lng?: unknown
  /** "create" goes on to a new meeting, "my-place" back to the editor of an own place; else back to the wizard. */
  next?: unknown
}

export function PickPointScreen({ lat, lng, next }: Props) {
  const styles = useStyles()
  const { top } = useSafeAreaInsets()
  const { setPlace, setPoint } = usePending()
  const showsUser = useShowsUserDot()
  // Shared by the map, which fills it, and useCenterPoint, which gets it to move the map.
  const camera = useRef<MapCamera>(null)
  const { point, initialRegion, follow, locate } = useCenterPoint(camera, pointParam(lat, lng))
  const address = useAddressAt(point)
  // Measured on layout and passed to the map as its covered part, since the bar lies over it. It
  // is 0 until the first layout.
  const [barHeight, setBarHeight] = useState(0)
  // A ref, not state: it changes at once, so a second tap that comes before the next render sees
  // it too. It is never reset, so one opening hands over one point.
  const isConfirmed = useRef(false)
  const title = next === 'my-place' ? 'Ваше место' : 'Точка на карте'
  usePageTitle(title)

  // Empty while there is no point, which shows «Ведём карту…» and blocks confirming. A point
  // without an address goes by its coordinates: 55.75 and 37.61 give "55.75000, 37.61000".
  const name = point && (address?.shortAddress ?? coordinatesText(point))
  // null means that the search found no address; undefined means that it has not ended yet.
  const noAddress = address === null ? 'Двигайте карту, точка в центре' : 'Ищем адрес…'

  const confirm = () => {
    // A second tap would go back once more.
    if (!point || !name || isConfirmed.current) return
    isConfirmed.current = true
    // An own place reads its point from a slot apart from the wizard's, so neither takes the
    // other's pick.
    const hand = next === 'my-place' ? setPoint : setPlace
    // Handed over before leaving, so the pick is already set for the screen that comes next. The
    // name is the one on show, even if the address is still being looked up.
    hand({ name, ...point })
    // Replaces the picker, so that back from the new meeting leads to the screen before it.
    if (next === 'create') router.replace('/create')
    else goBack()
  }

  return (
    <Screen>
      <MapView
        ref={camera}
        initialRegion={initialRegion}
        showsUser={showsUser}
        coveredBottom={barHeight}
        onSettled={follow}
      />
      <CenterMark />

      <View style={[styles.topRow, { top: top + 6 }]}>
        <RoundButton icon="back" label="Назад" onPress={goBack} sinks style={styles.button} />
        <View style={styles.titlePill}>
          <Text role="heading" numberOfLines={1} style={styles.title}>
            {title}
          </Text>
        </View>
        <RoundButton icon="locate" label="Показать моё положение" onPress={locate} sinks style={styles.button} />
      </View>

      <View style={styles.bottom} onLayout={({ nativeEvent }) => setBarHeight(nativeEvent.layout.height)}>
        <BottomBar>
          <LiveRegion>
            <Text numberOfLines={1} style={styles.name}>
              {name ?? 'Ведём карту…'}
            </Text>
            <Text style={styles.hint}>{address ? 'примерно · двигайте карту, точка в центре' : noAddress}</Text>
          </LiveRegion>
          <PrimaryAction
            size="lg"
            label={next === 'create' ? 'Организовать встречу здесь' : 'Выбрать эту точку'}
            onPress={confirm}
          />
        </BottomBar>
      </View>
    </Screen>
  )
}

/**
 * The top row lets touches between its buttons through to the map ("box-none"); otherwise a drag
 * begun there would not move it. Both bars are placed absolutely, over the map rather than beside
 * it.
 */
const useStyles = themedStyles(theme => ({
  topRow: {
    position: 'absolute',
    left: 16,
    right: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    pointerEvents: 'box-none',
  },
  button: { width: 46, height: 46 },
  titlePill: { ...raisedPill(theme), flexShrink: 1, paddingVertical: 10, paddingHorizontal: 18 },
  title: TEXT.strong(theme),
  bottom: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  name: TEXT.cardTitle(theme),
  hint: TEXT.hint(theme),
}))
