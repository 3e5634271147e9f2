import { useLocalSearchParams } from 'expo-router'

import { LegForm } from '@/features/trips/LegForm'
import { textParam } from '@/lib/text/params'

export default function LegFormRoute() {
  const { id, legId, mine } = useLocalSearchParams<{ id: string; legId?: string; mine?: string }>()
  return <LegForm key={`${id} ${legId}`} activityId={id} legId={textParam(legId)} mine={mine === '1'} />
}
