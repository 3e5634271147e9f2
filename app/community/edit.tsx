import { useLocalSearchParams } from 'expo-router'

import { CommunityEditor } from '@/features/communities/CommunityEditor'
import { textParam } from '@/lib/text/params'

export default function CommunityEditorRoute() {
  const params = useLocalSearchParams()
  const id = textParam(params.id)
  return <CommunityEditor key={id} id={id} tag={textParam(params.tag)} />
}
