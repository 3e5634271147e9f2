/** All that the Map tab knows, and how its camera, meetings, search and sheet act on each other. It draws nothing. */
import { type RefObject, useState } from 'react'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useAuth } from '@/lib/account/session'
import { useChangedActivities } from '@/lib/activities/useChangedActivities'
import { useLoad } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { distanceMeters } from '@/lib/geo/geometry'
import { homeOrDeviceCoords } from '@/lib/geo/locationChoice'
import type { Activity, Coordinates, MapMarker } from '@/lib/records'
import type { MapCamera } from '@/ui/map/mapTypes'
import { useLayout } from '@/ui/screen/layout'

import { useUserPosition } from '../useUserPosition'
import { focusRegion, hasLeft, isClosest, nearbyRegion } from './camera/regions'
import { MOVE_MS, QUICK_MOVE_MS, useCamera } from './camera/useCamera'
import { useFraming } from './camera/useFraming'
import { isOver, matchesQuery, nearestFirst } from './meetings/meetingRules'
import { inSegment, type Segment } from './meetings/segments'
import { useMarkers } from './meetings/useMarkers'
import { useNearby } from './meetings/useNearby'
import { useOthers } from './meetings/useOthers'
import { clearPart } from './overlayLayout'
import { useMapSearch } from './search/useMapSearch'
import { useSheet } from './sheet/useSheet'
import { useMapFocus } from './useMapFocus'

export interface SheetMeetings {
  /** Those nearby that match the typed text and the segment. */
  shown: Activity[]
  /** The pin whose meetings come first, if one was pressed. */
  ledBy?: string
  loading: boolean
  /** Loads them again; absent unless that has failed. */
  retry?: () => Promise<void>
  /** Where the user is, if known. */
  me: Coordinates | null
  onJoin: (activity: Activity) => Promise<void>
  /** What a screen reader says of the last join. */
  joined?: string | null
  showFiveKm: () => void
}

export function useMapTab(mapRef: RefObject<MapCamera | null>) {
  const { user } = useAuth()
  const clear = clearPart(useLayout(), useSafeAreaInsets().top)
  const now = useNow()
  const [segment, setSegment] = useState<Segment | null>(null)
  const sheet = useSheet()
  const camera = useCamera(mapRef, clear, sheet.hideSheet)
  const { region } = camera
  const changedSince = useChangedActivities()
  const { markers, searched, searchIn } = useMarkers(changedSince)
  const others = useOthers()
  const me = useUserPosition()

  const { center, showPlaces } = useFraming(camera, clear, me)
  const search = useMapSearch({ me, center, showSheet: sheet.showSheet, frame: showPlaces })

  // The tall sheet of a search would cover the point.
  const { focus, visits } = useMapFocus(() => (search.submitted || search.placeMode) && sheet.hideSheet())
  const start = useLoad(async () => focus ?? homeOrDeviceCoords(user?.country, user?.city), [focus?.lat, focus?.lng], {
    // The same point may be asked for again, after the user has moved away from it.
    follows: focus,
    onLoaded: point => camera.aim(point, focus ? focusRegion : nearbyRegion, QUICK_MOVE_MS, searchIn),
  })
  const { nearby, loadingNearby, retryNearby, onJoin, joined } = useNearby(start.data, search.q, changedSince)

  /** Of meetings at one address, which no zoom tells apart: they lead the sheet while the map is that near. */
  const [pressedPin, setPressedPin] = useState<MapMarker>()
  const isNear = region !== null && isClosest(region)
  // With the whole search in `openCluster`, each letter that is typed would draw every pin anew.
  const { close: closeSearch } = search
  const sharedPin = isNear ? pressedPin : undefined
  const openCluster = (cluster: MapMarker) => {
    if (!isNear) return camera.zoomInto(cluster)
    closeSearch()
    setPressedPin(cluster)
  }

  const isShown = (meeting: Activity | MapMarker) => !isOver(meeting, now) && inSegment(meeting, segment, now)
  const inTime = nearby.filter(isShown)
  const listed = inTime.filter(activity => matchesQuery(activity, search.q))
  /** A marker of several meetings has the times of one alone. */
  const hasShown = (marker: MapMarker) =>
    isShown(marker) || ((marker.count ?? 1) > 1 && inTime.some(activity => distanceMeters(activity, marker) === 0))
  const meetings: SheetMeetings = {
    shown: sharedPin ? nearestFirst(listed, sharedPin) : listed,
    ledBy: sharedPin?.id,
    loading: loadingNearby,
    retry: retryNearby,
    me,
    onJoin,
    joined,
    showFiveKm: () => me && camera.aim(me, (at, part) => nearbyRegion(at, part, 5000), MOVE_MS, searchIn),
  }

  const onMap = {
    markers: markers.filter(hasShown),
    places: search.placeMode && search.anchored ? search.places.filter(({ id }) => id !== focus?.placeId) : [],
    nearby,
    others,
    focus,
    visits,
    openCluster,
  }

  /** Absent while the map shows what was searched. */
  const searchHere = region && searched && hasLeft(searched, region) ? () => searchIn(region) : undefined

  return { camera, sheet, search, meetings, onMap, segment, setSegment, searchHere }
}
