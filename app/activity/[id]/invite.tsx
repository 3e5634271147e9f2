import { useLocalSearchParams } from 'expo-router'

import { ActivityInvite } from '@/features/organising/ActivityInvite'

export default function ActivityInviteRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <ActivityInvite key={id} id={id} />
}
