/** The meetings around the user on a map, with a search above it and a sheet that lists them. */
import { useRef } from 'react'
import { StyleSheet, type TextInput, View } from 'react-native'

import { useWhileFocused } from '@/lib/async/focus'
import { cameByKeyboard } from '@/lib/device/window/focus'
import { refocus } from '@/ui/fields/refocus'
import { typingArea } from '@/ui/keyboard/typingArea'
import type { MapCamera } from '@/ui/map/mapTypes'
import { useLayout } from '@/ui/screen/layout'
import { Screen } from '@/ui/screen/Screen'
import { useScreenStatusBar } from '@/ui/screen/statusBar'

import { MapControls } from './map/camera/MapControls'
import { MapSheetContent } from './map/lists/MapSheetContent'
import { MapDayTabs } from './map/meetings/MapDayTabs'
import { SearchHereButton } from './map/meetings/SearchHereButton'
import { MapCanvas } from './map/pins/MapCanvas'
import { MapSearchBar } from './map/search/MapSearchBar'
import { MapSheet } from './map/sheet/MapSheet'
import { SHEET_PEEK } from './map/sheet/sheetHeights'
import { MAP_ID } from './map/useMapFocus'
import { useMapTab } from './map/useMapTab'

/**
 * The tab holds no state of its own beyond two refs: useMapTab returns the camera, the sheet, the
 * search and the meetings, and this component hands each to the parts that need it. The layout
 * decides what gives way. On a wide screen the controls stay while somebody searches and the
 * segments go; on a narrow one the controls go, and the segments stay until the search is
 * anchored.
 */
export function MapTab() {
  const { wide } = useLayout()
  // Shared by useMapTab and MapCanvas, so both must get this same ref. It starts as null.
  const mapRef = useRef<MapCamera>(null)
  const fieldRef = useRef<TextInput>(null)
  const { camera, sheet, search, meetings, onMap, segment, setSegment, searchHere } = useMapTab(mapRef)
  const { searching, anchored, setFocused } = search
  useScreenStatusBar('tiles')
  // Nothing is done on focus: the outer function just returns the inner one as its cleanup. The
  // flag is cleared along with the blur, so it doesn't depend on the field being mounted or
  // reporting its blur.
  useWhileFocused(() => () => {
    fieldRef.current?.blur()
    setFocused(false)
  })

  const typing = typingArea(() => setFocused(false), search.close)
  const focusSearch = () => refocus(fieldRef.current)
  // A hidden sheet still counts with SHEET_PEEK, not with zero. On a wide screen the canvas gets 0
  // instead.
  const sheetInView = sheet.sheetHidden ? SHEET_PEEK : sheet.sheetH
  // Found places are framed in the strip above the sheet, which the segments would fill.
  const showsSegments = wide ? !searching : !anchored

  return (
    <Screen tab fullWidth>
      {/* The keyboard meets the pins last: there are many, and the sheet lists the same meetings. */}
      <View style={[styles.overlay, styles.onTop]}>
        {!searching && searchHere && <SearchHereButton onPress={searchHere} />}
        {(wide || !searching) && <MapControls {...camera} />}
      </View>
      <View {...typing.area} style={styles.overlay}>
        <MapSearchBar {...typing.field} fieldRef={fieldRef} search={search} />
        {showsSegments && <MapDayTabs value={segment} onChange={setSegment} />}
        <MapSheet sheet={sheet} search={search}>
          {heights => (
            <MapSheetContent search={search} meetings={meetings} heights={heights} focusSearch={focusSearch} />
          )}
        </MapSheet>
      </View>
      <View
        id={MAP_ID}
        tabIndex={-1}
        onFocus={focus => cameByKeyboard(focus) && sheet.hideSheet()}
        style={StyleSheet.absoluteFill}
      >
        <MapCanvas {...onMap} mapRef={mapRef} camera={camera} coveredBottom={wide ? 0 : sheetInView} />
      </View>
    </Screen>
  )
}

/**
 * Both overlays fill the screen above the map. With box-none they take no touches themselves, so a
 * drag between the buttons still reaches the map.
 */
const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, zIndex: 1, pointerEvents: 'box-none' },
  onTop: { zIndex: 2 },
})
