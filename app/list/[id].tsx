import { Redirect, useLocalSearchParams } from 'expo-router'

import { ListPane } from '@/features/places/ListPane'
import { isUuid } from '@/lib/text/links'

export default function ListScreen() {
  const { id } = useLocalSearchParams()
  return isUuid(id) ? <ListPane key={id} id={id} /> : <Redirect href="/" />
}
