/**
 * The app's map, in the theme's colours. Its children are the `Marker`, `Circle` and `Line` of `layers`:
 *
 *   <MapView ref={camera} initialRegion={regionAt(place, 0.01)} onSettled={setRegion} style={styles.map}>
 *     <PinMarker at={place} title={place.name} />
 *   </MapView>
 */
import { type Ref, useImperativeHandle, useRef, useState } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'

import { isOnGlobe, type MapRegion, pointOf } from '@/lib/geo/geometry'

import { themedStyles, useTheme } from '../theme'
import { MapSurface } from './MapSurface'
import type { MapCamera, SurfaceProps } from './mapTypes'

interface Props extends Omit<SurfaceProps, 'onReady'> {
  /** A move that is asked for before the map is ready waits for it; a later one takes its place. */
  ref?: Ref<MapCamera>
  /** Also after the map was built anew. */
  onReady?: () => void
  /** Without one the map fills the room it is given. */
  style?: StyleProp<ViewStyle>
}

/** Android takes the colour scheme only when a map is built, so a new scheme gets a new map. */
export function MapView(props: Props) {
  return <MapInScheme key={useTheme().scheme} {...props} />
}

/** Maps throw when they are sent off the globe. */
const canShow = (region: MapRegion): boolean =>
  isOnGlobe(pointOf(region)) && region.latitudeDelta > 0 && region.longitudeDelta > 0

function MapInScheme({ ref, initialRegion, gestures = 'flat', onReady, style, ...surface }: Props) {
  const styles = useStyles()
  const [firstRegion] = useState(initialRegion && canShow(initialRegion) ? initialRegion : undefined)
  const camera = useRef<MapCamera>(null)
  const waitingMove = useRef<Parameters<MapCamera['moveTo']>>(null)

  useImperativeHandle(ref, () => ({
    moveTo: (region, durationMs) => {
      if (!canShow(region)) return
      if (camera.current) camera.current.moveTo(region, durationMs)
      else waitingMove.current = [region, durationMs]
    },
    faceNorth: durationMs => camera.current?.faceNorth(durationMs),
  }))

  const start = (ready: MapCamera) => {
    camera.current = ready
    if (waitingMove.current) ready.moveTo(...waitingMove.current)
    waitingMove.current = null
    onReady?.()
  }

  return (
    <View style={[styles.ground, style ?? styles.filling, gestures === 'none' && styles.still]}>
      <MapSurface {...surface} initialRegion={firstRegion} gestures={gestures} onReady={start} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  ground: { overflow: 'hidden', backgroundColor: theme.panel },
  filling: { flex: 1 },
  still: { pointerEvents: 'none' },
}))
