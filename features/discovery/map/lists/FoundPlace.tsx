/*
 * Draws one row of the place results: a picture, the name with its category, and a line made from
 * the place and its branches. It keeps no state, and what a press leads to is up to the caller.
 */
import { View } from 'react-native'

import { placeRowLine } from '@/lib/places/lines'
import { Icon } from '@/ui/icons/Icon'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { TextWithSigns } from '@/ui/TextWithSigns'
import { DIMMED, Fonts, outlinedCard, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

import type { PlaceRow } from '../search/searchRules'

interface Props {
  row: PlaceRow
  /**
   * Gets the whole row, not just the place, so the caller still has the branches at hand.
   */
  onPress: (row: PlaceRow) => void
}

/** A place among the results, or a whole chain of them. */
export function FoundPlace({ row, onPress }: Props) {
  const styles = useStyles()
  const { muted } = useTheme()
  const { name, category, photo } = row.place
  const line = placeRowLine(row.place, row.branches)
  // Serves twice: in place of a photo where the place has none, and as the fallback handed to
  // `RemoteImage`.
  const tile = (
    <View style={[styles.photo, styles.tile]}>
      <Icon name="pin" size={18} color={muted} />
    </View>
  )
  // The category is nested in the name's text, so both share one line and are cut off together.
  // The `!!` turns an empty category into false, which draws nothing, not even the comma.
  return (
    <Pressable label={null} onPress={() => onPress(row)} style={({ pressed }) => [styles.row, pressed && DIMMED]}>
      {photo ? <RemoteImage publicUrl={photo} thumbWidth={96} fallback={tile} style={styles.photo} /> : tile}
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
          {!!category && <Text style={styles.category}>, {category}</Text>}
        </Text>
        <TextWithSigns numberOfLines={1} style={styles.line}>
          {line}
        </TextWithSigns>
      </View>
    </Pressable>
  )
}

/**
 * `tile` adds only the centring: its size and outline come from `photo`, so the words begin at the
 * same place with or without a picture. `words` takes the remaining width, which is what a long
 * name is cut to.
 */
const useStyles = themedStyles(theme => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 8,
    borderBottomWidth: SHAPE.borderWidth,
    borderColor: theme.line,
  },
  photo: { ...outlinedCard(theme), width: 40, height: 40, borderRadius: SHAPE.radiusField },
  tile: { alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1, gap: 1 },
  name: { ...TEXT.plain(theme), lineHeight: 19 },
  category: { fontFamily: Fonts.regular, color: theme.muted },
  line: TEXT.hint(theme),
}))
