/*
 * Lays round buttons over the map, placed by the top inset and by whether the layout is wide. They
 * keep no state: the camera hands in the bearing and the actions, and a press goes straight back
 * to it.
 */
import { StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { RoundButton } from '@/ui/buttons/RoundButton'
import { useLayout } from '@/ui/screen/layout'

import { compassPos, CONTROL_SIZE, locatePos } from '../overlayLayout'
import type { Camera } from './useCamera'

/**
 * Counts in both directions: at exactly 0.5 the north button is still hidden.
 */
const TURNED_FROM_DEGREES = 0.5

/** The way to the user's position and, while the map is turned, back to the north. */
export function MapControls({ bearing, faceNorth, locate }: Pick<Camera, 'bearing' | 'faceNorth' | 'locate'>) {
  const { top } = useSafeAreaInsets()
  const { wide } = useLayout()
  // The icon turns against the map: with a bearing of 30 it stands at 90 - 30 = 60 degrees.
  return (
    <>
      {Math.abs(bearing) > TURNED_FROM_DEGREES && (
        <RoundButton
          icon="back"
          iconSize={20}
          iconStroke={2.4}
          iconAngle={90 - bearing}
          label="Повернуть карту севером вверх"
          onPress={faceNorth}
          sinks
          style={[styles.control, compassPos(top, wide)]}
        />
      )}
      <RoundButton
        icon="locate"
        label="Показать моё положение"
        onPress={locate}
        sinks
        style={[styles.control, locatePos(top, wide)]}
      />
    </>
  )
}

const styles = StyleSheet.create({ control: { position: 'absolute', width: CONTROL_SIZE, height: CONTROL_SIZE } })
