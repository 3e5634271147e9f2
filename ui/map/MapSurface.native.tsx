/*
 * Shows the phone's own map and turns its events into the callbacks of `SurfaceProps`. The camera
 * goes out through `onReady` once the map is both loaded and laid out, and `settle` reports each
 * rest that counts. `isAimed` ties the two together: until a region, a move or a touch has given
 * the map a place, a rest is reported only if a gesture caused it.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { Platform, StyleSheet } from 'react-native'
import PlatformMap, { type Details } from 'react-native-maps'

import { LACKS_ANDROID_MAPS_KEY } from '@/lib/client/config'
import { type MapRegion, pointOf } from '@/lib/geo/geometry'

import { mapColorScheme } from '../screen/statusBar'
import { useTheme } from '../theme'
import { MapNotice } from './MapNotice'
import type { SurfaceProps } from './mapTypes'

export function MapSurface(props: SurfaceProps) {
  // Without its key Android's map takes the whole app down.
  if (Platform.OS === 'android' && LACKS_ANDROID_MAPS_KEY)
    return <MapNotice>В этой сборке карта не подключена</MapNotice>
  // A component of its own, so that no map is mounted and none of its hooks run while the notice
  // stands.
  return <PhoneMap {...props} />
}

function PhoneMap(props: SurfaceProps) {
  const { initialRegion, gestures, showsUser, coveredBottom, onReady, onSettled, onGesture, onHeading, onLongPress } =
    props
  const { scheme } = useTheme()
  const map = useRef<PlatformMap>(null)
  const isAimed = useRef(initialRegion !== undefined)
  const [isLoaded, setLoaded] = useState(false)
  const [hasSize, setHasSize] = useState(false)

  // An effect event calls the newest `onReady` without being a dependency. Both flags only ever
  // turn true, so a new callback doesn't hand the camera out again.
  const start = useEffectEvent(() =>
    onReady({
      moveTo: (region, durationMs = 0) => {
        // Set before the move, because `settle` would otherwise drop the rest that this move ends
        // in.
        isAimed.current = true
        map.current?.animateToRegion(region, durationMs)
      },
      faceNorth: duration => map.current?.animateCamera({ heading: 0, pitch: 0 }, { duration }),
    }),
  )
  // Android may report a map as ready before it has a size, and throws when such a map is moved.
  useEffect(() => {
    if (isLoaded && hasSize) start()
  }, [isLoaded, hasSize])

  const settle = (region: MapRegion, { isGesture }: Details) => {
    // A map that was sent nowhere comes to rest in the ocean, at 0°, 0°.
    if (!isAimed.current && !isGesture) return
    if (isGesture) onGesture?.()
    onSettled?.(region)
    if (!onHeading) return
    // A region holds no heading, so the camera is asked for it and `onHeading` comes later than
    // `onSettled`. If the request fails, the heading goes unreported.
    map.current?.getCamera().then(
      camera => onHeading(camera.heading ?? 0),
      () => {},
    )
  }

  // With nothing covered, at 0 or undefined, the insets stay unset.
  const creditInsets = coveredBottom ? { top: 0, right: 0, bottom: coveredBottom, left: 0 } : undefined
  return (
    <PlatformMap
      ref={map}
      style={StyleSheet.absoluteFill}
      userInterfaceStyle={mapColorScheme(scheme)}
      initialRegion={initialRegion}
      scrollEnabled={gestures !== 'none'}
      zoomEnabled={gestures !== 'none'}
      rotateEnabled={gestures === 'all'}
      pitchEnabled={gestures === 'all'}
      showsUserLocation={showsUser}
      showsMyLocationButton={false}
      showsCompass={false}
      toolbarEnabled={false}
      moveOnMarkerPress={false}
      legalLabelInsets={creditInsets}
      appleLogoInsets={creditInsets}
      onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && layout.height > 0 && setHasSize(true)}
      onMapReady={() => setLoaded(true)}
      // Apple's map calls no move a gesture.
      onTouchStart={() => (isAimed.current = true)}
      onRegionChangeComplete={settle}
      onLongPress={({ nativeEvent: { coordinate } }) => onLongPress?.(pointOf(coordinate))}
    >
      {props.children}
    </PlatformMap>
  )
}
