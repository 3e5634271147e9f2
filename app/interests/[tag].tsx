import { useLocalSearchParams } from 'expo-router'

import { InterestPane } from '@/features/places/InterestPane'
import { textParam } from '@/lib/text/params'

export default function InterestScreen() {
  // The navigator has decoded it already.
  const tag = textParam(useLocalSearchParams().tag) ?? ''
  return <InterestPane key={tag} tag={tag} />
}
