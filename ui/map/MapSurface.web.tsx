/*
 * Shows the map in a browser, with a library that is loaded only once the surface has a size. An
 * effect opens the map in the container, connects its events to the callbacks and hands out the
 * camera; its cleanup removes the map again. The opened map is kept in state, and the children are
 * drawn through a portal into its canvas container, with `ShownMap` telling them which map they
 * are on. If opening fails, a notice takes the place of it all until `failed` is cleared.
 */
import type { Map as LibreMap } from 'maplibre-gl'
import { type CSSProperties, useEffect, useEffectEvent, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native'

import { useOffline, useRefetchOnResume } from '@/lib/client/network'
import type { Coordinates } from '@/lib/records'

import { Text } from '../Text'
import { TEXT, themedStyles, Type, useTheme } from '../theme'
import { cameraOf, regionOf } from './browser/camera'
import { creditsOf } from './browser/ground'
import { watchLongPress } from './browser/longPress'
import { ShownMap } from './browser/projection'
import { UserDot } from './browser/UserDot'
import { MapNotice } from './MapNotice'
import type { SurfaceProps } from './mapTypes'

/** Clipped, not hidden: the browser would scroll to a marker that takes the focus beyond the edge. */
const CONTAINER: CSSProperties = { position: 'absolute', inset: 0, overflow: 'clip', isolation: 'isolate' }

/** Outside the component: the React Compiler gives up on one that holds an `import()`. */
const loadLibrary = () => import('./browser/openMap')

export function MapSurface(props: SurfaceProps) {
  const { initialRegion, gestures, showsUser, onReady, onSettled, onHeading, onLongPress } = props
  const { coveredBottom = 0, coveredRight = 0 } = props
  const gesture = useEffectEvent(() => props.onGesture?.())
  const styles = useStyles()
  const { scheme } = useTheme()
  const offline = useOffline()
  const container = useRef<HTMLDivElement>(null)
  const [hasSize, setHasSize] = useState(false)
  const [map, setMap] = useState<LibreMap | null>(null)
  const [failed, setFailed] = useState(false)
  const [credits, setCredits] = useState('')

  // Effect events keep the callbacks out of the opening effect's dependencies: a parent that
  // passes new functions on each render would otherwise have the map built anew each time.
  const start = useEffectEvent((opened: LibreMap) => onReady(cameraOf(opened)))
  const longPress = useEffectEvent((point: Coordinates) => onLongPress?.(point))
  const settle = useEffectEvent((moved: LibreMap) => {
    onSettled?.(regionOf(moved))
    onHeading?.(moved.getBearing())
  })

  // A change in any dependency closes the map and opens another. `initialRegion` is compared by
  // identity, so the caller has to keep the same object between renders, as `MapView` does in its
  // state.
  useEffect(() => {
    if (!hasSize || failed) return
    let isClosed = false
    let close = () => {}
    const open = async () => {
      const { openMap } = await loadLibrary()
      // The cleanup may have run while the library was loading, when `close` still did nothing.
      // Going on would open a map that nobody removes.
      if (isClosed || !container.current) return
      const opened = openMap(container.current, { initialRegion, gestures, scheme })
      close = () => opened.remove()
      // A move that cuts another short ends that one first: the camera is at rest only if nothing follows.
      opened.on('moveend', () => queueMicrotask(() => !isClosed && !opened.isMoving() && settle(opened)))
      // Moves that the user's input begins carry the browser's event; those made in code have none
      // and are not gestures.
      opened.on('movestart', event => event.originalEvent && gesture())
      opened.on('sourcedata', event => event.sourceDataType === 'metadata' && setCredits(creditsOf(opened)))
      watchLongPress(opened, point => longPress(point))
      setMap(opened)
      start(opened)
    }
    // Takes a failed download as well as anything thrown while the map is opened.
    open().catch(() => setFailed(true))
    return () => {
      isClosed = true
      close()
    }
  }, [hasSize, failed, initialRegion, gestures, scheme])
  // A retry is offered only after a failure. Clearing `failed` brings the container back and runs
  // the opening effect again.
  useRefetchOnResume(failed ? () => setFailed(false) : undefined)

  const fit = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    // A surface that shrinks to nothing keeps its map: `hasSize` never returns to false.
    if (layout.width === 0 || layout.height === 0) return
    setHasSize(true)
    // The map remembers the size it last drew at, so a layout event that changes nothing causes no
    // resize.
    if (map && (map.transform.width !== layout.width || map.transform.height !== layout.height)) map.resize()
  }

  if (failed) {
    // A page that is reloaded without a network is gone.
    const hint = offline ? 'Она появится, когда вернётся сеть' : 'Обновите страницу'
    return <MapNotice>{`Карта не загрузилась. ${hint}`}</MapNotice>
  }
  return (
    <View style={StyleSheet.absoluteFill} onLayout={fit}>
      <div ref={container} style={CONTAINER} />
      {map &&
        createPortal(
          <ShownMap value={{ map, coveredRight }}>
            {showsUser && <UserDot />}
            {props.children}
          </ShownMap>,
          map.getCanvasContainer(),
        )}
      {credits !== '' && (
        <Text style={[styles.credits, { bottom: coveredBottom, right: coveredRight }]}>{credits}</Text>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  credits: {
    ...TEXT.caption(theme),
    position: 'absolute',
    paddingHorizontal: 6,
    fontSize: Type.micro,
    backgroundColor: theme.panel,
  },
}))
