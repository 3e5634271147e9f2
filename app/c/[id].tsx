import { Redirect, useLocalSearchParams } from 'expo-router'

import { isUuid } from '@/lib/text/links'

export default function SharedCommunity() {
  const { id } = useLocalSearchParams()
  return <Redirect href={isUuid(id) ? { pathname: '/community/[id]', params: { id } } : '/'} />
}
