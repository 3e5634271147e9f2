/** The chat that all members of a community share. */
import { useRouter } from 'expo-router'

import { useLoad } from '@/lib/async/useLoad'
import { chatCalls } from '@/lib/chats/api'
import { getCommunity } from '@/lib/communities/api'

import { type ChatPaneProps, ChatScreen } from './screen/ChatScreen'

/**
 * The messages need only the id, so they do not wait for the community; its load supplies the
 * cover and, if the caller gave none, the name.
 */
export function CommunityChatPane({ id, name, asPane }: ChatPaneProps) {
  const router = useRouter()
  const { data: community } = useLoad(() => getCommunity(id), [id])
  // The given name stays first even after the load, so the title does not change before the
  // reader's eyes.
  const title = name ?? community?.name ?? 'Чат сообщества'
  return (
    <ChatScreen
      {...chatCalls({ communityId: id })}
      asPane={asPane}
      title={title}
      subtitle="Чат сообщества"
      avatar={{ avatarUrl: community?.coverUrl }}
      titleAccessibilityLabel={`Сообщество: ${title}`}
      onTitlePress={() => router.push({ pathname: '/community/[id]', params: { id } })}
      showSenderNames
    />
  )
}
