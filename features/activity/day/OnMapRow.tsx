import { useRouter } from 'expo-router'

import type { Activity } from '@/lib/records'

import { LinkRow } from './LinkRow'

/** Leads to the map of who is where, and to the switch there for as long as the others see the viewer. */
export function OnMapRow({ activity: { id, title, trackingEnabled, mySharing } }: { activity: Activity }) {
  const router = useRouter()
  const openMap = () => router.push({ pathname: '/activity/[id]/live-map', params: { id, title } })
  if (!trackingEnabled && !mySharing) return null
  return <LinkRow label={mySharing ? 'Вас видно на карте' : 'Где все'} onPress={openMap} />
}
