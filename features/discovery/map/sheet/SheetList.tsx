/** A list in the sheet. A touch scrolls it and is seen by the sheet's drag too, which asks whether it is at its top. */
import { createContext, use, useEffect } from 'react'
import type { FlatListProps } from 'react-native'
import { Gesture, GestureDetector } from 'react-native-gesture-handler'
import Animated, { useAnimatedScrollHandler, useAnimatedStyle } from 'react-native-reanimated'

import { useLayout } from '@/ui/screen/layout'
import { SHAPE, themedStyles } from '@/ui/theme'

import type { useSheetDrag } from './useSheetDrag'

export const SheetDrag = createContext<ReturnType<typeof useSheetDrag> | null>(null)

/** The tab bar's middle button reaches over the end of the sheet. */
const FAB_OVERHANG = 14

interface Props<Item> extends Omit<FlatListProps<Item>, 'style' | 'CellRendererComponent'> {
  /** Of a sheet that is as high as its content; in the others a list takes the room there is. */
  maxHeight?: number
}

// Not a FlashList: the sheet at rest is as high as its content, and that one has no height of its own.
export function SheetList<Item>({ maxHeight, ...list }: Props<Item>) {
  const styles = useStyles()
  const { drag, listAtTop } = use(SheetDrag)!
  const { wide } = useLayout()
  const listGesture = Gesture.Native().simultaneousWithExternalGesture(drag)
  const onListScroll = useAnimatedScrollHandler(({ contentOffset }) => listAtTop.set(contentOffset.y <= 0))
  const whenScrolled = useAnimatedStyle(() => ({ opacity: listAtTop.get() ? 0 : 1 }))
  // The list before it may have been scrolled.
  useEffect(() => listAtTop.set(true), [listAtTop])

  return (
    <>
      {/* Without it cards would end in mid-air under the grabber. */}
      <Animated.View style={[styles.edge, whenScrolled]} />
      <GestureDetector gesture={listGesture} touchAction="pan-y">
        <Animated.FlatList
          {...list}
          onScroll={onListScroll}
          scrollEventThrottle={16}
          // Each letter of a search draws all rows anew, and by itself a list keeps ten screens of them on either side.
          windowSize={5}
          keyboardShouldPersistTaps="handled"
          bounces={false}
          style={wide || !maxHeight ? styles.filling : [styles.list, { maxHeight }]}
          contentContainerStyle={styles.content}
        />
      </GestureDetector>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  edge: { zIndex: 1, height: SHAPE.borderWidth, marginBottom: -SHAPE.borderWidth, backgroundColor: theme.line },
  list: { flexGrow: 0, flexShrink: 1 },
  filling: { flex: 1 },
  content: { paddingHorizontal: 16, paddingBottom: FAB_OVERHANG + 10 },
}))
