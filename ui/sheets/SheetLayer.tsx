import { type ReactNode, useEffect } from 'react'
import { Modal, Platform, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useOnLeave } from '@/lib/async/focus'
import { createStore, useStorePart } from '@/lib/async/store'
import { useFocusReturn } from '@/lib/device/window/useFocusReturn'

import { useReducedMotion } from '../gestures/useReducedMotion'
import { CONTENT_MAX_W } from '../screen/layout'
import { Backdrop } from './Backdrop'

/** The light theme's ink in both themes. */
const SHADE = 'rgba(16,16,16,0.42)'

const openSheets = createStore(0)

/** For a page that must not take away what its own sheets belong to. */
export const useIsSheetOpen = (): boolean => useStorePart(openSheets, count => count > 0)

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
  backdropLabel,
  animation = 'fade',
  children,
}: Props) {
  const { top } = useSafeAreaInsets()
  const reducedMotion = useReducedMotion()
  const returnFocus = useFocusReturn()
  // The screen stays mounted behind the next one: its sheet would lie over that, or never open again on Android.
  useOnLeave(onClose, visible)
  useEffect(() => {
    if (!visible) return
    openSheets.set(openSheets.get() + 1)
    return () => openSheets.set(openSheets.get() - 1)
  }, [visible])
  // A layer that fades out is in the way of what opens next: a browser leaves the focus with it, iOS shows no other.
  const closesAtOnce = Platform.OS !== 'android' && !visible
  return (
    <Modal
      visible={visible}
      aria-label={label}
      onRequestClose={onClose}
      onDismiss={returnFocus}
      animationType={closesAtOnce ? 'none' : reducedMotion ? 'fade' : animation}
      transparent
      statusBarTranslucent
      navigationBarTranslucent
    >
      <View style={[styles.layer, { paddingTop: top + 24 }]}>
        <Backdrop color={SHADE} label={backdropLabel} onPress={ignoresTapBeside ? undefined : onClose} />
        <View style={styles.sheet}>{children}</View>
      </View>
    </Modal>
  )
}

const styles = StyleSheet.create({
  layer: { flex: 1, justifyContent: 'flex-end' },
  sheet: { flexShrink: 1, width: '100%', maxWidth: CONTENT_MAX_W, alignSelf: 'center', pointerEvents: 'box-none' },
})
