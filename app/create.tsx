import { useLocalSearchParams } from 'expo-router'

import { CreateScreen } from '@/features/create/CreateScreen'

export default function Create() {
  return <CreateScreen params={useLocalSearchParams()} />
}
