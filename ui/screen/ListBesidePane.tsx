import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Text } from '../Text'
import { SHAPE, TEXT, themedStyles } from '../theme'
import { LIST_COL_W, useLayout } from './layout'
import { Screen } from './Screen'

interface Props {
  /** The list's own `Screen`. */
  children: ReactNode
  /** What is chosen in the list, with its id as the `key`. */
  pane?: ReactNode
  /** Stands in the pane's place until something is chosen. */
  hint: string
  /** Leaves the pane out on a wide window too. */
  listOnly?: boolean
}

/** A list with the chosen entry beside it on a wide window, and alone on a narrow one. It keeps its state between the two. */
export function ListBesidePane({ children, pane, hint, listOnly = false }: Props) {
  const styles = useStyles()
  const isSplit = useLayout().wide && !listOnly
  return (
    // Each side minds the bottom edge and the keyboard by itself.
    <Screen tab fullWidth style={styles.sides}>
      <View style={isSplit ? styles.column : styles.whole}>{children}</View>
      {isSplit && <View style={styles.pane}>{pane || <Text style={styles.hint}>{hint}</Text>}</View>}
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  sides: { flexDirection: 'row' },
  whole: { flex: 1 },
  column: { width: LIST_COL_W, borderRightWidth: SHAPE.borderWidth, borderRightColor: theme.line },
  pane: { flex: 1, justifyContent: 'center' },
  hint: { ...TEXT.plain(theme), textAlign: 'center', color: theme.muted },
}))
