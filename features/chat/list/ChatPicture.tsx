/*
 * Chooses the round picture for a row of the chat list by the kind of chat. The row is tested as a
 * meeting first, then as a community, and what remains is drawn as a person, the same order in
 * which chatRows names a row.
 */
import { View } from 'react-native'

import { categoryOf } from '@/lib/activities/rules'
import type { ChatRow } from '@/lib/records'
import { Avatar } from '@/ui/faces/Avatar'
import { Icon } from '@/ui/icons/Icon'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { outlinedPill, themedStyles, useTheme } from '@/ui/theme'

import { isCommunityRow, isMeetingRow } from './chatRows'

const SIZE = 42

/** A meeting's first character, a community's cover or a person's face. */
export function ChatPicture({ row }: { row: ChatRow }) {
  const styles = useStyles()
  const { bg } = useTheme()
  if (isMeetingRow(row)) {
    // Array.from splits by code points, so an emoji that takes two UTF-16 units isn't cut in half,
    // as title[0] would do. A title that is missing or only spaces gives way to the emoji of the
    // category.
    const [first] = Array.from(row.title?.trim() || categoryOf(row.type).emoji)
    return <Avatar initials={first} size={SIZE} tone="ink" />
  }
  if (!isCommunityRow(row)) return <Avatar {...row} size={SIZE} />

  // Serves twice: when the community has no cover, and as the fallback handed to the image.
  const noCover = (
    <View style={styles.circle}>
      <Icon name="users" size={20} color={bg} />
    </View>
  )
  if (!row.coverUrl) return noCover
  return <RemoteImage publicUrl={row.coverUrl} thumbWidth={192} fallback={noCover} style={styles.circle} />
}

const useStyles = themedStyles(theme => ({
  circle: {
    ...outlinedPill(theme),
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.ink,
  },
}))
