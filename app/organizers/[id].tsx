import { useLocalSearchParams } from 'expo-router'

import { Organizers } from '@/features/team/Organizers'

export default function OrganizersRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <Organizers key={id} id={id} />
}
