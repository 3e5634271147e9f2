/**
 * What is drawn on a map. Whatever lies off the globe is left out. These are elements of the page over the map's
 * canvas: they need no base map, and a drag that begins on them moves the map.
 */
import { type CSSProperties, type SVGProps, useRef } from 'react'
import { View } from 'react-native'

import { isOnGlobe, pointAway } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'

import { Pressable } from '../Pressable'
import { useOnlyInSight, useProjection } from './browser/projection'
import { CENTER, type CircleProps, type LineProps, type MarkerProps } from './mapTypes'

/**
 * Starts each layer at the map's own top left corner, from which `project` counts its pixels, so
 * these need no further offset.
 */
const AT_CORNER: CSSProperties = { position: 'absolute', top: 0, left: 0 }
/**
 * Headings 0, 5, 10 and so on to 360. The last repeats the first because a polyline doesn't close
 * itself: with 72 the outline would have a gap.
 */
const RING_HEADINGS = Array.from({ length: 73 }, (_, step) => step * 5)

/**
 * The check stands outside `PlacedMarker` because hooks can't follow an early return.
 */
export const Marker = (props: MarkerProps) => (isOnGlobe(props.at) ? <PlacedMarker {...props} /> : null)

function PlacedMarker(props: MarkerProps) {
  const { at, label, title, anchor = CENTER, zIndex = 0, opacity, onPress, children } = props
  const element = useOnlyInSight()
  // A changed `at` or `anchor` comes with a new function, which makes the layout effect place the
  // marker again before the browser paints.
  useProjection(project => {
    const { x, y } = project(at)
    // Percentages count from the element's own size, so nothing has to be measured. A point at
    // 100, 50 with the anchor { x: 0.5, y: 1 } gives 100px, 50px and then -50%, -100%: the middle
    // of the lower edge lies on the point.
    const place = `translate(${x}px, ${y}px) translate(${-anchor.x * 100}%, ${-anchor.y * 100}%)`
    element.current?.style.setProperty('transform', place)
  })
  return (
    // One level up, to lie over circles and lines.
    <div ref={element} title={title} style={{ ...AT_CORNER, width: 'max-content', zIndex: zIndex + 1, opacity }}>
      {onPress ? (
        <Pressable label={label} accessibilityHint={props.accessibilityHint} onPress={() => onPress()}>
          {children}
        </Pressable>
      ) : (
        <View role="img" aria-label={label}>
          {children}
        </View>
      )}
    </div>
  )
}

export function Circle({ center, radiusM, color, fill }: CircleProps) {
  if (!isOnGlobe(center)) return null
  return (
    <Shape through={RING_HEADINGS.map(heading => pointAway(center, radiusM, heading))} stroke={color} fill={fill} />
  )
}

export function Line({ points, color, width }: LineProps) {
  return <Shape through={points} stroke={color} strokeWidth={width} fill="none" />
}

function Shape({ through, ...paint }: { through: Coordinates[] } & SVGProps<SVGPolylineElement>) {
  const outline = useRef<SVGPolylineElement>(null)
  useProjection(project => {
    // Corners off the globe drop out one by one, and the line then joins their neighbours
    // directly.
    const corners = through.filter(isOnGlobe).map(project)
    outline.current?.setAttribute('points', corners.map(({ x, y }) => `${x},${y}`).join(' '))
  })
  return (
    <svg aria-hidden width="100%" height="100%" style={{ ...AT_CORNER, pointerEvents: 'none' }}>
      <polyline ref={outline} strokeLinecap="round" strokeLinejoin="round" {...paint} />
    </svg>
  )
}
