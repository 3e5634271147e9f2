/*
 * Lays out a row of equal buttons, one for each way to get a photo, and a poll if there is one.
 * When a photo grid stands above, the camera button is dropped, as the grid has its own tile, and
 * the gallery button changes its label but not its handler. The bar keeps no state:
 * `PhotoPickerSheet` wraps the source handlers so that one runs at a time.
 */
import { View } from 'react-native'

import { Icon, type IconName } from '../../icons/Icon'
import { Pressable } from '../../Pressable'
import { Text } from '../../Text'
import { DIMMED, Fonts, outlinedPill, SHAPE, themedStyles, Type, useTheme } from '../../theme'

interface PhotoSourceBarProps {
  /** Newest photos and a camera tile stand above. */
  showsPhotos: boolean
  onCamera: () => void
  onGallery: () => void
  onFiles: () => void
  /**
   * Without it there is no poll button, which leaves two buttons under a grid and three otherwise.
   */
  onPoll?: () => void
}

/** Where else a photo may come from. */
export function PhotoSourceBar({ showsPhotos, onCamera, onGallery, onFiles, onPoll }: PhotoSourceBarProps) {
  const styles = useStyles()
  return (
    <View style={styles.bar}>
      {!showsPhotos && <Source icon="camera" label="Камера" onPress={onCamera} />}
      <Source icon="image" label={showsPhotos ? 'Все фото' : 'Галерея'} onPress={onGallery} />
      <Source icon="paperclip" label="Файл" onPress={onFiles} />
      {onPoll && <Source icon="poll" label="Голосование" onPress={onPoll} />}
    </View>
  )
}

function Source({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) {
  const theme = useTheme()
  const styles = useStyles()
  return (
    <Pressable label={label} onPress={onPress} style={({ pressed }) => [styles.source, pressed && DIMMED]}>
      <Icon name={icon} size={22} color={theme.ink} />
      <Text numberOfLines={1} adjustsFontSizeToFit style={styles.label}>
        {label}
      </Text>
    </Pressable>
  )
}

/**
 * The negative `outlineOffset` draws the outline inside the button's edge. A label may spread past
 * its button's width before `adjustsFontSizeToFit` shrinks it.
 */
const useStyles = themedStyles(theme => ({
  bar: { ...outlinedPill(theme), flexDirection: 'row', paddingHorizontal: 8, backgroundColor: theme.surface },
  source: {
    flex: 1,
    alignItems: 'center',
    gap: 4,
    paddingVertical: 8,
    borderRadius: SHAPE.radiusField,
    outlineOffset: -2,
  },
  // «Голосование» is a little wider than a quarter of the narrowest phones.
  label: { maxWidth: '120%', marginHorizontal: -6, fontFamily: Fonts.semiBold, fontSize: Type.micro, color: theme.ink },
}))
