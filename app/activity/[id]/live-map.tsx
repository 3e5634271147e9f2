import { useLocalSearchParams } from 'expo-router'

import { LiveMap } from '@/features/live-location/LiveMap'
import { textParam } from '@/lib/text/params'

export default function LiveMapRoute() {
  const { id, title } = useLocalSearchParams<{ id: string; title?: string }>()
  return <LiveMap key={id} id={id} title={textParam(title)} />
}
