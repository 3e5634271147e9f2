/*
 * Shows a card with the venue's name, the start of the meeting once it has loaded, and a line of
 * counts. Without a venue it shows nothing.
 */
import { dotted } from '@/lib/text/dotted'

import { MapCard } from './MapCard'
import { dayClockLabel, venueName } from './texts'
import type { LiveMapData } from './useLiveMap'

interface Props {
  map: Pick<LiveMapData, 'venue' | 'activity' | 'arrivedCount' | 'others'>
  now: number
}

/** Where and when the meeting is, and how many are there or on their way. */
export function LiveMapPlaceCard({ map: { venue, activity, arrivedCount, others }, now }: Props) {
  if (!venue) return null
  // A count of zero passes false instead of words: with 3 arrived and nobody on the map, the only
  // words are "на месте 3".
  const counts = dotted(
    arrivedCount > 0 && `на месте ${arrivedCount}`,
    others.length > 0 && `на карте ${others.length}`,
  )
  return (
    <MapCard
      title={dotted(venueName(venue), activity && dayClockLabel(activity.startsAt, now))}
      lines={[venue.pinned ? counts : 'Точного адреса нет — спросите в чате']}
    />
  )
}
