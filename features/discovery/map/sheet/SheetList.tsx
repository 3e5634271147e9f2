/** A list in the sheet. A touch scrolls it and is seen by the sheet's drag too, which asks whether it is at its top. */
import { createContext, use, useEffect } from 'react'
import { type FlatListProps, StyleSheet, type ViewStyle } from 'react-native'
import { Gesture, GestureDetector } from 'react-native-gesture-handler'
import Animated, { useAnimatedScrollHandler } from 'react-native-reanimated'

import { useLayout } from '@/ui/screen/layout'

import type { useSheetDrag } from './useSheetDrag'

export const SheetDrag = createContext<ReturnType<typeof useSheetDrag> | null>(null)

/** The tab bar's middle button reaches over the end of the sheet. */
const FAB_OVERHANG = 14

interface Props<Item> extends Omit<FlatListProps<Item>, 'style' | 'CellRendererComponent'> {
  /** In the docked sheet every list takes the room there is. */
  size: Pick<ViewStyle, 'height' | 'maxHeight'>
}

// Not a FlashList: the sheet at rest is as high as its content, and that one has no height of its own.
export function SheetList<Item>({ size, ...list }: Props<Item>) {
  const { drag, listAtTop } = use(SheetDrag)!
  const { wide } = useLayout()
  const listGesture = Gesture.Native().simultaneousWithExternalGesture(drag)
  const onListScroll = useAnimatedScrollHandler(({ contentOffset }) => listAtTop.set(contentOffset.y <= 0))
  // The list before it may have been scrolled.
  useEffect(() => listAtTop.set(true), [listAtTop])

  return (
    <GestureDetector gesture={listGesture} touchAction="pan-y">
      <Animated.FlatList
        {...list}
        onScroll={onListScroll}
        scrollEventThrottle={16}
        keyboardShouldPersistTaps="handled"
        bounces={false}
        style={wide ? styles.docked : [styles.list, size]}
        contentContainerStyle={styles.content}
      />
    </GestureDetector>
  )
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1 },
  docked: { flex: 1 },
  content: { paddingHorizontal: 16, paddingBottom: FAB_OVERHANG },
})
