import type { ReactNode } from 'react'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { Text } from '../Text'
import { Fonts, SHAPE, themedStyles, Type } from '../theme'

interface Props {
  /** The buttons. */
  children?: ReactNode
  /** A quiet line under the buttons. */
  note?: string
}

/** The bar at the bottom of the screens on which a meeting is made and run. */
export function BottomNoteBar({ children, note }: Props) {
  const styles = useStyles()
  const { bottom } = useSafeAreaInsets()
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
  note: {
    textAlign: 'center',
    fontFamily: Fonts.semiBold,
    fontSize: Type.label,
    lineHeight: 16,
    color: theme.muted,
  },
}))
