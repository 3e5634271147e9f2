/** A small looping picture of what a tour card explains. It plays while its screen has the focus. */
import type { ComponentType } from 'react'
import { AccessibilityInfo, View } from 'react-native'
import { Easing, ReduceMotion, type SharedValue, useSharedValue, withRepeat, withTiming } from 'react-native-reanimated'

import { useWhileFocused } from '@/lib/async/focus'
import { hardShadow, outlinedCard, SHAPE, themedStyles, useTheme } from '@/ui/theme'

import type { DemoKind } from './cards'
import { BillDemo } from './demos/BillDemo'
import { ChatDemo } from './demos/ChatDemo'
import { CheckinDemo } from './demos/CheckinDemo'
import { CircleDemo } from './demos/CircleDemo'
import { JoinDemo } from './demos/JoinDemo'
import type { DemoProps } from './demos/motion'
import { ReputationDemo } from './demos/ReputationDemo'

const LOOP_MS = 5200
/** Shown to those who want less motion: by then every demo has told its story. */
const STILL = 0.62

const DEMOS: Record<DemoKind, ComponentType<DemoProps>> = {
  join: JoinDemo,
  checkin: CheckinDemo,
  reputation: ReputationDemo,
  chat: ChatDemo,
  bill: BillDemo,
  circle: CircleDemo,
}

export function TourDemo({ kind }: { kind: DemoKind }) {
  const styles = useStyles()
  const theme = useTheme()
  const progress = useLoop()
  const Demo = DEMOS[kind]
  return (
    // Only a picture: a browser neither finds nor selects its words, which are pale while they fade.
    <View aria-hidden {...{ inert: true }} style={styles.frame}>
      {Demo && <Demo progress={progress} theme={theme} />}
    </View>
  )
}

/** Runs from 0 to 1 again and again while the screen has the focus, and stands at 0 otherwise. */
function useLoop(): SharedValue<number> {
  const progress = useSharedValue(0)
  useWhileFocused(() => {
    let left = false
    void AccessibilityInfo.isReduceMotionEnabled().then(reduced => {
      if (!left) progress.set(reduced ? STILL : loop())
    })
    return () => {
      left = true
      progress.set(0)
    }
  })
  return progress
}

function loop(): number {
  // The animations' own answer to "reduce motion" is as old as the app's start.
  const reduceMotion = ReduceMotion.Never
  const run = withTiming(1, { duration: LOOP_MS, easing: Easing.linear, reduceMotion })
  return withRepeat(run, -1, false, undefined, reduceMotion)
}

const useStyles = themedStyles(theme => ({
  frame: {
    ...outlinedCard(theme),
    gap: 10,
    padding: 16,
    overflow: 'hidden',
    pointerEvents: 'none',
    backgroundColor: theme.surface,
    ...hardShadow(theme, SHAPE.shadow.card),
  },
}))
