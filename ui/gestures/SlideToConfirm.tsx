/**
 * Asks for a drag across a whole track before a step that cannot be undone. Screen readers confirm by activating the
 * track, the keyboard in a browser by Enter or the space bar.
 */
import type { KeyboardEvent, MouseEvent } from 'react'
import { Platform, View } from 'react-native'
import { Gesture, GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler'
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import { ForwardIcon } from '../icons/ForwardIcon'
import { Text } from '../Text'
import { Fonts, outlinedPill, SHAPE, themedStyles, Type, useTheme } from '../theme'

const inBrowser = Platform.OS === 'web'

interface SlideToConfirmProps {
  label: string
  onConfirm: () => void
  disabled?: boolean
}

const HEIGHT = 54
const KNOB = 48
/** Between the edge of the track and the knob. */
const MARGIN = (HEIGHT - KNOB) / 2
/** Let go so close to the end, the knob counts as there. */
const NEAR_END = 6

export function SlideToConfirm({ label, onConfirm, disabled = false }: SlideToConfirmProps) {
  const theme = useTheme()
  const styles = useStyles()
  const travel = useSharedValue(0)
  const offsetX = useSharedValue(0)
  const touchX = useSharedValue(0)

  const drag = Gesture.Pan()
    .withTestId('slide-to-confirm')
    .enabled(!disabled)
    .minDistance(1)
    .onBegin(({ absoluteX }) => {
      touchX.set(absoluteX)
    })
    .onUpdate(({ absoluteX }) => {
      offsetX.set(Math.min(travel.get(), Math.max(0, absoluteX - touchX.get())))
    })
    .onEnd((_event, finished) => {
      const confirmed = finished && travel.get() > 0 && offsetX.get() >= travel.get() - NEAR_END
      offsetX.set(confirmed ? travel.get() : withSpring(0, { overshootClamping: true }))
      if (confirmed) scheduleOnRN(onConfirm)
    })

  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: offsetX.get() }] }))
  const faded = useAnimatedStyle(() => ({ opacity: travel.get() ? 1 - offsetX.get() / travel.get() : 1 }))

  const confirm = () => {
    if (!disabled) onConfirm()
  }

  return (
    // Android hears no gestures in a dialog's window unless something in it asks for them.
    <GestureHandlerRootView style={styles.root}>
      <View
        accessible
        role="button"
        aria-label={label}
        aria-disabled={disabled}
        accessibilityHint="Сдвиньте вправо до конца. С озвучкой — двойное нажатие."
        accessibilityActions={[{ name: 'activate' }]}
        onAccessibilityAction={confirm}
        {...(inBrowser && {
          tabIndex: 0,
          onKeyDown: (event: KeyboardEvent) => {
            if (event.key !== 'Enter' && event.key !== ' ') return
            event.preventDefault()
            if (!event.repeat) confirm()
          },
          // Screen readers click without a pointer; whoever has one is to slide.
          onClick: ({ detail }: MouseEvent) => detail === 0 && confirm(),
        })}
        onLayout={({ nativeEvent }) => travel.set(Math.max(0, nativeEvent.layout.width - HEIGHT))}
        style={[styles.track, disabled && styles.disabled]}
      >
        <Animated.View style={[styles.labelPlace, faded]}>
          <Text numberOfLines={2} style={styles.label}>
            {label}
          </Text>
        </Animated.View>
        <GestureDetector gesture={drag} touchAction="pan-y">
          <Animated.View style={[styles.knob, moved]}>
            <ForwardIcon size={20} color={theme.btnInk} />
          </Animated.View>
        </GestureDetector>
      </View>
    </GestureHandlerRootView>
  )
}

const useStyles = themedStyles(theme => ({
  // Without a style of ours it would fill its parent.
  root: { flexShrink: 0 },
  track: {
    ...outlinedPill(theme),
    height: HEIGHT,
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: theme.surface,
    outlineColor: theme.ink,
    outlineOffset: 3,
  },
  disabled: { opacity: 0.5 },
  labelPlace: { paddingHorizontal: HEIGHT, pointerEvents: 'none' },
  label: {
    textAlign: 'center',
    fontFamily: Fonts.bold,
    fontSize: Type.bodyStrong,
    // Two lines of large type still fit the track.
    lineHeight: 18,
    color: theme.muted,
  },
  knob: {
    ...outlinedPill(theme),
    position: 'absolute',
    left: MARGIN - SHAPE.borderWidth,
    width: KNOB,
    height: KNOB,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.btn,
  },
}))
