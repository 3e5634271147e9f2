import { useLocalSearchParams } from 'expo-router'

import { LocationConsent } from '@/features/live-location/LocationConsent'
import { textParam } from '@/lib/text/params'

export default function LocationConsentRoute() {
  const { id, title, hours } = useLocalSearchParams<{ id: string; title?: string; hours?: string }>()
  return <LocationConsent key={id} id={id} title={textParam(title)} hours={Number(hours)} />
}
