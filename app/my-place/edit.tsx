import { useLocalSearchParams } from 'expo-router'

import { MyPlaceEditor } from '@/features/places/MyPlaceEditor'
import { textParam } from '@/lib/text/params'

export default function MyPlaceEditorRoute() {
  const params = useLocalSearchParams()
  const id = textParam(params.id)
  return <MyPlaceEditor key={id} id={id} picking={!!params.pick} />
}
