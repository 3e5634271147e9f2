/** The map itself, with whatever is laid over its upper edge. */
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react'
import { View } from 'react-native'

import { type MapRegion, regionAt } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'
import { RoundButton } from '@/ui/buttons/RoundButton'
import { Circle, Line } from '@/ui/map/layers'
import type { MapCamera } from '@/ui/map/mapTypes'
import { MapView } from '@/ui/map/MapView'
import { PinMarker } from '@/ui/map/PinMarker'
import { themedStyles, useTheme } from '@/ui/theme'

import { uncertaintyM } from '../positions'
import { FaceMarker } from './FaceMarker'
import { OwnMarker } from './OwnMarker'
import { CLOSE_SPAN, initialFrame } from './rules'
import { venueName } from './texts'
import type { LiveMapData } from './useLiveMap'

/**
 * Used for the locate button alone; the automatic framing passes no duration.
 */
const LOCATE_MS = 350

interface Props {
  map: Pick<LiveMapData, 'positions' | 'others' | 'own' | 'venue' | 'people'>
  /** Of the chosen person. */
  track: Coordinates[]
  onSelect: (userId: string) => void
  /** Cards for the upper left corner. */
  children: ReactNode
}

/**
 * Draws the others as faces and the user as a separate marker, and moves the camera by itself only
 * until the frame is settled. The parent owns the choice of a person: a press on a face reports
 * the id, and the track comes back as a prop.
 */
export function PeopleMap({ map: { positions, others, own, venue, people }, track, onSelect, children }: Props) {
  const styles = useStyles()
  const { ink, primary } = useTheme()
  const camera = useRef<MapCamera>(null)
  // A map that is built anew, in another colour scheme, begins where this one was left.
  const [settled, setSettled] = useState<MapRegion>()

  // The frame follows what becomes known until it has held somebody's position, or the user has moved the map.
  const frame = initialFrame(own ? [...positions, own] : positions, venue)
  // A ref, as nothing on the screen depends on it. Once true it stays true for the life of this
  // component, so later polls don't pull the map away from where the user has moved it.
  const isFramed = useRef(false)
  // An effect event reads the latest frame and positions without making the effect depend on them.
  // For example, a venue that is known first moves the camera but leaves the frame open, as there
  // are 0 positions; the first position moves it once more and closes it. The user's own position
  // alone doesn't close it.
  const showFrame = useEffectEvent(() => {
    if (!frame || isFramed.current) return
    camera.current?.moveTo(frame)
    isFramed.current = positions.length > 0
  })
  // Compared as text, since an equal frame may be a new object at each render. The number of
  // positions is part of it, so that the first position closes the frame even if the frame itself
  // stays the same.
  const frameKey = JSON.stringify([frame, positions.length])
  useEffect(() => showFrame(), [frameKey])

  return (
    <View style={styles.area}>
      <MapView
        ref={camera}
        initialRegion={settled ?? frame ?? undefined}
        onSettled={setSettled}
        onGesture={() => (isFramed.current = true)}
      >
        {track.length > 1 && <Line points={track} color={ink} width={4} />}
        {others.map(position => {
          // A position without a radius gets its face but no circle.
          const radiusM = uncertaintyM(position)
          return (
            radiusM && (
              <Circle key={position.userId} center={position} radiusM={radiusM} color={ink} fill={`${ink}14`} />
            )
          )
        })}
        {venue?.pinned && <PinMarker at={venue} title={venueName(venue)} />}
        {others.map(position => (
          <FaceMarker
            key={position.userId}
            position={position}
            user={people.get(position.userId)}
            label={`${people.get(position.userId)?.name ?? 'Участник'} на карте`}
            tone="ink"
            fallbackColor={primary}
            zIndex={1}
            onPress={() => onSelect(position.userId)}
          />
        ))}
        {own && <OwnMarker at={own} />}
      </MapView>

      <View style={styles.top}>
        <View style={styles.cards}>{children}</View>
        {own && (
          <RoundButton
            icon="locate"
            label="Показать моё положение"
            sinks
            onPress={() => camera.current?.moveTo(regionAt(own, CLOSE_SPAN), LOCATE_MS)}
          />
        )}
      </View>
    </View>
  )
}

/**
 * Both overlay containers use "box-none": they take no touches themselves, so the map can still be
 * dragged between the cards, while the cards and the button stay pressable.
 */
const useStyles = themedStyles(() => ({
  area: { flex: 1, overflow: 'hidden' },
  // However much there is to say, a part of the map stays free.
  top: {
    position: 'absolute',
    top: 12,
    left: 20,
    right: 20,
    height: '60%',
    flexDirection: 'row',
    gap: 12,
    pointerEvents: 'box-none',
  },
  cards: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-start',
    alignContent: 'flex-start',
    gap: 10,
    pointerEvents: 'box-none',
  },
}))
