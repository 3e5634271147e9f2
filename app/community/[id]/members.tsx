import { useLocalSearchParams } from 'expo-router'

import { CommunityMembers } from '@/features/communities/CommunityMembers'

export default function CommunityMembersRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <CommunityMembers key={id} id={id} />
}
