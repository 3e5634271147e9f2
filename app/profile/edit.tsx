import { useLocalSearchParams } from 'expo-router'

import { EditProfile } from '@/features/profile/EditProfile'
import { textParam } from '@/lib/text/params'

export default function EditProfileRoute() {
  const { more } = useLocalSearchParams()
  return <EditProfile more={textParam(more)} />
}
