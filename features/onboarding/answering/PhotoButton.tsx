/*
 * Draws the newcomer's photo and its caption as one button, with a spoken photo count next to it.
 * The picker that is passed in holds all the state: this code reads its addresses and `busy`, and
 * a press calls its `openSheet`. A local image goes before the stored one, and the dashed circle
 * with the children appears when there is neither.
 */
import { Image } from 'expo-image'
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { DashedCircle } from '@/ui/faces/DashedCircle'
import type { AvatarPicker } from '@/ui/photos/picking/useAvatarPicker'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pressable } from '@/ui/Pressable'
import { PhotoCount } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedPill, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  picker: AvatarPicker
  size: number
  /** Names the button while there is no photo. */
  invitation: string
  /** Stands in the empty circle. */
  children: ReactNode
}

/** The newcomer's round photo; a press opens the sheet to choose one. */
export function PhotoButton({ picker, size, invitation, children }: Props) {
  const styles = useStyles()
  const { localUri, avatarUrl, busy } = picker
  // Shared by the local and the stored photo, so the picture keeps its size and outline when one
  // takes the other's place.
  const circle = [styles.photo, { width: size, height: size }]
  // `busy` is asked first: during an upload the caption tells of loading even if a photo is
  // already shown.
  const caption = busy ? 'Загрузка…' : localUri || avatarUrl ? 'Изменить фото' : invitation
  return (
    <>
      <Pressable
        label={invitation}
        disabled={busy}
        onPress={picker.openSheet}
        style={({ pressed }) => [styles.button, pressed && DIMMED]}
      >
        {localUri ? (
          <View style={circle}>
            <Image source={localUri} cachePolicy="memory" style={styles.fill} />
          </View>
        ) : avatarUrl ? (
          <RemoteImage publicUrl={avatarUrl} thumbWidth={192} style={circle} />
        ) : (
          <DashedCircle size={size}>{children}</DashedCircle>
        )}
        <Text style={styles.caption}>{caption}</Text>
      </Pressable>
      <PhotoCount of={[avatarUrl]} uploading={busy} />
    </>
  )
}

/**
 * `overflow` cuts the square image to the round outline.
 */
const useStyles = themedStyles(theme => ({
  button: { alignSelf: 'center', alignItems: 'center', gap: 8 },
  photo: { ...outlinedPill(theme), overflow: 'hidden' },
  fill: { flex: 1 },
  caption: TEXT.label(theme),
}))
