import { Redirect, useLocalSearchParams } from 'expo-router'

import { isUuid } from '@/lib/links'

export default function SharedCommunity() {
  const { id } = useLocalSearchParams()
  return <Redirect href={isUuid(id) ? { pathname: '/community/[id]', params: { id } } : '/'} />
}
