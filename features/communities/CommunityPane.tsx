/** One community: who and what it is, the ways to its members, chat and posts, its meetings, and joining it. */
import { router } from 'expo-router'

import { shareText } from '@/lib/device/sharing/shareText'
import { canEdit } from '@/lib/people/rights'
import type { Community } from '@/lib/records'
import { communityLink } from '@/lib/text/links'
import { Header, type HeaderAction } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Unloaded } from '@/ui/states/Unloaded'

import { About } from './page/About'
import { CommunityDock } from './page/CommunityDock'
import { Doors } from './page/Doors'
import { Meetings, useMeetings } from './page/Meetings'
import { COMMUNITY_GONE, useCommunity } from './page/useCommunity'

function actionsFor({ id, name, myRole }: Community): HeaderAction[] {
  // Three lines, with the link on the last one by itself.
  const invitation = [name, 'Вступить можно по ссылке, без приложения:', communityLink(id)].join('\n')
  const share: HeaderAction = {
    icon: 'share',
    label: 'Поделиться сообществом',
    // Sharing that fails or is broken off has no consequences here, so the rejection is dropped
    // instead of going unhandled.
    onPress: () => void shareText(invitation).catch(() => {}),
  }
  const edit: HeaderAction = {
    icon: 'edit',
    label: 'Правка сообщества',
    onPress: () => router.push({ pathname: '/community/edit', params: { id } }),
  }
  // Everybody may share; the edit button depends on the user's role in this community.
  return canEdit(myRole) ? [share, edit] : [share]
}

interface Props {
  id: string
  /** Stands beside the list of communities. */
  asPane?: boolean
}

export function CommunityPane({ id, asPane = false }: Props) {
  // Everything besides `loaded` goes on to the dock as it is, so a new field of the hook reaches
  // the dock without a change here.
  const { loaded, ...membership } = useCommunity(id)
  // Called before the community is there, so the meetings need not wait for it, and the order of
  // hooks stays the same on every render.
  const meetings = useMeetings(id)

  const community = loaded.data
  if (!community) {
    // Null and undefined differ: null means that there is no such community, while undefined means
    // that there is no answer yet or that loading failed.
    return <Unloaded title="Сообщество" of={loaded} gone={community === null && COMMUNITY_GONE} noBack={asPane} />
  }

  // As a pane, the header has neither a title nor a way back, so `About` must carry the name. On a
  // screen of its own it does so when there is a cover.
  return (
    <Screen
      header={<Header title={asPane ? undefined : community.name} noBack={asPane} right={actionsFor(community)} />}
      footer={<CommunityDock community={community} {...membership} />}
    >
      <ScrollBody style={{ gap: 18 }}>
        <About community={community} titled={asPane || !!community.coverUrl} />
        <Doors community={community} />
        <Meetings {...meetings} />
      </ScrollBody>
    </Screen>
  )
}
