/*
 * Draws the seek bar of the loaded post, either with times at its sides or as a thin line. A drag
 * runs through `useScrubbing`, which keeps the second under the finger and seeks on release. Keys
 * and screen reader actions take another path and skip by a fixed step at once. While a finger is
 * down, its second replaces the playing position in all that is shown.
 */
import type { KeyboardEvent } from 'react'
import { View } from 'react-native'

import { Text } from '@/ui/Text'
import { outlinedPill, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { SKIP_SEC, skipNews } from '../player/engine'
import { playbackClock } from '../player/texts'
import { useScrubbing } from './useScrubbing'

/** How high the line is for a finger. */
export const LINE_HIT = 24
const LINE_HEIGHT = 3

/** By a screen reader's action, or by key. */
const SKIPS: Partial<Record<string, number>> = {
  increment: SKIP_SEC,
  decrement: -SKIP_SEC,
  ArrowRight: SKIP_SEC,
  ArrowLeft: -SKIP_SEC,
}
/**
 * These names have to match keys of `SKIPS`, through which `skipBy` looks them up.
 */
const ACTIONS = [{ name: 'increment' }, { name: 'decrement' }]

/**
 * Gets every key that is pressed on the bar, so names outside the table, such as Tab, must do
 * nothing.
 */
function skipBy(name: string): void {
  const seconds = SKIPS[name]
  if (seconds) skipNews(seconds)
}

/**
 * Typed as a bare `object`, so that spreading it adds no prop for the types of `View` to check.
 */
const KEYS: object = { onKeyDown: ({ key }: KeyboardEvent) => skipBy(key) }

interface Props {
  position: number
  /**
   * In seconds, and 0 while it is not known: the bar then stays empty, refuses drags and shows
   * dashes for the length.
   */
  duration: number
  /** "full" has the times on its sides; "line" runs along the mini player. */
  variant?: 'full' | 'line'
  /** The second under the finger, and null when it is gone. */
  onPreview?: (second: number | null) => void
}

export function NewsScrubber({ position, duration, variant = 'full', onPreview }: Props) {
  const styles = useStyles()
  const { bar, touch, dragged } = useScrubbing(duration, onPreview)
  const isFull = variant === 'full'
  // Compared with null, because second 0 is a valid place for the finger.
  const isDragged = dragged !== null
  const second = dragged ?? position
  // A position past the end is held at 100%, and an unknown duration gives 0% instead of a
  // division by zero. At 60 of 240 seconds the share is 25%.
  const share = `${duration > 0 ? Math.min(1, second / duration) * 100 : 0}%` as const

  const slider = (
    <View
      ref={bar}
      {...touch}
      {...KEYS}
      accessible
      tabIndex={0}
      role="slider"
      aria-label="Перемотка озвучки"
      aria-valuemin={0}
      aria-valuemax={Math.round(duration)}
      aria-valuenow={Math.round(second)}
      aria-valuetext={playbackClock(second)}
      accessibilityActions={ACTIONS}
      onAccessibilityAction={({ nativeEvent }) => skipBy(nativeEvent.actionName)}
      style={[styles.area, isFull ? styles.fullArea : styles.lineArea]}
    >
      <View style={styles.rail}>
        <View style={isFull ? styles.fullTrack : styles.lineTrack}>
          <View style={[styles.fill, !isFull && styles.lineFill, { width: share }]} />
        </View>
        {(isFull || isDragged) && <View style={[styles.thumb, isFull && isDragged && styles.held, { left: share }]} />}
      </View>
    </View>
  )
  if (!isFull) return slider
  return (
    <View style={styles.row}>
      <Text style={styles.time}>{playbackClock(second)}</Text>
      {slider}
      <Text style={styles.time}>{duration > 0 ? playbackClock(duration) : '–:––'}</Text>
    </View>
  )
}

/**
 * `lineArea` is 24 high for the finger but takes up only 3 in the layout: 24 − 12 above − 9 below,
 * the height of the line itself. Change its margins and padding together. The thumbs are pulled
 * left by half their width, 7 of 14 and 10 of 20, so their centre marks the second. `rail` takes
 * no touches, which leaves them all to the slider around it.
 */
const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  time: { ...TEXT.caption(theme), minWidth: 32, textAlign: 'center', fontVariant: ['tabular-nums'] },
  area: { cursor: 'pointer', userSelect: 'none', outlineColor: theme.ink },
  fullArea: { flex: 1, height: 32, justifyContent: 'center' },
  lineArea: {
    height: LINE_HIT,
    paddingTop: LINE_HIT / 2,
    marginTop: -LINE_HIT / 2,
    marginBottom: LINE_HEIGHT - LINE_HIT / 2,
  },
  rail: { justifyContent: 'center', pointerEvents: 'none' },
  fullTrack: { height: 4, overflow: 'hidden', borderRadius: SHAPE.radiusPill, borderWidth: 1, borderColor: theme.line },
  lineTrack: { height: LINE_HEIGHT, backgroundColor: theme.scheme === 'dark' ? theme.shadow : theme.line },
  fill: { height: '100%', backgroundColor: theme.ink },
  lineFill: { backgroundColor: theme.fillStrong },
  thumb: {
    ...outlinedPill(theme),
    position: 'absolute',
    width: 14,
    height: 14,
    marginLeft: -7,
    backgroundColor: theme.fillStrong,
  },
  held: { width: 20, height: 20, marginLeft: -10 },
}))
