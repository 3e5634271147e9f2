import { ThreadPane } from '@/features/chat/ThreadPane'
import { useChatParams } from '@/features/chat/useChatParams'

export default function Thread() {
  const { id, name } = useChatParams()
  return <ThreadPane key={id} id={id} name={name} />
}
