/** The newest photos of the device behind a tile that opens the camera. */
import { Image } from 'expo-image'
import { useEffect, useState } from 'react'
import { FlatList, View } from 'react-native'

import type { LibraryPhoto } from '@/lib/device/pictures/photoLibrary'

import { Icon } from '../../icons/Icon'
import { Pressable } from '../../Pressable'
import { Text } from '../../Text'
import { DIMMED, Fonts, SHAPE, themedStyles, Type, useTheme } from '../../theme'

interface PhotoGridProps {
  /**
   * Shown in the order given; the grid doesn't sort.
   */
  photos: LibraryPhoto[]
  /** The chosen addresses in their order, each photo with its number; without it a photo is picked by one tap. */
  chosen?: string[]
  /**
   * Gets the address that `readUri` found, not the photo's id. `chosen` must hold the same
   * strings, or the tiles won't find their numbers.
   */
  onPress: (uri: string) => void
  onCamera: () => void
}

/**
 * Sets both the list's columns and the cell width of 100 / 3 %, so tiles in a last row that isn't
 * full stay a third wide instead of stretching.
 */
const COLUMNS = 3

export function PhotoGrid({ photos, chosen, onPress, onCamera }: PhotoGridProps) {
  // The leading null becomes the camera tile. It also shifts the photos by one, so `photos[0]` has
  // index 1 and is labelled «Фото 1». With `handled`, a tap on a tile counts even while the
  // caption's keyboard is open.
  return (
    <FlatList
      data={[null, ...photos]}
      extraData={chosen}
      keyExtractor={photo => photo?.id ?? 'camera'}
      numColumns={COLUMNS}
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      renderItem={({ item: photo, index }) =>
        photo ? (
          <PhotoTile photo={photo} label={`Фото ${index}`} chosen={chosen} onPress={onPress} />
        ) : (
          <CameraTile onPress={onCamera} />
        )
      }
    />
  )
}

function CameraTile({ onPress }: { onPress: () => void }) {
  const theme = useTheme()
  const styles = useStyles()
  return (
    <View style={styles.cell}>
      <Pressable label="Снимок" onPress={onPress} style={({ pressed }) => [styles.camera, pressed && DIMMED]}>
        <Icon name="camera" size={26} color={theme.ink} />
        <Text style={styles.cameraLabel}>Снимок</Text>
      </Pressable>
    </View>
  )
}

interface PhotoTileProps extends Pick<PhotoGridProps, 'chosen' | 'onPress'> {
  photo: LibraryPhoto
  label: string
}

/**
 * With `chosen` the tile is a checkbox with a mark; without it, a plain button. Until its address
 * is read it is an empty, disabled square, and it stays so if reading fails.
 */
function PhotoTile({ photo, label, chosen, onPress }: PhotoTileProps) {
  const styles = useStyles()
  const uri = useLocalUri(photo)
  // A missing address gives -1 + 1 = 0, which means not chosen. With `chosen` as ['b', 'a'], 'a'
  // gets 2, and once 'b' is taken out it becomes 1.
  const number = uri && chosen ? chosen.indexOf(uri) + 1 : 0
  return (
    <View style={styles.cell}>
      <Pressable
        label={label}
        role={chosen ? 'checkbox' : 'button'}
        aria-checked={chosen && number > 0}
        disabled={!uri}
        onPress={() => uri && onPress(uri)}
        style={({ pressed }) => [styles.photo, pressed && DIMMED]}
      >
        {!!uri && <Image source={{ uri }} cachePolicy="memory" contentFit="cover" style={styles.picture} />}
        {!!uri && chosen && (
          <View style={[styles.mark, number > 0 && styles.chosenMark]}>
            {number > 0 && <Text style={styles.number}>{number}</Text>}
          </View>
        )}
      </Pressable>
    </View>
  )
}

/** Nothing until the address is there, and for a photo that cannot be read. */
function useLocalUri(photo: LibraryPhoto): string | undefined {
  const [uri, setUri] = useState<string>()
  useEffect(() => {
    // An answer may come after the tile has left or been given another photo; the flag keeps that
    // late address from being set.
    let gone = false
    photo.readUri().then(
      found => {
        if (!gone) setUri(found)
      },
      () => {},
    )
    return () => {
      gone = true
    }
  }, [photo])
  return uri
}

/**
 * The ring and shade of an empty mark have fixed colours because they lie on a picture, not on the
 * theme's background. `chosenMark` comes later in the style array and so replaces both.
 */
const useStyles = themedStyles(theme => ({
  cell: { width: `${100 / COLUMNS}%`, aspectRatio: 1, padding: 1 },
  camera: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
  },
  cameraLabel: { fontFamily: Fonts.semiBold, fontSize: Type.micro, color: theme.ink },
  photo: { flex: 1, backgroundColor: theme.surface },
  picture: { flex: 1 },
  mark: {
    position: 'absolute',
    top: 8,
    right: 8,
    width: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderColor: '#FFFFFF',
    backgroundColor: 'rgba(16,16,16,0.28)',
  },
  chosenMark: { borderColor: theme.fillStrong, backgroundColor: theme.fillStrong },
  number: { fontFamily: Fonts.bold, fontSize: Type.micro, color: theme.fillInk },
}))
