import { useLocalSearchParams } from 'expo-router'

import { DebriefScreen } from '@/features/after/DebriefScreen'

export default function Debrief() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <DebriefScreen key={id} id={id} />
}
