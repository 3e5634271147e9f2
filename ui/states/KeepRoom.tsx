import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

interface Props {
  /** Whether the content is known by now. */
  until: boolean
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** Holds the room of what is still loading: coming late, it would move whatever is below from under the finger. */
export function KeepRoom({ until: isKnown, style, children }: Props) {
  return (
    <View aria-hidden={!isKnown} {...(!isKnown && { inert: true })} style={[style, !isKnown && styles.unseen]}>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({ unseen: { opacity: 0, pointerEvents: 'none' } })
