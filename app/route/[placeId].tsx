import { useLocalSearchParams } from 'expo-router'

import { Route } from '@/features/places/Route'
import { pointParam, textParam } from '@/lib/text/params'

export default function RouteToPlace() {
  const { name, address, lat, lng } = useLocalSearchParams()
  return <Route name={textParam(name)} address={textParam(address)} point={pointParam(lat, lng)} />
}
