/** The meetings around the user on a map, with a search above it and a sheet that lists them. */
import { useRef } from 'react'
import { StyleSheet, type TextInput, View } from 'react-native'

import { useWhileFocused } from '@/lib/async/focus'
import { isFocusCovered } from '@/lib/device/window/focus'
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
import { useMapTab } from './map/useMapTab'

export function MapTab() {
  const { wide } = useLayout()
  const mapRef = useRef<MapCamera>(null)
  const fieldRef = useRef<TextInput>(null)
  const { camera, sheet, search, meetings, onMap, segment, setSegment, searchHere } = useMapTab(mapRef)
  const { searching, anchored, setFocused } = search
  useScreenStatusBar('tiles')
  useWhileFocused(() => () => {
    fieldRef.current?.blur()
    setFocused(false)
  })

  const typing = typingArea(() => setFocused(false))
  const focusSearch = () => refocus(fieldRef.current)
  const isMovable = !wide && !searching
  const sheetInView = sheet.sheetHidden ? SHEET_PEEK : sheet.sheetH
  // Found places are framed in the strip above the sheet, which the segments would fill.
  const showsSegments = wide ? !searching : !anchored

  return (
    <Screen tab fullWidth>
      <View onFocus={focus => isMovable && isFocusCovered(focus) && sheet.hideSheet()} style={StyleSheet.absoluteFill}>
        <MapCanvas {...onMap} mapRef={mapRef} camera={camera} coveredBottom={wide ? 0 : sheetInView} />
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
      {!searching && searchHere && <SearchHereButton onPress={searchHere} />}
      {(wide || !searching) && <MapControls {...camera} />}
    </Screen>
  )
}

const styles = StyleSheet.create({ overlay: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' } })
