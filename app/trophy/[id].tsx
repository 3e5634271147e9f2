import { useLocalSearchParams } from 'expo-router'

import { TrophyScreen } from '@/features/after/TrophyScreen'

export default function TrophyRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <TrophyScreen key={id} id={id} />
}
