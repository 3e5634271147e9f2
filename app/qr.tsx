import { useLocalSearchParams } from 'expo-router'

import { Qr } from '@/features/profile/Qr'
import { textParam } from '@/lib/text/params'

export default function QrRoute() {
  const { activityId } = useLocalSearchParams()
  return <Qr activityId={textParam(activityId)} />
}
