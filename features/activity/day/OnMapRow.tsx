import { useRouter } from 'expo-router'

import type { Activity } from '@/lib/records'

import { LinkRow } from './LinkRow'

/** Leads to the switch for as long as the others see the viewer, also before the meeting and after it. */
export function OnMapRow({ activity: { id, title, mySharing } }: { activity: Activity }) {
  const router = useRouter()
  const openMap = () => router.push({ pathname: '/activity/[id]/live-map', params: { id, title } })
  return mySharing && <LinkRow label="Вас видно на карте" onPress={openMap} />
}
