import type { Ref } from 'react'
import { Platform, RefreshControl, ScrollView, type ScrollViewProps, type ViewStyle } from 'react-native'

import { Editable } from '../fields/Editable'
import { type BodyStyle, useBodyScroll } from './useBodyScroll'

interface Props extends Omit<ScrollViewProps, 'style' | 'contentContainerStyle' | 'refreshControl'> {
  ref?: Ref<ScrollView>
  style?: BodyStyle
  dragHidesKeyboard?: boolean
  /** Of a form: it is on its way, and its fields take no corrections. */
  busy?: boolean
  refreshing?: boolean
  /** Lets the body be pulled down to refresh. */
  onRefresh?: () => void
}

/** The scrolling body of a `Screen`. Its controls take the first tap while the keyboard is up. */
export function ScrollBody({ style, dragHidesKeyboard, busy, refreshing = false, onRefresh, ...scroll }: Props) {
  const { edge, props } = useBodyScroll(style, scroll.onScroll)
  const { gap, paddingBottom } = props.contentContainerStyle
  return (
    <>
      {edge}
      <ScrollView
        keyboardShouldPersistTaps="handled"
        // A browser takes every scroll for a drag, also its own towards the field that has just got the focus.
        keyboardDismissMode={dragHidesKeyboard && Platform.OS !== 'web' ? 'on-drag' : 'none'}
        refreshControl={onRefresh && <RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
        // A floating bar covers what a body keeps free at its end: the browser stops what takes the focus above it.
        style={Platform.OS === 'web' && ({ scrollPaddingBottom: paddingBottom } as ViewStyle)}
        {...scroll}
        {...props}
      >
        {busy === undefined ? (
          scroll.children
        ) : (
          <Editable busy={busy} style={{ gap }}>
            {scroll.children}
          </Editable>
        )}
      </ScrollView>
    </>
  )
}
