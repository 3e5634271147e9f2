/*
 * Draws a switch whose press asks the caller for the opposite value and whose thumb slides once
 * that value arrives. A new `value` starts a run of 140 ms between 0 and 1, which the animated
 * style turns into a shift to the right. The thumb's size and path are computed from the track's
 * constants, so they follow when those change.
 */
import type { StyleProp, ViewStyle } from 'react-native'
import Animated, { useAnimatedStyle, useDerivedValue, withTiming } from 'react-native-reanimated'

import { Pressable } from '../Pressable'
import { DISABLED, filledWithInk, PRESSED, raisedPill, SHAPE, themedStyles } from '../theme'

interface ToggleProps {
  value: boolean
  onValueChange: (value: boolean) => void
  disabled?: boolean
  accessibilityLabel: string
  /**
   * Applied last, so it can override the track; a new width or height here would not change the
   * thumb or its travel.
   */
  style?: StyleProp<ViewStyle>
}

const WIDTH = 56
const HEIGHT = 32
const PADDING = 3
const THUMB = HEIGHT - 2 * (SHAPE.borderWidth + PADDING)
/**
 * Border and padding cancel out, which leaves `WIDTH - HEIGHT`, 56 - 32 = 24.
 */
const TRAVEL = WIDTH - 2 * (SHAPE.borderWidth + PADDING) - THUMB

/** The switch for something that is on or off. The thumb moves when `value` changes, not under the finger. */
export function Toggle({ value, onValueChange, disabled = false, accessibilityLabel, style }: ToggleProps) {
  const styles = useStyles()
  // The timing starts from the current position, so a value that flips halfway turns the thumb
  // around without a jump.
  const position = useDerivedValue(() => withTiming(value ? 1 : 0, { duration: 140 }))
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: position.get() * TRAVEL }] }))

  return (
    <Pressable
      role="switch"
      label={accessibilityLabel}
      aria-checked={value}
      disabled={disabled}
      hitSlop={8}
      onPress={() => onValueChange(!value)}
      style={({ pressed }) => [styles.track, value && styles.trackOn, pressed && PRESSED, disabled && DISABLED, style]}
    >
      <Animated.View style={[styles.thumb, value && styles.thumbOn, moved]} />
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  track: {
    ...raisedPill(theme),
    width: WIDTH,
    height: HEIGHT,
    justifyContent: 'center',
    padding: PADDING,
    backgroundColor: theme.bg,
  },
  trackOn: filledWithInk(theme),
  thumb: { width: THUMB, height: THUMB, borderRadius: SHAPE.radiusPill, backgroundColor: theme.ink },
  thumbOn: { backgroundColor: theme.bg },
}))
