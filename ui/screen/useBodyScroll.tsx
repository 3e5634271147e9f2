/** What all scrolling bodies of a `Screen` have in common: their paddings, and a rule at their top. */
import { type ReactNode, use, useState } from 'react'
import { type ScrollViewProps, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import { SHAPE, themedStyles } from '../theme'
import { BodyInsets } from './Screen'

/** Of the content, over 8 above, 20 at the sides and 24 below. The screen's free insets are added to its paddings. */
export type BodyStyle = StyleProp<ViewStyle & { paddingTop?: number; paddingBottom?: number }>

/** Whether content scrolled this far has left the top, so that what stands above it needs a rule. */
export const edgeVisible = (offsetY: number): boolean => offsetY > 4

/** The rule goes before the scroll view or list, the rest into its props. */
export function useBodyScroll(style: BodyStyle, onScroll?: ScrollViewProps['onScroll']) {
  const styles = useStyles()
  const [isScrolled, setScrolled] = useState(false)
  const { top = 0, bottom = 0, isUnderHeader = false } = use(BodyInsets) ?? {}
  const { paddingTop = 8, paddingBottom = 24, ...own } = StyleSheet.flatten(style) ?? {}
  const height = top + SHAPE.borderWidth
  const edge: ReactNode = (isUnderHeader || top > 0) && (
    <View
      style={[styles.edge, { height, marginBottom: -height }, top > 0 && styles.band, isScrolled && styles.visible]}
    />
  )
  const props = {
    contentContainerStyle: {
      paddingHorizontal: 20,
      ...own,
      paddingTop: top + paddingTop,
      paddingBottom: bottom + paddingBottom,
    },
    scrollEventThrottle: 32,
    onScroll: (event => {
      setScrolled(edgeVisible(event.nativeEvent.contentOffset.y))
      onScroll?.(event)
    }) satisfies ScrollViewProps['onScroll'],
  }
  return { edge, props }
}

const useStyles = themedStyles(theme => ({
  edge: { zIndex: 1, borderBottomWidth: SHAPE.borderWidth, borderColor: 'transparent', pointerEvents: 'none' },
  /** Without a header the content would show under the system's status bar. */
  band: { backgroundColor: theme.bg },
  visible: { borderColor: theme.line },
}))
