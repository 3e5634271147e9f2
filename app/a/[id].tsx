import { Redirect, useLocalSearchParams } from 'expo-router'

import { isUuid } from '@/lib/text/links'

export default function SharedActivity() {
  const { id, ref, utm_medium: medium } = useLocalSearchParams()
  if (!isUuid(id)) return <Redirect href="/" />
  const guestRef = medium === 'invite_guest' && typeof ref === 'string' && ref ? ref : undefined
  return <Redirect href={{ pathname: '/activity/[id]', params: { id, guestRef } }} />
}
