/** The map, with everything that is drawn on it. */
import type { Ref } from 'react'

import type { LivePerson } from '@/features/live-location/useLivePeople'
import { hapticLight } from '@/lib/device/haptics'
import { DEFAULT_COORDS } from '@/lib/geo/location'
import type { Activity, Coordinates, MapMarker, Place } from '@/lib/records'
import type { MapCamera } from '@/ui/map/mapTypes'
import { MapView } from '@/ui/map/MapView'
import { useShowsUserDot } from '@/ui/map/userPosition'
import { useLayout } from '@/ui/screen/layout'
import { useTheme } from '@/ui/theme'

import type { MapFocus } from '../../mapFocus'
import { focusRegion, nearbyRegion } from '../camera/regions'
import type { Camera } from '../camera/useCamera'
import { createAtPoint, openPlace } from '../links'
import { DOCK_W } from '../overlayLayout'
import { MeetingMarker } from './MeetingMarker'
import { PersonOnMap } from './PersonOnMap'
import { spreadActivityPins, spreadPlacePins } from './pinLayout'
import { PlaceMarker } from './PlaceMarker'
import { usePinsSettling } from './usePinsSettling'

/**
 * What the map draws, and how its owner steers it. The pins' positions on screen are worked out
 * here from the camera's region, so the owner passes plain records.
 */
interface Props {
  mapRef: Ref<MapCamera>
  camera: Camera
  markers: MapMarker[]
  nearby: Activity[]
  others: LivePerson[]
  places: Place[]
  focus: MapFocus | null
  /** How often the tab has been opened: Android may lose the pins' images meanwhile. */
  visits: number
  openCluster: (cluster: MapMarker) => void
  coveredBottom: number
}

function startMeetingAt(point: Coordinates): void {
  hapticLight()
  createAtPoint(point)
}

export function MapCanvas({
  mapRef,
  camera,
  markers,
  nearby,
  others,
  places,
  focus,
  visits,
  openCluster,
  coveredBottom,
}: Props) {
  const { region, returnToAim, onRegionSettled, setBearing } = camera
  const window = useLayout()
  const { scheme } = useTheme()
  const showsUser = useShowsUserDot()

  // Both calls accept a null region: then no meetings merge, and the first sixty places get
  // plates.
  const actPins = spreadActivityPins(markers, region, window)
  const placePins = spreadPlacePins(places, region, window)
  // A marker has just the pin's data, so the full record is looked up by id. A meeting missing
  // from nearby yields undefined, and MeetingMarker draws the time instead of a face.
  const itemsById = new Map(nearby.map(activity => [activity.id, activity]))
  // The arrays are new on each render, and usePinsSettling compares by identity and sets state
  // while rendering, so passing them directly would re-render without end. As text, equal layouts
  // count as equal: a pan that leaves clusters and plates alone starts no redraw.
  const pinKey = JSON.stringify([
    actPins.map(({ marker, count }) => [marker, count]),
    placePins.map(({ place, labelled }) => [place.id, labelled]),
  ])
  // nearby is compared by identity, so a new array restarts the settling even with equal contents.
  // People are left out, since PersonOnMap takes no redraws.
  const pinsSettling = usePinsSettling(pinKey, nearby, focus, visits, scheme)

  // A person's key joins meeting and user, because the same user may share a position in two
  // meetings. The focus pin's zIndex of 5 puts it above the places' 4.
  return (
    <MapView
      ref={mapRef}
      initialRegion={focus ? focusRegion(focus) : nearbyRegion(DEFAULT_COORDS, window)}
      gestures="all"
      showsUser={showsUser}
      coveredBottom={coveredBottom}
      coveredRight={window.wide ? DOCK_W : 0}
      onReady={returnToAim}
      onSettled={onRegionSettled}
      onHeading={setBearing}
      onLongPress={startMeetingAt}
    >
      {actPins.map(({ marker, count }) => (
        <MeetingMarker
          key={marker.id}
          marker={marker}
          count={count}
          activity={itemsById.get(marker.id)}
          redraws={pinsSettling}
          onZoom={openCluster}
        />
      ))}
      {others.map(person => (
        <PersonOnMap key={`${person.activityId} ${person.userId}`} person={person} />
      ))}
      {placePins.map(({ place, labelled }) => (
        <PlaceMarker
          key={place.id}
          at={place}
          name={place.name}
          labelled={labelled}
          zIndex={4}
          redraws={pinsSettling}
          onPress={() => openPlace(place)}
        />
      ))}
      {focus && <FocusMarker focus={focus} redraws={pinsSettling} />}
    </MapView>
  )
}

/**
 * A focus without placeId gets no press handler. With one, the place is opened under that id,
 * which replaces whatever id the spread brings. A missing name becomes '', which leaves the badge
 * without a plate.
 */
function FocusMarker({ focus, redraws }: { focus: MapFocus; redraws: boolean }) {
  const { placeId, name = '' } = focus
  const open = placeId ? () => openPlace({ ...focus, id: placeId, name }) : undefined
  return <PlaceMarker at={focus} name={name} zIndex={5} redraws={redraws} onPress={open} />
}
