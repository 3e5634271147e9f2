/*
 * Draws one search result as a row that opens the person's profile, with an optional note after
 * the name and a badge for the host. The caller decides on both, so the row needs to know neither
 * the viewer nor the activity.
 */
import { View } from 'react-native'

import { openProfile } from '@/lib/people/person'
import type { PersonBasics } from '@/lib/records'
import { Avatar } from '@/ui/faces/Avatar'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, Fonts, outlinedPill, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  member: PersonBasics
  /** Says that this is the viewer. */
  note?: string
  isHost: boolean
}

/** A participant found by name. */
export function FoundMember({ member, note, isHost }: Props) {
  const styles = useStyles()
  const { id, name } = member
  // The label repeats in one string what the row shows in pieces. `filter(Boolean)` drops a
  // missing note and the false of a non-host, so no stray commas are left: "Анна, (вы)" or "Анна,
  // Организатор".
  return (
    <Pressable
      label={[name, note, isHost && 'Организатор'].filter(Boolean).join(', ')}
      onPress={() => openProfile(id)}
      style={({ pressed }) => [styles.row, pressed && DIMMED]}
    >
      <Avatar {...member} size={36} />
      <Text numberOfLines={1} style={styles.name}>
        {name}
        {note && <Text style={styles.note}> {note}</Text>}
      </Text>
      {isHost && (
        <View style={styles.badge}>
          <Text style={styles.badgeLabel}>Организатор</Text>
        </View>
      )}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { ...TEXT.plain(theme), flex: 1 },
  note: { fontFamily: Fonts.medium, color: theme.muted },
  badge: { ...outlinedPill(theme), paddingVertical: 2, paddingHorizontal: 10 },
  badgeLabel: TEXT.badge(theme),
}))
