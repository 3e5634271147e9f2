import { useLocalSearchParams } from 'expo-router'

import { MyPlacePane } from '@/features/places/MyPlacePane'
import { textParam } from '@/lib/text/params'

export default function MyPlaceView() {
  const id = textParam(useLocalSearchParams().id)
  return <MyPlacePane key={id} id={id} />
}
