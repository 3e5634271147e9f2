/**
 * A list row that uncovers a delete button when it is dragged to the left. Screen readers find the deletion among the
 * row's actions; in a browser the Delete key does it, which is Backspace on a Mac.
 */
import { type KeyboardEvent, type ReactNode, useEffect } from 'react'
import { Platform, View } from 'react-native'
import { Gesture, GestureDetector } from 'react-native-gesture-handler'
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import { Icon } from '../icons/Icon'
import { Pressable, RowActions } from '../Pressable'
import { PRESSED, raisedCard, themedStyles } from '../theme'
import { dropDragClicks } from './dropDragClicks'

interface SwipeToDeleteProps {
  /** Changes through the caller only: `onOpenChange` tells how a drag has ended. */
  open: boolean
  onOpenChange: (open: boolean) => void
  onDelete: () => void
  /** The row. It paints its own background, which covers the button. */
  children: ReactNode
}

const LABEL = 'Удалить уведомление'
/** How far the open row stands to the left. */
const ACTION = 84
/** A row let go further left than this opens. */
const OPEN = 20
const SPRING = { damping: 20, stiffness: 260, mass: 1 }

export function SwipeToDelete({ open, onOpenChange, onDelete, children }: SwipeToDeleteProps) {
  const styles = useStyles()
  const restX = open ? -ACTION : 0
  const offsetX = useSharedValue(restX)
  const touchX = useSharedValue(0)

  useEffect(() => {
    offsetX.set(withSpring(restX, SPRING))
  }, [offsetX, restX])

  const drag = Gesture.Pan()
    .withTestId('swipe-to-delete')
    .activeOffsetX([-12, 12])
    .failOffsetY([-14, 14])
    .onBegin(({ absoluteX }) => {
      touchX.set(absoluteX)
    })
    // The gesture's own translation leaves out the way to its start.
    .onUpdate(({ absoluteX }) => {
      offsetX.set(Math.min(0, Math.max(-ACTION, restX + absoluteX - touchX.get())))
    })
    .onEnd(() => {
      const opens = offsetX.get() < -OPEN
      offsetX.set(withSpring(opens ? -ACTION : 0, SPRING))
      if (opens !== open) scheduleOnRN(onOpenChange, opens)
    })

  const rowActions = {
    accessibilityActions: [{ name: 'delete', label: LABEL }],
    onAccessibilityAction: () => onDelete(),
  }
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: offsetX.get() }] }))
  const uncovered = useAnimatedStyle(() => ({ opacity: offsetX.get() < -2 ? 1 : 0 }))

  return (
    <View ref={dropDragClicks}>
      <Animated.View aria-hidden={!open} style={[styles.buttonPlace, uncovered]}>
        <Pressable
          label={LABEL}
          disabled={!open}
          onPress={onDelete}
          style={({ pressed }) => [styles.button, pressed && PRESSED]}
        >
          <Icon name="trash" size={22} color="#FFFFFF" />
        </Pressable>
      </Animated.View>
      <GestureDetector gesture={drag} touchAction="pan-y">
        <Animated.View
          {...rowActions}
          {...(Platform.OS === 'web' && {
            onKeyDown: ({ key }: KeyboardEvent) => /^(Delete|Backspace)$/.test(key) && onDelete(),
          })}
          style={moved}
        >
          <RowActions value={rowActions}>{children}</RowActions>
        </Animated.View>
      </GestureDetector>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  buttonPlace: { position: 'absolute', top: 2, right: 0, bottom: 2, width: 72 },
  button: {
    ...raisedCard(theme),
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.danger,
  },
}))
