/** What the phone's map and the browser's have in common. */
import type { ReactNode } from 'react'

import type { MapRegion } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'

export interface MapCamera {
  /** Shows at least the whole region, north up; at once without a duration. */
  moveTo: (region: MapRegion, durationMs?: number) => void
  /** Takes back the turn and the tilt. */
  faceNorth: (durationMs: number) => void
}

export interface SurfaceProps {
  /** Read when the map is built: at first, and again when the colour scheme changes. */
  initialRegion?: MapRegion
  /** "flat" moves and zooms, "all" also turns and tilts; with "none" touches go to what lies around the map. */
  gestures?: 'none' | 'flat' | 'all'
  showsUser?: boolean
  /** How much of the map's lower edge a bar or a sheet covers: the credits of the base map stay above it. */
  coveredBottom?: number
  /** The same of the right edge. A browser's keyboard passes by the markers there. */
  coveredRight?: number
  onReady: (camera: MapCamera) => void
  /** The camera came to rest, after a gesture or a move. */
  onSettled?: (region: MapRegion) => void
  /** The user moves the map by hand. Apple's map doesn't tell. */
  onGesture?: () => void
  /** Follows each `onSettled`, in degrees clockwise from the north. */
  onHeading?: (degrees: number) => void
  onLongPress?: (point: Coordinates) => void
  /** Markers, circles and lines. */
  children?: ReactNode
}

export interface MarkerProps {
  at: Coordinates
  /** What a screen reader says. */
  label: string
  /** And what it adds. */
  accessibilityHint?: string
  /** Shown beside the marker when it is pressed or pointed at. */
  title?: string
  /** The spot of the picture that lies on the point, in fractions of its size; the centre by default. */
  anchor?: { x: number; y: number }
  zIndex?: number
  opacity?: number
  /** Android draws the picture into an image, which is costly: while false, it keeps the last one. */
  redraws?: boolean
  onPress?: () => void
  /** The picture. It takes no presses of its own. */
  children: ReactNode
}

export const CENTER = { x: 0.5, y: 0.5 }

export interface CircleProps {
  center: Coordinates
  radiusM: number
  /** Of the outline, which is one point wide. */
  color: string
  fill: string
}

export interface LineProps {
  points: Coordinates[]
  color: string
  width: number
}
