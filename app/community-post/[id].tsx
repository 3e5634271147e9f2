import { useLocalSearchParams } from 'expo-router'

import { CommunityPostScreen } from '@/features/communities/CommunityPostScreen'

export default function CommunityPostRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <CommunityPostScreen key={id} id={id} />
}
