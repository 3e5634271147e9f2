import { isValidElement, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { PutAside } from '@/lib/async/focus'
import { usePaneFocus } from '@/lib/device/window/usePaneFocus'

import { Editable } from '../fields/Editable'
import { Text } from '../Text'
import { SHAPE, TEXT, themedStyles } from '../theme'
import { LIST_COL_W, useLayout } from './layout'
import { Screen } from './Screen'

interface Props {
  /** The list's own `Screen`. */
  children: ReactNode
  /**
   * What is chosen in the list, with its id as the `key`: another one takes the keyboard's focus. On a narrow window it is
   * kept out of sight.
   */
  pane?: ReactNode
  /** Stands in the pane's place until something is chosen. */
  hint: string
  /** Leaves the pane out on a wide window too. */
  listOnly?: boolean
}

/** A list with the chosen entry beside it on a wide window, and alone on a narrow one. Both keep their state between the two. */
export function ListBesidePane({ children, pane, hint, listOnly = false }: Props) {
  const styles = useStyles()
  const isSplit = useLayout().wide && !listOnly
  const focusable = usePaneFocus(isValidElement(pane) ? pane.key : null)
  return (
    // Each side minds the bottom edge and the keyboard by itself.
    <Screen tab fullWidth style={styles.sides}>
      <View style={isSplit ? styles.column : styles.whole}>{children}</View>
      {(isSplit || pane) && (
        <PutAside value={!isSplit}>
          <Editable {...focusable} busy={!isSplit} style={isSplit ? styles.pane : styles.aside}>
            <View style={styles.beneathFocusRing}>{pane || <Text style={styles.hint}>{hint}</Text>}</View>
          </Editable>
        </PutAside>
      )}
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  sides: { flexDirection: 'row' },
  whole: { flex: 1 },
  column: { width: LIST_COL_W, borderRightWidth: SHAPE.borderWidth, borderRightColor: theme.line },
  pane: { flex: 1, outlineColor: theme.ink, outlineOffset: -5 },
  // A browser draws an outline beneath what lies in the element, unless that lies lower.
  beneathFocusRing: { flex: 1, justifyContent: 'center', zIndex: -1 },
  // Without a size the pane's open sheet would have none either, and its layer would lie over the page unseen.
  aside: { ...StyleSheet.absoluteFill, zIndex: -1, opacity: 0 },
  hint: { ...TEXT.plain(theme), textAlign: 'center', color: theme.muted },
}))
