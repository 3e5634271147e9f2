/** A view that lies over a whole page for a while. Neither keyboard nor screen reader reaches the page beneath it. */
import { type ReactNode, useEffect, useRef } from 'react'
import { AccessibilityInfo, Platform, StyleSheet, View, type ViewProps } from 'react-native'

import { useLatest } from '@/lib/async/useLatest'
import { useFocusReturn } from '@/lib/device/window/useFocusReturn'

import { themedStyles } from '../theme'

const inBrowser = Platform.OS === 'web'

interface CoverableProps {
  /** A `Cover`, or nothing while the page lies open. */
  cover: ReactNode
  children: ReactNode
}

export function Coverable({ cover, children }: CoverableProps) {
  const isCovered = !!cover
  const returnFocus = useLatest(useFocusReturn() ?? (() => {}))
  useEffect(() => (isCovered ? returnFocus : undefined), [isCovered, returnFocus])
  return (
    <>
      <View aria-hidden={isCovered} {...(inBrowser && { inert: isCovered })} style={{ flex: 1 }}>
        {children}
      </View>
      {cover}
    </>
  )
}

interface CoverProps extends ViewProps {
  /** What a screen reader says when the cover appears. */
  label: string
}

/** Takes the focus. */
export function Cover({ label, style, ...props }: CoverProps) {
  const styles = useStyles()
  const view = useRef<View>(null)

  useEffect(() => {
    if (!view.current) return
    if (inBrowser) view.current.focus()
    else AccessibilityInfo.sendAccessibilityEvent(view.current, 'focus')
  }, [])

  return (
    <View
      {...props}
      ref={view}
      role="dialog"
      aria-modal
      aria-label={label}
      tabIndex={-1}
      style={[styles.cover, style]}
    />
  )
}

const useStyles = themedStyles(theme => ({
  cover: { ...StyleSheet.absoluteFill, zIndex: 10, backgroundColor: theme.bg, outlineStyle: 'solid', outlineWidth: 0 },
}))
