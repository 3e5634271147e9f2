import { useLocalSearchParams } from 'expo-router'

import { MyActivitiesScreen } from '@/features/profile/MyActivitiesScreen'
import { textParam } from '@/lib/text/params'

export default function MyActivitiesRoute() {
  const { tab } = useLocalSearchParams()
  return <MyActivitiesScreen tab={textParam(tab)} />
}
