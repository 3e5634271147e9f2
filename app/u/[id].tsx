import { Redirect, useLocalSearchParams } from 'expo-router'

import { isUuid } from '@/lib/text/links'

export default function SharedProfile() {
  const { id } = useLocalSearchParams()
  return <Redirect href={isUuid(id) ? { pathname: '/user/[id]', params: { id } } : '/'} />
}
