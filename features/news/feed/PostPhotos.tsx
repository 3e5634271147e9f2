/*
 * Shows photos as a horizontal pager of 16:9 pages, with a counter when there is more than one.
 * The frame is measured first, then the pages are drawn at that width, and scrolling updates the
 * counter.
 */
import { useState } from 'react'
import { ScrollView, View } from 'react-native'

import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Text } from '@/ui/Text'
import { SHAPE, TEXT, themedStyles } from '@/ui/theme'

/** A card's photos, one to a page. */
export function PostPhotos({ photos }: { photos: string[] }) {
  const styles = useStyles()
  // Stays 0 until the first layout. The pager waits for it, as pages would have no size and the
  // page number below is a division by this width.
  const [width, setWidth] = useState(0)
  // Counts from 0. At width 390, an offset of 500 gives 1.28, rounded to page 1 and shown as 2.
  const [page, setPage] = useState(0)
  // A width of 390 gives 219.375, rounded to 219.
  const size = { width, height: Math.round((width * 9) / 16) }
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={styles.frame}>
      {width > 0 && (
        <ScrollView
          horizontal
          pagingEnabled
          // For the arrow keys: a photo holds nothing to focus.
          {...(photos.length > 1 && { tabIndex: 0, role: 'group', 'aria-label': 'Фотографии' })}
          style={styles.pager}
          showsHorizontalScrollIndicator={false}
          // Browsers don't tell when a swipe has come to rest.
          onScroll={({ nativeEvent }) => setPage(Math.round(nativeEvent.contentOffset.x / width))}
          scrollEventThrottle={100}
        >
          {photos.map((url, index) => (
            <RemoteImage key={`${index} ${url}`} publicUrl={url} style={size} />
          ))}
        </ScrollView>
      )}
      {photos.length > 1 && (
        <View style={styles.counter}>
          <Text style={styles.count}>{`${page + 1}/${photos.length}`}</Text>
        </View>
      )}
    </View>
  )
}

/**
 * The photos lie inside the card's border, so their corners need the outer radius less the
 * border's width to run parallel to it.
 */
const INNER_RADIUS = SHAPE.radiusCard - SHAPE.borderWidth

const useStyles = themedStyles(theme => ({
  frame: {
    aspectRatio: 16 / 9,
    overflow: 'hidden',
    borderTopLeftRadius: INNER_RADIUS,
    borderTopRightRadius: INNER_RADIUS,
  },
  pager: { outlineOffset: -4 },
  counter: {
    position: 'absolute',
    top: 10,
    right: 10,
    paddingVertical: 3,
    paddingHorizontal: 9,
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.ink,
  },
  count: { ...TEXT.badge(theme), color: theme.bg },
}))
