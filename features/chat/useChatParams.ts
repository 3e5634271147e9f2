import { useLocalSearchParams } from 'expo-router'

import { textParam } from '@/lib/text/params'

/** The chat that a route's address names. A link may repeat a parameter, which makes a list of it. */
export function useChatParams(): { id: string; name?: string } {
  const { id, name } = useLocalSearchParams()
  return { id: String(id), name: textParam(name) }
}
