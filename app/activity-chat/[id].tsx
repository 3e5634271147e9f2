import { ActivityChatPane } from '@/features/chat/ActivityChatPane'
import { useChatParams } from '@/features/chat/useChatParams'
import { TourHint } from '@/features/onboarding/TourHint'

export default function ActivityChat() {
  const { id, name } = useChatParams()
  return (
    <>
      <ActivityChatPane key={id} id={id} name={name} />
      <TourHint spot="chat" />
    </>
  )
}
