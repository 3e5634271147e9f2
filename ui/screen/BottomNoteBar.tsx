import type { ReactNode } from 'react'
import { View } from 'react-native'

import { useBottomInset } from '../keyboard/useKeyboard'
import { Text } from '../Text'
import { SHAPE, TEXT, themedStyles } from '../theme'

interface Props {
  /** The buttons. */
  children?: ReactNode
  /** A quiet line under the buttons. */
  note?: string
}

/** The bar at the bottom of the screens on which a meeting is made and run. */
export function BottomNoteBar({ children, note }: Props) {
  const styles = useStyles()
  const bottom = useBottomInset()
  return (
    <View style={[styles.bar, { paddingBottom: Math.max(bottom, 16) + 4 }]}>
      {children}
      {!!note && <Text style={styles.note}>{note}</Text>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  bar: {
    gap: 10,
    paddingTop: 14,
    paddingHorizontal: 20,
    borderTopWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.bg,
  },
  note: { ...TEXT.hint(theme), textAlign: 'center', lineHeight: 16 },
}))
