import type { ReactNode } from 'react'
import { Modal, Platform, StyleSheet, View } from 'react-native'
import { useReducedMotion } from 'react-native-reanimated'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { Pressable } from '../Pressable'

interface Props {
  visible: boolean
  /** What a screen reader says when the layer opens. */
  label?: string
  /** Asked for by a tap beside the sheet, the back button and Escape. */
  onClose: () => void
  /** For a sheet that would lose something to a stray touch: a tap beside it does nothing. */
  ignoresTapBeside?: boolean
  backdropLabel?: string
  animation?: 'fade' | 'slide'
  /** The sheet, standing at the bottom edge. */
  children: ReactNode
}

/** A dimmed layer over the whole screen that holds a sheet. It keeps the browser's focus inside while it is shown. */
export function SheetLayer({
  visible,
  label,
  onClose,
  ignoresTapBeside,
  backdropLabel = 'Закрыть',
  animation = 'fade',
  children,
}: Props) {
  const { top } = useSafeAreaInsets()
  const reducedMotion = useReducedMotion()
  // In the browser a layer that fades out holds on to the focus and would take it from what was opened next.
  const closesAtOnce = Platform.OS === 'web' && !visible
  return (
    <Modal
      visible={visible}
      aria-label={label}
      onRequestClose={onClose}
      animationType={closesAtOnce ? 'none' : reducedMotion ? 'fade' : animation}
      transparent
      statusBarTranslucent
      navigationBarTranslucent
    >
      <View style={[styles.layer, { paddingTop: top + 24 }]}>
        <Pressable
          label={backdropLabel}
          aria-hidden
          tabIndex={-1}
          // The first thing in the layer to take the browser's focus should be the sheet.
          onFocus={event => event.currentTarget.blur()}
          onPress={ignoresTapBeside ? undefined : onClose}
          style={[StyleSheet.absoluteFill, styles.backdrop]}
        />
        <View style={styles.sheet}>{children}</View>
      </View>
    </Modal>
  )
}

const styles = StyleSheet.create({
  layer: { flex: 1, justifyContent: 'flex-end' },
  // The light theme's ink in both themes.
  backdrop: { backgroundColor: 'rgba(16,16,16,0.42)' },
  sheet: { flexShrink: 1, width: '100%', maxWidth: 668, alignSelf: 'center', pointerEvents: 'box-none' },
})
