import { useLocalSearchParams } from 'expo-router'

import { ListEditor } from '@/features/places/ListEditor'
import { textParam } from '@/lib/text/params'

export default function ListEditorRoute() {
  const id = textParam(useLocalSearchParams().id)
  return <ListEditor key={id} id={id} />
}
