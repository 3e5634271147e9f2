import { useLocalSearchParams } from 'expo-router'

import { CommunityPane } from '@/features/communities/CommunityPane'

export default function CommunityScreen() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <CommunityPane key={id} id={id} />
}
