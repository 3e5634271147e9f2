/*
 * Turns one live person into map layers: uncertaintyM decides on the circle, null meaning none,
 * and a press on the face opens the live map of that person's meeting.
 */
import { LiveMarker } from '@/features/live-location/LiveMarker'
import { uncertaintyM } from '@/features/live-location/positions'
import type { LivePerson } from '@/features/live-location/useLivePeople'
import { Circle } from '@/ui/map/layers'
import { useTheme } from '@/ui/theme'

import { openLiveMap } from '../links'

/**
 * Hex alpha put after the ink, 34 of 255 or about 13%, so ink must be a six-digit hex colour.
 */
const CIRCLE_ALPHA = '22'

/** Somebody's face, inside a circle when their position is rough. */
export function PersonOnMap({ person }: { person: LivePerson }) {
  const { ink } = useTheme()
  const { activityId, activityTitle } = person
  const radiusM = uncertaintyM(person)
  return (
    <>
      {radiusM !== null && <Circle center={person} radiusM={radiusM} color={ink} fill={ink + CIRCLE_ALPHA} />}
      <LiveMarker
        person={person}
        fallbackColor={ink}
        onPress={() => openLiveMap({ id: activityId, title: activityTitle })}
      />
    </>
  )
}
