/** A message that follows the finger to the right; far enough, and letting go answers it. */
import { createContext, type ReactNode, use, useState } from 'react'
import { View } from 'react-native'
import { Gesture, GestureDetector } from 'react-native-gesture-handler'
import Animated, {
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import { useLatest } from '@/lib/async/useLatest'

import { dropDragClicks } from '../gestures/dropDragClicks'
import { Icon } from '../icons/Icon'
import { outlinedPill, themedStyles, useTheme } from '../theme'

/** From here on the drag is a reply, even if the finger goes back. */
const TRIGGER = 56
/** How far the message follows. */
const LIMIT = 84
const BADGE_SIZE = 30
const SPRING = { damping: 20, stiffness: 260, mass: 1 }

interface Props {
  onReply: () => void
  enabled?: boolean
  children: ReactNode
}

const MessageContext = createContext<ReactNode>(null)
const Message = () => use(MessageContext)

/**
 * A list reuses the row for other messages while it scrolls. They reach their place by a context, past the gesture and
 * the animated view, which would otherwise be set up again for each.
 */
export function SwipeToReply({ onReply, enabled = true, children }: Props) {
  const reply = useLatest(onReply)
  return (
    <MessageContext value={children}>
      <Slider onReply={reply} enabled={enabled} />
    </MessageContext>
  )
}

function Slider({ onReply, enabled }: Required<Omit<Props, 'children'>>) {
  const offsetX = useSharedValue(0)
  const touchX = useSharedValue(0)
  const isArmed = useSharedValue(false)
  // Most rows are never dragged, and a hidden badge in each slows the list down.
  const [wasDragged, setWasDragged] = useState(false)

  const drag = Gesture.Pan()
    .withTestId('swipe-to-reply')
    .enabled(enabled)
    .activeOffsetX(20)
    .failOffsetY([-12, 12])
    .onBegin(({ absoluteX }) => {
      touchX.set(absoluteX)
    })
    .onStart(() => scheduleOnRN(setWasDragged, true))
    // The gesture's own translation leaves out the way to its start.
    .onUpdate(({ absoluteX }) => {
      offsetX.set(Math.max(0, Math.min(LIMIT, absoluteX - touchX.get())))
      if (offsetX.get() >= TRIGGER) isArmed.set(true)
    })
    .onEnd(() => {
      if (isArmed.get()) scheduleOnRN(onReply)
      isArmed.set(false)
      offsetX.set(withSpring(0, SPRING))
    })

  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: offsetX.get() }] }))

  return (
    <View ref={dropDragClicks}>
      {wasDragged && <Badge offsetX={offsetX} />}
      <GestureDetector gesture={drag} touchAction="pan-y">
        <Animated.View style={moved}>
          <Message />
        </Animated.View>
      </GestureDetector>
    </View>
  )
}

function Badge({ offsetX }: { offsetX: SharedValue<number> }) {
  const styles = useStyles()
  const { ink } = useTheme()
  const uncovered = useAnimatedStyle(() => {
    const progress = interpolate(offsetX.get(), [8, TRIGGER], [0, 1], 'clamp')
    return { opacity: progress, transform: [{ scale: 0.7 + 0.3 * progress }] }
  })
  return (
    <Animated.View style={[styles.badge, uncovered]}>
      <Icon name="reply" size={16} color={ink} />
    </Animated.View>
  )
}

const useStyles = themedStyles(theme => ({
  badge: {
    ...outlinedPill(theme),
    position: 'absolute',
    top: '50%',
    left: 16,
    width: BADGE_SIZE,
    height: BADGE_SIZE,
    marginTop: -BADGE_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
}))
