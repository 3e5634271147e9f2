import { useLocalSearchParams } from 'expo-router'

import { InvitationLink } from '@/shell/InvitationLink'

export default function InvitationRoute() {
  const { code } = useLocalSearchParams<{ code: string }>()
  return <InvitationLink key={code} code={code} />
}
