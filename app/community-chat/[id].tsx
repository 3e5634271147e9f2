import { CommunityChatPane } from '@/features/chat/CommunityChatPane'
import { useChatParams } from '@/features/chat/useChatParams'

export default function CommunityChat() {
  const { id, name } = useChatParams()
  return <CommunityChatPane key={id} id={id} name={name} />
}
