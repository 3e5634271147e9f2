/*
 * Draws a row of small avatars from the start of the given list and a counter for those who don't
 * fit. The order of the members is the caller's, and it settles who is seen.
 */
import { View } from 'react-native'

import type { ActivityMember } from '@/lib/records'
import { Avatar } from '@/ui/faces/Avatar'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

/**
 * With 9 members 7 faces and "+2" are drawn; with exactly 7 there is no counter.
 */
const MOST_SHOWN = 7

/** Who goes, under the chat's title. The host and those who have confirmed stand out. */
export function HeaderFaces({ members, hostId }: { members: ActivityMember[]; hostId?: string }) {
  const styles = useStyles()
  return (
    <View style={styles.row}>
      {members.slice(0, MOST_SHOWN).map(member => {
        // The host counts as sure whatever their own status says. Without a hostId only the
        // confirmed stand out.
        const isSure = member.membershipStatus === 'confirmed' || member.id === hostId
        return <Avatar key={member.id} {...member} size={22} tone={isSure ? 'ink' : 'plain'} />
      })}
      {members.length > MOST_SHOWN && <Text style={styles.others}>+{members.length - MOST_SHOWN}</Text>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  others: TEXT.caption(theme),
}))
