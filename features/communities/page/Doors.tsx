/*
 * Draws the cards that lead from a community to its other screens. `Doors` decides which cards
 * there are and where each goes, and `Door` gives them one look. The chat card depends on
 * `isInside`, while those for members and posts are drawn whatever the viewer's standing.
 */
import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { isInside } from '@/lib/communities/api'
import type { Community } from '@/lib/records'
import { counted } from '@/lib/text/format'
import { PressableCard } from '@/ui/cards/PressableCard'
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Icon, type IconName } from '@/ui/icons/Icon'
import { CountBadge } from '@/ui/pills/CountBadge'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

/** The ways from a community's page to its members, its chat and its posts. */
export function Doors({ community }: { community: Community }) {
  const styles = useStyles()
  const { muted } = useTheme()
  // `pendingCount` may be missing or 0. `!!` makes false of both, so there is no badge, and no
  // bare 0 reaches the view, where React Native would refuse it.
  const { id, memberCount, pendingCount } = community
  // The three forms are the Russian ones for one, few and many: 1 участник, 2 участника, 5
  // участников.
  const members = counted(memberCount, 'участник', 'участника', 'участников')
  return (
    <View style={styles.doors}>
      <View style={styles.pair}>
        <Door
          icon="users"
          label={members}
          mark={!!pendingCount && <CountBadge count={pendingCount} of="заявок" exact />}
          onPress={() => router.push({ pathname: '/community/[id]/members', params: { id } })}
        />
        {isInside(community) && (
          <Door
            icon="chat"
            label="Чат"
            onPress={() => router.push({ pathname: '/community-chat/[id]', params: { id } })}
          />
        )}
      </View>
      <Door
        icon="notebook"
        label="Публикации"
        mark={<ForwardIcon color={muted} />}
        onPress={() => router.push({ pathname: '/community/[id]/posts', params: { id } })}
      />
    </View>
  )
}

interface DoorProps {
  icon: IconName
  label: string
  /** At the right end. */
  mark?: ReactNode
  onPress: () => void
}

/**
 * The label grows to take up the free width, and that is what pushes `mark` to the right end.
 */
function Door({ icon, label, mark, onPress }: DoorProps) {
  const styles = useStyles()
  const { ink } = useTheme()
  return (
    <PressableCard label={null} onPress={onPress} style={styles.door}>
      <Icon name={icon} size={20} color={ink} />
      <Text style={styles.label}>{label}</Text>
      {mark}
    </PressableCard>
  )
}

/**
 * Doors in the `pair` row grow: two share the spare width, and one alone takes the whole row. If
 * two don't fit side by side, the second wraps to a row of its own.
 */
const useStyles = themedStyles(theme => ({
  doors: { gap: 12 },
  pair: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  door: { flexGrow: 1, minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 14 },
  label: { ...TEXT.strong(theme), flexGrow: 1 },
}))
