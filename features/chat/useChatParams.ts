import { useLocalSearchParams } from 'expo-router'

/** The chat that a route's address names. A link may repeat a parameter, which makes a list of it. */
export function useChatParams(): { id: string; name?: string } {
  const { id, name } = useLocalSearchParams()
  return { id: String(id), name: typeof name === 'string' ? name : undefined }
}
