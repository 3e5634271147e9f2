/** The moves that the demos are made of, all following one progress from 0 to 1 on the UI thread. */
import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import Animated, { interpolate, type SharedValue, useAnimatedStyle } from 'react-native-reanimated'

import type { Theme } from '@/ui/theme'

export interface DemoProps {
  progress: SharedValue<number>
  theme: Theme
}

type Span = readonly [from: number, to: number]

interface MoveProps {
  progress: SharedValue<number>
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

interface MovingProps extends MoveProps {
  /** The points of the progress that the values below belong to. Between them they change evenly. */
  at: readonly number[]
  opacity?: readonly number[]
  scale?: readonly number[]
  offsetY?: readonly number[]
}

export function Moving({ progress, at, opacity, scale, offsetY, style, children }: MovingProps) {
  const moved = useAnimatedStyle(() => {
    const valueOf = (values: readonly number[] | undefined, still: number) =>
      values ? interpolate(progress.get(), at, values, 'clamp') : still
    return {
      opacity: valueOf(opacity, 1),
      transform: [{ translateY: valueOf(offsetY, 0) }, { scale: valueOf(scale, 1) }],
    }
  })
  return <Animated.View style={[style, moved]}>{children}</Animated.View>
}

/** Comes up from a little below its place. */
export function RiseIn({ over, ...move }: MoveProps & { over: Span }) {
  return <Moving {...move} at={over} opacity={[0, 1]} offsetY={[10, 0]} />
}

interface CrossFadeProps extends Omit<MoveProps, 'children'> {
  over: Span
  from: ReactNode
  /** Lies over `from`, which alone decides the size. */
  to: ReactNode
}

export function CrossFade({ progress, over, from, to, style }: CrossFadeProps) {
  return (
    <View style={style}>
      <Moving progress={progress} at={over} opacity={[1, 0]}>
        {from}
      </Moving>
      <Moving progress={progress} at={over} opacity={[0, 1]} style={styles.onTop}>
        {to}
      </Moving>
    </View>
  )
}

const styles = StyleSheet.create({ onTop: { position: 'absolute', top: 0, left: 0, right: 0 } })
