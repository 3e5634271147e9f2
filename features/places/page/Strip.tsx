/** The top of the page: a still map of the place, then its photos. */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { regionAt } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'
import { MapView } from '@/ui/map/MapView'
import { PinMarker } from '@/ui/map/PinMarker'
import { PhotoViewer } from '@/ui/photos/PhotoViewer'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, outlinedPill, TEXT, themedStyles } from '@/ui/theme'

import { showOnMap } from '../shared/links'

const HEIGHT = 140
/**
 * About 670 m from north to south; from west to east the same angle covers less ground the further
 * the place is from the equator.
 */
const SPAN_DEGREES = 0.006

interface Props {
  placeId: string
  title: string
  point: Coordinates | null
  photos?: string[]
  /** The way to the Map tab closes every screen above it, so it would throw away the form that is being filled in. */
  picking: boolean
}

/**
 * Puts the map tile first and the photos after it in one sideways scroll, with the full-screen
 * viewer next to it. Each part can be missing: without a point there are only photos, without
 * photos the map takes the whole width.
 */
export function Strip({ placeId, title, point, photos = [], picking }: Props) {
  const styles = useStyles()
  // The url of the opened photo also says whether the viewer is visible, so closing it means
  // setting undefined.
  const [viewed, setViewed] = useState<string>()
  if (!point && photos.length === 0) return null
  // The map is hidden from screen readers and takes no gestures; the button laid over it carries
  // the label and the press, and while picking there is no such button. A new point changes the
  // map's key, which mounts a new map with the new region. Photos are keyed by index, so the same
  // url may occur twice, and the fallback has the photo's size, so a failed one leaves the row's
  // widths as they were.
  return (
    <>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.tiles}
      >
        {point && (
          <View style={[styles.tile, photos.length > 0 ? styles.square : styles.alone]}>
            <View aria-hidden style={StyleSheet.absoluteFill}>
              {/* A map reads its region once, and the details may move the point. */}
              <MapView key={`${point.lat},${point.lng}`} gestures="none" initialRegion={regionAt(point, SPAN_DEGREES)}>
                <PinMarker at={point} title={title} />
              </MapView>
            </View>
            {!picking && (
              <Pressable
                label={`Показать на карте: ${title}`}
                onPress={() => showOnMap({ ...point, name: title, placeId })}
                style={styles.overMap}
              >
                <View style={styles.pill}>
                  <Text style={styles.caption}>На карте ›</Text>
                </View>
              </Pressable>
            )}
          </View>
        )}
        {photos.map((url, index) => (
          <Pressable
            key={index}
            label="Открыть фото"
            onPress={() => setViewed(url)}
            style={({ pressed }) => pressed && DIMMED}
          >
            <RemoteImage
              publicUrl={url}
              style={[styles.tile, styles.photo]}
              fallback={<View style={[styles.tile, styles.photo]} />}
            />
          </Pressable>
        ))}
      </ScrollView>
      <PhotoViewer visible={!!viewed} publicUrl={viewed} urls={photos} onClose={() => setViewed(undefined)} />
    </>
  )
}

/**
 * `tiles` has to grow for `alone` to work: a scroll view's content is otherwise only as wide as
 * its children, and `flex: 1` would have no room to fill. `strip` in turn must not grow, or it
 * would take height from the page. Next to photos the map is a square of 140 by 140.
 */
const useStyles = themedStyles(theme => ({
  strip: { flexGrow: 0 },
  tiles: { flexGrow: 1, gap: 10, paddingHorizontal: 20 },
  tile: { ...outlinedCard(theme), height: HEIGHT, overflow: 'hidden', backgroundColor: theme.panel },
  square: { width: HEIGHT },
  alone: { flex: 1 },
  photo: { width: 186 },
  overMap: { flex: 1, alignItems: 'flex-start', justifyContent: 'flex-end', padding: 8, outlineOffset: -4 },
  caption: TEXT.badge(theme),
  pill: { ...outlinedPill(theme), paddingVertical: 2, paddingHorizontal: 8, backgroundColor: theme.bg },
}))
