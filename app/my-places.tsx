import { useLocalSearchParams } from 'expo-router'

import { MyPlaces } from '@/features/places/MyPlaces'

export default function MyPlacesRoute() {
  return <MyPlaces picking={!!useLocalSearchParams().pick} />
}
