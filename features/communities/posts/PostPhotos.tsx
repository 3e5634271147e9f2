/*
 * Lays out the tiles that `photoTiles` makes of a post's photos. A tile's shape picks both its
 * style and the width of its thumbnail, and one with `more` above 0 is veiled under that number.
 * Pressing a tile reports its index, holding it calls `onLongPress`.
 */
import { StyleSheet, View } from 'react-native'

import { holdForMenu } from '@/ui/gestures/holdForMenu'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { HOLD_MS, photoTiles } from './postRules'

interface Props {
  urls: string[]
  onPhoto?: (index: number) => void
  onLongPress: () => void
}

/** The first four photos of a post, from edge to edge of its card. */
export function PostPhotos({ urls, onPhoto, onLongPress }: Props) {
  const styles = useStyles()
  // The key is the position, so the same address twice in a post doesn't clash. For the fourth
  // tile of six photos with `more` at 2, the label is "Фото 4 из 6, ещё 2" and the veil says "+2".
  return (
    <View style={styles.tiles}>
      {photoTiles(urls).map(({ url, shape, more }, index) => (
        <Pressable
          key={index}
          {...holdForMenu(onLongPress, HOLD_MS)}
          label={`Фото ${index + 1} из ${urls.length}${more > 0 ? `, ещё ${more}` : ''}`}
          onPress={() => onPhoto?.(index)}
          style={[styles.tile, styles[shape]]}
        >
          <RemoteImage
            publicUrl={url}
            thumbWidth={shape === 'whole' ? 768 : 384}
            style={StyleSheet.absoluteFill}
            // Nobody could press «Повторить» under the veil.
            fallback={more > 0 && <View />}
          />
          {more > 0 && (
            <View style={[StyleSheet.absoluteFill, styles.veil]}>
              <Text style={styles.more}>{`+${more}`}</Text>
            </View>
          )}
        </Pressable>
      ))}
    </View>
  )
}

/**
 * Two squares take 99.6% of the width, and `space-between` puts the rest between them: 1.4 on a
 * card 350 wide, near the `rowGap` of 2.
 */
const useStyles = themedStyles(theme => ({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 2, marginBottom: 12 },
  tile: { backgroundColor: theme.panel, outlineOffset: -2 },
  whole: { width: '100%', aspectRatio: 4 / 3 },
  square: { width: '49.8%', aspectRatio: 1 },
  band: { width: '100%', aspectRatio: 2 },
  veil: { alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0,0,0,0.45)' },
  more: { ...TEXT.headline(theme), color: '#FFFFFF' },
}))
