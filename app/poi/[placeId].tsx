import { useLocalSearchParams } from 'expo-router'

import { Poi } from '@/features/places/Poi'
import { pointParam, textParam } from '@/lib/text/params'

export default function PoiRoute() {
  const { placeId, name, lat, lng, pick } = useLocalSearchParams()
  const id = textParam(placeId) ?? ''
  return <Poi key={id} id={id} name={textParam(name)} point={pointParam(lat, lng)} picking={!!pick} />
}
