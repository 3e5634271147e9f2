import { useLocalSearchParams } from 'expo-router'

import { UserProfile } from '@/features/people/UserProfile'

export default function UserRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <UserProfile key={id} id={id} />
}
