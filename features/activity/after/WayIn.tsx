import { useRouter } from 'expo-router'

import type { Activity } from '@/lib/records'

import { HowToFind } from '../day/HowToFind'
import { LinkRow } from '../day/LinkRow'
import { PrivatePlaceCard, SecretCard } from '../general/AccessCards'

/** For whoever comes late, or has no signal: the way there, and what opens the door. */
export function WayIn({ activity }: { activity: Activity }) {
  const router = useRouter()
  const { id, place, placeId, placeTbd, lat, lng, howToFind } = activity
  const openRoute = () =>
    router.push({ pathname: '/route/[placeId]', params: { placeId: placeId || id, name: place, lat, lng } })
  return (
    <>
      {!placeTbd && <LinkRow label="Маршрут" onPress={openRoute} />}
      {!!howToFind && <HowToFind text={howToFind} />}
      <SecretCard activity={activity} />
      <PrivatePlaceCard activity={activity} />
    </>
  )
}
