/** What is drawn on a map. Whatever lies off the globe is left out. */
import { useEffect, useRef, useState } from 'react'
import { View } from 'react-native'
import {
  Circle as PlatformCircle,
  type LatLng,
  type MapMarker,
  Marker as PlatformMarker,
  Polyline,
} from 'react-native-maps'

import { isOnGlobe } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'

import { CENTER, type CircleProps, type LineProps, type MarkerProps } from './mapTypes'

const latLng = ({ lat, lng }: Coordinates): LatLng => ({ latitude: lat, longitude: lng })

export function Marker({ at, label, anchor = CENTER, redraws = true, onPress, children, ...look }: MarkerProps) {
  const [size, setSize] = useState({ width: 0, height: 0 })
  const marker = useRef<MapMarker>(null)
  // By itself Android makes a new image only for a new size: react-native-maps/react-native-maps#5905
  const picture = redraws ? children : null
  useEffect(() => marker.current?.redraw(), [picture])
  if (!isOnGlobe(at)) return null
  return (
    <PlatformMarker
      {...look}
      ref={marker}
      coordinate={latLng(at)}
      accessibilityLabel={label}
      anchor={anchor}
      // iOS knows no anchor: it centres the picture and shifts it by points.
      centerOffset={{ x: (CENTER.x - anchor.x) * size.width, y: (CENTER.y - anchor.y) * size.height }}
      tracksViewChanges={redraws}
      onPress={onPress && (() => onPress())}
    >
      <View collapsable={false} onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}>
        {children}
      </View>
    </PlatformMarker>
  )
}

export function Circle({ center, radiusM, color, fill }: CircleProps) {
  if (!isOnGlobe(center)) return null
  return (
    <PlatformCircle center={latLng(center)} radius={radiusM} strokeWidth={1} strokeColor={color} fillColor={fill} />
  )
}

export function Line({ points, color, width }: LineProps) {
  return <Polyline coordinates={points.filter(isOnGlobe).map(latLng)} strokeColor={color} strokeWidth={width} />
}
