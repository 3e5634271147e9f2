import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'

import { Pressable } from '../Pressable'

interface Props {
  color?: string
  label?: string
  onPress?: () => void
  /** Shades of the caller's own, where a part of the page stays lit. */
  children?: ReactNode
}

/** Dims the page behind a sheet or a dialog and takes the tap beside it. Keyboard and screen reader pass it by. */
export function Backdrop({ color, label = 'Закрыть', onPress, children }: Props) {
  return (
    <Pressable
      label={label}
      aria-hidden
      tabIndex={-1}
      // In a browser a modal gives the focus to the first thing that keeps it.
      onFocus={event => event.currentTarget.blur()}
      onPress={onPress}
      style={[StyleSheet.absoluteFill, { backgroundColor: color }]}
    >
      {children}
    </Pressable>
  )
}
