import { type Ref, use } from 'react'
import {
  Platform,
  RefreshControl,
  ScrollView,
  type ScrollViewProps,
  type StyleProp,
  StyleSheet,
  type ViewStyle,
} from 'react-native'

import { Editable } from '../fields/Editable'
import { BodyInsets } from './Screen'

interface Props extends Omit<ScrollViewProps, 'style' | 'contentContainerStyle' | 'refreshControl'> {
  ref?: Ref<ScrollView>
  /** Of the content, over 20 at the sides and 24 below. The screen's free insets are added to its paddings. */
  style?: StyleProp<ViewStyle & { paddingTop?: number; paddingBottom?: number }>
  dragHidesKeyboard?: boolean
  /** Of a form: it is on its way, and its fields take no corrections. */
  busy?: boolean
  refreshing?: boolean
  /** Lets the body be pulled down to refresh. */
  onRefresh?: () => void
}

/** The scrolling body of a `Screen`. Its controls take the first tap while the keyboard is up. */
export function ScrollBody({ style, dragHidesKeyboard, busy, refreshing = false, onRefresh, ...scroll }: Props) {
  const { top = 0, bottom = 0 } = use(BodyInsets) ?? {}
  const { paddingTop = 0, paddingBottom = 24, ...own } = StyleSheet.flatten(style) ?? {}
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      // A browser takes every scroll for a drag, also its own towards the field that has just got the focus.
      keyboardDismissMode={dragHidesKeyboard && Platform.OS !== 'web' ? 'on-drag' : 'none'}
      refreshControl={onRefresh && <RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
      // A floating bar covers what a body keeps free at its end: the browser stops what takes the focus above it.
      style={Platform.OS === 'web' && ({ scrollPaddingBottom: bottom + paddingBottom } as ViewStyle)}
      contentContainerStyle={{
        paddingHorizontal: 20,
        ...own,
        paddingTop: top + paddingTop,
        paddingBottom: bottom + paddingBottom,
      }}
      {...scroll}
    >
      {busy === undefined ? (
        scroll.children
      ) : (
        <Editable busy={busy} style={{ gap: own.gap }}>
          {scroll.children}
        </Editable>
      )}
    </ScrollView>
  )
}
