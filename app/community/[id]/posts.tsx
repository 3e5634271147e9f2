import { useLocalSearchParams } from 'expo-router'

import { CommunityPosts } from '@/features/communities/CommunityPosts'

export default function CommunityPostsRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <CommunityPosts key={id} id={id} />
}
