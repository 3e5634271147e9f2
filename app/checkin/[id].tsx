import { Redirect, useLocalSearchParams } from 'expo-router'

import { Checkin } from '@/features/activity/Checkin'
import { isUuid } from '@/lib/text/links'

export default function CheckinRoute() {
  const { id } = useLocalSearchParams()
  return isUuid(id) ? <Checkin key={id} id={id} /> : <Redirect href="/" />
}
