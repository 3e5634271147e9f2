import { useLocalSearchParams } from 'expo-router'

import { ActivityRequests } from '@/features/organising/ActivityRequests'

export default function ActivityRequestsRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <ActivityRequests key={id} id={id} />
}
