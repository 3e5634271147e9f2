import { useLocalSearchParams } from 'expo-router'

import { PickPointScreen } from '@/features/create/PickPointScreen'

export default function PickPoint() {
  const { lat, lng, next } = useLocalSearchParams()
  return <PickPointScreen lat={lat} lng={lng} next={next} />
}
