import { useLocalSearchParams } from 'expo-router'

import { Communities } from '@/features/communities/Communities'
import { textParam } from '@/lib/text/params'

export default function CommunitiesRoute() {
  return <Communities initialQuery={textParam(useLocalSearchParams().q)} />
}
