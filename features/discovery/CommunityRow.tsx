import { memo } from 'react'
import { View } from 'react-native'

import { dotted } from '@/lib/text/dotted'
import { plural } from '@/lib/text/format'
import type { Community, CommunityRole } from '@/lib/records'
import { Icon } from '@/ui/Icon'
import { Pressable } from '@/ui/Pressable'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Text } from '@/ui/Text'
import { Fonts, outlinedCard, SHAPE, TEXT, themedStyles, Type, useTheme } from '@/ui/theme'

const STANDINGS: Record<CommunityRole, string> = {
  owner: 'Ваше сообщество',
  admin: 'Вы админ',
  organizer: 'Вы организатор',
  member: 'Вы состоите',
  none: '',
}

interface Props {
  community: Community
  /** Gets the community, so that all rows of a list can share one function. */
  onPress: (community: Community) => void
  /** It is the one shown beside the list. */
  selected?: boolean
}

/** A community in a list, with the viewer's standing in it. */
export const CommunityRow = memo(function CommunityRow({ community, onPress, selected = false }: Props) {
  const styles = useStyles()
  const { muted, fillInk } = useTheme()
  const { name, city, coverUrl, interestTags = [], memberCount, myRole, myMembershipStatus } = community
  const standing = myMembershipStatus === 'pending' ? 'Заявка на рассмотрении' : STANDINGS[myRole]
  const members = `${memberCount} ${plural(memberCount, 'участник', 'участника', 'участников')}`
  const noCover = (
    <View style={[styles.cover, styles.noCover]}>
      <Icon name="users" size={20} color={muted} />
    </View>
  )
  return (
    <Pressable
      label={name}
      aria-selected={selected}
      onPress={() => onPress(community)}
      style={({ pressed }) => [styles.row, selected && styles.selected, pressed && styles.pressed]}
    >
      {coverUrl ? (
        <RemoteImage publicUrl={coverUrl} thumbWidth={192} style={styles.cover} fallback={noCover} />
      ) : (
        noCover
      )}
      <View style={styles.words}>
        <Text numberOfLines={1} style={[styles.name, selected && styles.onFill]}>
          {name}
        </Text>
        <Text numberOfLines={2} style={[styles.detail, selected && styles.onFill]}>
          {dotted(standing, members, city)}
        </Text>
        {interestTags.length > 0 && (
          <Text numberOfLines={1} style={[styles.tags, selected && styles.onFill]}>
            {dotted(...interestTags)}
          </Text>
        )}
      </View>
      <View style={styles.forward}>
        <Icon name="back" size={18} color={selected ? fillInk : muted} />
      </View>
    </Pressable>
  )
})

const useStyles = themedStyles(theme => ({
  row: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    backgroundColor: theme.surface,
  },
  selected: { backgroundColor: theme.fillStrong },
  pressed: { opacity: 0.7 },
  cover: {
    width: 52,
    height: 52,
    borderRadius: SHAPE.radiusField,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
  },
  noCover: { alignItems: 'center', justifyContent: 'center', backgroundColor: theme.bg },
  words: { flex: 1, gap: 2 },
  name: { ...TEXT.plain(theme), lineHeight: 20 },
  detail: { fontFamily: Fonts.medium, fontSize: Type.label, lineHeight: 18, color: theme.muted },
  tags: { fontFamily: Fonts.medium, fontSize: Type.micro, lineHeight: 15, color: theme.muted },
  onFill: { color: theme.fillInk },
  forward: { transform: [{ rotate: '180deg' }] },
}))
