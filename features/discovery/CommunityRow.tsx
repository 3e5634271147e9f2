import { memo } from 'react'

import type { Community, CommunityRole } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { counted } from '@/lib/text/format'
import { EntryRow } from '@/ui/cards/EntryRow'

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
  const { name, city, coverUrl, interestTags = [], memberCount, myRole, myMembershipStatus } = community
  const standing = myMembershipStatus === 'pending' ? 'Заявка на рассмотрении' : STANDINGS[myRole]
  const members = counted(memberCount, 'участник', 'участника', 'участников')
  return (
    <EntryRow
      title={name}
      spoken={name}
      detail={dotted(standing, members, city)}
      detailLines={2}
      note={dotted(...interestTags)}
      icon="users"
      cover={{ url: coverUrl }}
      mark="forward"
      selected={selected}
      onPress={() => onPress(community)}
    />
  )
})
