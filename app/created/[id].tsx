import { useLocalSearchParams } from 'expo-router'

import { Created } from '@/features/organising/Created'
import { textParam } from '@/lib/text/params'

export default function CreatedRoute() {
  const { id, ...query } = useLocalSearchParams<{ id: string }>()
  const params = Object.fromEntries(Object.entries(query).map(([name, value]) => [name, textParam(value)]))
  return <Created key={id} id={id} params={params} />
}
