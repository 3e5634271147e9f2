/*
 * Draws a place as a round badge with an optional name plate to its right. The sizes come from
 * pinLayout, which uses the same numbers to decide whose plate fits, so the drawing and that
 * calculation have to change together. The anchor is derived from them too, to keep the badge on
 * the place's point.
 */
import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Marker } from '@/ui/map/layers'
import type { MarkerProps } from '@/ui/map/mapTypes'
import { Text } from '@/ui/Text'
import { Fonts, hardShadow, raisedPill, SHAPE, themedStyles, Type } from '@/ui/theme'

import { PLACE_BADGE, PLACE_BADGE_OVERLAP, PLACE_LABEL_W, PLACE_PLATE_WIDTH } from './pinLayout'

/** The same in both colour schemes, like the signs of the map itself. */
const PLACE_PLATE_BG = '#FFFFFF'
const PLACE_PLATE_INK = '#101010'

/** Keeps the shadow inside the image that Android makes of a pin. */
const MARGIN = SHAPE.shadow.control
/**
 * The image is one label and two margins wide, and the badge's centre lies a margin and 12 points
 * from its left. With a margin of 3 that is 15 / 143, about 0.105.
 */
const AT_BADGE = { x: (MARGIN + PLACE_BADGE / 2) / (PLACE_LABEL_W + 2 * MARGIN), y: 0.5 }

interface Props extends Pick<MarkerProps, 'at' | 'zIndex' | 'redraws' | 'onPress'> {
  name?: string
  labelled?: boolean
}

/** A place on the map: a badge on its point, and beside that its name. */
export function PlaceMarker({ name, labelled = true, ...marker }: Props) {
  const styles = useStyles()
  // An unnamed place has no plate even when labelled, and then the anchor is left to Marker's
  // default.
  const hasPlate = labelled && !!name
  return (
    <Marker {...marker} label={name ? `Место: ${name}` : 'Место на карте'} anchor={hasPlate ? AT_BADGE : undefined}>
      <View style={styles.pin}>
        <View style={styles.badge}>
          <Icon name="pin" size={13} color={PLACE_PLATE_INK} />
        </View>
        {hasPlate && (
          <View style={styles.plate}>
            <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.name}>
              {name}
            </Text>
          </View>
        )}
      </View>
    </Marker>
  )
}

/**
 * The negative margin tucks the plate 7 points under the badge, whose zIndex keeps it on top; of
 * the left padding of 12, 5 points stay visible. Two lines of 14 and the vertical padding make 38,
 * the label height in pinLayout.
 */
const useStyles = themedStyles(theme => ({
  pin: { flexDirection: 'row', alignItems: 'center', margin: MARGIN },
  badge: {
    ...raisedPill(theme),
    zIndex: 1,
    width: PLACE_BADGE,
    height: PLACE_BADGE,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: PLACE_PLATE_BG,
  },
  plate: {
    width: PLACE_PLATE_WIDTH,
    marginLeft: -PLACE_BADGE_OVERLAP,
    paddingVertical: 5,
    paddingLeft: 12,
    paddingRight: 8,
    borderRadius: 9,
    backgroundColor: PLACE_PLATE_BG,
    ...hardShadow(theme),
  },
  name: { fontFamily: Fonts.semiBold, fontSize: Type.micro, lineHeight: 14, color: PLACE_PLATE_INK },
}))
