/*
 * Shows the user's picture beside a pill that opens the picker's sheet, and the user's handle
 * after them. The picker owns the whole state: a picture chosen on the device is drawn from its
 * local address, otherwise Avatar gets avatarUrl together with the initials, or the name where
 * there are none. While busy is set, the pill is disabled and its label tells of the loading.
 */
import { Image } from 'expo-image'
import { View } from 'react-native'

import { handleOf } from '@/lib/people/person'
import type { User } from '@/lib/records'
import { Avatar } from '@/ui/faces/Avatar'
import type { AvatarPicker } from '@/ui/photos/picking/useAvatarPicker'
import { DashedPill } from '@/ui/pills/DashedPill'
import { PhotoCount } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { outlinedPill, TEXT, themedStyles } from '@/ui/theme'

/**
 * The preview and the avatar share it, so the row doesn't jump when a chosen picture takes the
 * place of the stored one.
 */
const SIZE = 76

export function PhotoRow({ user, picker }: { user: User; picker: AvatarPicker }) {
  const styles = useStyles()
  const { localUri, avatarUrl, busy, openSheet } = picker
  return (
    <View style={styles.row}>
      {localUri ? (
        <View style={styles.preview}>
          <Image source={localUri} cachePolicy="memory" accessibilityLabel="" style={styles.picture} />
        </View>
      ) : (
        <Avatar name={user.initials || user.name} avatarUrl={avatarUrl} size={SIZE} tone="ink" />
      )}
      <View style={styles.beside}>
        <DashedPill label={busy ? 'Загрузка…' : 'Изменить фото'} disabled={busy} onPress={openSheet} />
        <PhotoCount of={[avatarUrl]} uploading={busy} />
        <Text numberOfLines={1} style={styles.handle}>
          {handleOf(user)}
        </Text>
      </View>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  preview: { ...outlinedPill(theme), width: SIZE, height: SIZE, overflow: 'hidden' },
  picture: { flex: 1 },
  beside: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 14, rowGap: 6 },
  handle: { ...TEXT.detail(theme), flexShrink: 1 },
}))
