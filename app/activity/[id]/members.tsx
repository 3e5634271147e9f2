import { useLocalSearchParams } from 'expo-router'

import { ActivityMembers } from '@/features/organising/ActivityMembers'

export default function ActivityMembersRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <ActivityMembers key={id} id={id} />
}
