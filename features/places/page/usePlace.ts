/** What the page knows of its place, and what it loads for it under one shared retry. */
import { useLoad } from '@/lib/async/useLoad'
import { HOUR_MS } from '@/lib/durations'
import { isOnGlobe } from '@/lib/geo/geometry'
import { placeActivities } from '@/lib/places/api'
import { loadPlaceHistory } from '@/lib/places/history'
import { placeKnown } from '@/lib/places/layout'
import type { Coordinates, PlacePoint } from '@/lib/records'

import { UNNAMED_PLACE } from '../route/directions'
import { idKind, type PlaceLink, resolvePlace } from './resolvePlace'

async function loadMeetings(placeId: string, point: Coordinates | null) {
  const { items, failed } = await placeActivities(placeId, point)
  if (failed) throw new Error('place: no meetings')
  return items
}

export type PlaceState = ReturnType<typeof usePlace>

export function usePlace(link: PlaceLink, picking: boolean) {
  const { id, name } = link
  const resolving = useLoad(() => resolvePlace(link), [id, name, link.point?.lat, link.point?.lng], {
    // Finding the place of a meeting changes the meeting, and would begin anew with each change.
    once: idKind(id) === 'activity',
  })
  const details = resolving.data ?? null

  const point = details && isOnGlobe(details) ? { lat: details.lat, lng: details.lng } : link.point
  const knownName = details?.name?.trim() || name?.trim()
  const title = knownName || UNNAMED_PLACE
  const resolvedId = idKind(id) === 'provider' ? id : details?.id
  /** The place as it is marked and handed on; null until the page is ready. */
  const known: PlacePoint | null =
    point && placeKnown(details, name, point.lat, point.lng) ? { name: title, ...point } : null

  const history = useLoad(() => loadPlaceHistory(id), [id], { hears: ['activities', 'blocks', 'reviews'] })
  const meetings = useLoad(() => loadMeetings(resolvedId!, point), [resolvedId, !!point], {
    hears: ['activities'],
    enabled: !!resolvedId && !picking && (!!point || resolving.state !== 'loading'),
    goodForMs: HOUR_MS,
  })

  const failures = [
    resolving.state === 'failed' ? ({ part: 'details', again: resolving.retry } as const) : null,
    meetings.error ? ({ part: 'meetings', again: meetings.reload } as const) : null,
    history.error ? ({ part: 'history', again: history.reload } as const) : null,
  ].filter(failure => failure !== null)

  return {
    details,
    point,
    title,
    isNameMissing: !knownName,
    resolvedId,
    known,
    history,
    meetings,
    /** The one part that offers the retry for all. */
    failed: failures[0]?.part,
    retry: () => Promise.all(failures.map(({ again }) => again())),
  }
}
