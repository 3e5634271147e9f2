/*
 * Draws a dot where the browser says the user is, and nothing while there is no position. The
 * effect starts one watch on mounting and hands its stop function to React for unmounting; in
 * between, points and nulls arrive through `setPosition`.
 */
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { followPosition } from '@/lib/device/location/position.web'
import { pointOf } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'

import { SHAPE } from '../../theme'
import { Marker } from '../layers'

/** Follows the position from the moment the user allows it, and never asks: a phone's map doesn't either. */
function watchAllowedPosition(onPosition: (point: Coordinates | null) => void): () => void {
  const watching = new AbortController()
  const { signal } = watching
  let stopFollowing = () => {}

  const follow = ({ state }: PermissionStatus) => {
    // Each change of the permission comes through here, so the former watch ends before another
    // begins; otherwise two would report side by side.
    stopFollowing()
    // The query may answer after the dot has gone. Without this check a watch would then start
    // that nobody stops.
    if (signal.aborted) return
    if (state !== 'granted') return onPosition(null)
    stopFollowing = followPosition(({ coords }) => onPosition(pointOf(coords)))
  }
  const start = async () => {
    const permission = await navigator.permissions.query({ name: 'geolocation' })
    permission.addEventListener('change', () => follow(permission), { signal })
    follow(permission)
  }
  // In a browser that lacks the query or rejects it, the position stays null and no dot appears.
  start().catch(() => {})

  return () => {
    watching.abort()
    stopFollowing()
  }
}

export function UserDot() {
  const [position, setPosition] = useState<Coordinates | null>(null)
  useEffect(() => watchAllowedPosition(setPosition), [])
  if (!position) return null
  return (
    <Marker at={position} label="Вы здесь" zIndex={-1}>
      <View style={styles.dot} />
    </Marker>
  )
}

const styles = StyleSheet.create({
  // The blue that people know from every map, in both schemes.
  dot: {
    width: 18,
    height: 18,
    borderRadius: SHAPE.radiusPill,
    borderWidth: 3,
    borderColor: '#FFFFFF',
    backgroundColor: '#1A73E8',
    boxShadow: '0 0 0 6px rgba(26,115,232,0.2)',
  },
})
