import { useLocalSearchParams } from 'expo-router'

import { MyActivitiesScreen } from '@/features/people/MyActivitiesScreen'
import { textParam } from '@/lib/text/params'

export default function MyActivitiesRoute() {
  const { tab } = useLocalSearchParams()
  return <MyActivitiesScreen tab={textParam(tab)} />
}
