/** The sheet over the map: dragged at the bottom of a narrow window, docked at the right of a wide one. */
import { type ReactNode, useState } from 'react'
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native'
import { GestureDetector } from 'react-native-gesture-handler'
import Animated, { useAnimatedStyle } from 'react-native-reanimated'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import { dropDragClicks } from '@/ui/gestures/dropDragClicks'
import { keepPulls } from '@/ui/gestures/keepPulls'
import { useKeyboardCover } from '@/ui/keyboard/useKeyboard'
import { Pressable } from '@/ui/Pressable'
import { LIST_COL_W, useLayout } from '@/ui/screen/layout'
import { hardShadow, outlinedCard, SHAPE, themedStyles } from '@/ui/theme'

import { BELOW_SEARCH_BAR } from '../overlayLayout'
import type { SearchModes } from '../search/searchRules'
import { PickBar } from './PickBar'
import { type ListHeights, listHeights, submittedTop } from './sheetHeights'
import { SheetDrag } from './SheetList'
import type { Sheet } from './useSheet'
import { useSheetDrag } from './useSheetDrag'

/**
 * `children` is a function because the heights for its lists are known only here, after layout.
 */
interface Props {
  sheet: Sheet
  search: Pick<SearchModes, 'searching' | 'submitted' | 'placeMode'>
  children: (heights: ListHeights) => ReactNode
}

/** In a browser a screen has no size while another covers it. */
const whenSized =
  (take: (height: number) => void) =>
  ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    layout.height > 0 && take(layout.height)

/**
 * In a wide window the sheet is docked and fixed. In a narrow one it is fixed under a given `top`
 * while searching, and otherwise as high as its content and free to be dragged.
 */
export function MapSheet({ sheet, search: { searching, submitted, placeMode }, children }: Props) {
  const { sheetY, sheetTravel, sheetHidden, showSheet, resize } = sheet
  const styles = useStyles()
  const { wide, height: windowH } = useLayout()
  const { top: safeTop } = useSafeAreaInsets()
  const keyboardCover = useKeyboardCover()
  // While this is 0, `listHeights` falls back to three rows, 207 points.
  const [tabH, setTabH] = useState(0)

  const isMovable = !wide && !searching
  const dragging = useSheetDrag(sheet, isMovable)
  // `sheetTravel` follows the sheet's height, so the cap keeps the peek in view when content
  // shrinks: pushed down by 400 with a travel of now 300, it is drawn at 300. A sheet that can't
  // be moved is drawn in full, whatever `sheetY` holds.
  const pushed = useAnimatedStyle(() => ({
    transform: [{ translateY: isMovable ? Math.min(sheetY.get(), sheetTravel) : 0 }],
  }))

  // The keyboard also covers the tab bar, which must not be counted twice. With a window of 800, a
  // tab of 720 and a keyboard of 300, 500 points are free and the margin is 220, not 300.
  const freeH = Math.min(tabH, windowH - keyboardCover)
  const searchingTop = searching ? safeTop + BELOW_SEARCH_BAR : undefined
  // Submitted places come first and leave a strip of map: in a window of 800 the top is at 187.
  // With no `top` at all, the content sets the height.
  const top = submitted && placeMode ? submittedTop(windowH) : searchingTop
  // A search that finds no place gives their room back to the map.
  const shield = useShieldAfterMove(String(submitted && !placeMode))
  const place = wide ? styles.docked : [styles.sheet, { top }]

  // Both outer views let touches through to the map beside the sheet. The outermost one also
  // clips, so a sheet that is pushed down ends at the tab's lower edge.
  return (
    <View onLayout={whenSized(setTabH)} style={styles.layer}>
      <View ref={dropDragClicks} style={[styles.aboveKeyboard, { marginBottom: tabH - freeH }]}>
        <GestureDetector gesture={dragging.drag}>
          <Animated.View onLayout={whenSized(resize)} style={[styles.frame, place, pushed]}>
            {!wide && (
              <View testID="map-sheet-grabber" role="img" aria-label="Панель встреч" style={styles.grabberHit}>
                <View style={styles.grabber} />
              </View>
            )}
            {/* The keyboard's focus must not go where nobody sees it. */}
            <View
              ref={keepPulls}
              onFocus={isMovable && sheetHidden ? showSheet : undefined}
              style={[styles.body, shield]}
            >
              <SheetDrag value={dragging}>{children(listHeights({ windowH, freeH }))}</SheetDrag>
              {searching && <PickBar />}
            </View>
            {isMovable && sheetHidden && (
              <Pressable label="Открыть панель встреч" onPress={showSheet} style={StyleSheet.absoluteFill} />
            )}
          </Animated.View>
        </GestureDetector>
      </View>
    </View>
  )
}

const RADIUS = 22

/**
 * `body` grows and shrinks from its content's height: it fills a sheet with a fixed top, yet still
 * gives a resting one its height.
 */
const useStyles = themedStyles(theme => ({
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'box-none' },
  aboveKeyboard: { flex: 1, pointerEvents: 'box-none' },
  frame: { ...outlinedCard(theme), position: 'absolute', borderRadius: RADIUS, backgroundColor: theme.bg },
  sheet: {
    left: 0,
    right: 0,
    bottom: 0,
    paddingTop: 10,
    borderBottomWidth: 0,
    borderBottomLeftRadius: 0,
    borderBottomRightRadius: 0,
  },
  docked: {
    top: 16,
    right: 16,
    bottom: 16,
    width: LIST_COL_W,
    paddingTop: 16,
    ...hardShadow(theme, SHAPE.shadow.sheet),
  },
  grabberHit: { alignItems: 'center', paddingTop: 4, paddingBottom: 14 },
  grabber: { width: 44, height: 5, borderRadius: SHAPE.radiusPill, backgroundColor: theme.ink },
  body: { flexGrow: 1, flexShrink: 1 },
}))
