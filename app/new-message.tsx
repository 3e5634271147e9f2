import { useLocalSearchParams } from 'expo-router'

import { NewMessage } from '@/features/chat/NewMessage'

export default function NewMessageRoute() {
  return <NewMessage mode={useLocalSearchParams().mode} />
}
