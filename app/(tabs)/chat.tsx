import { UnfinishedTab } from '@/shell/UnfinishedTab'

export default function ChatTab() {
  return <UnfinishedTab name="chat" />
}
