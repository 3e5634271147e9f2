/** Checks the user in when the phone comes near the place of a meeting. The app's entry loads this module first. */
import { onDeviceWipe, onStopBackgroundWork } from '@/lib/account/deviceWipe'
import { checkIn } from '@/lib/activities/checkIn'
import { listMyNext } from '@/lib/activities/mine'
import { defineTask } from '@/lib/device/background/tasks'
import { enteredRegion, startGeofencing, stopGeofencing } from '@/lib/device/location/geofencing'
import type { GeofenceRegion } from '@/lib/device/location/trackingTypes'
import { TRACKS_IN_BACKGROUND } from '@/lib/device/location/updates'
import { HOUR_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { toMs } from '@/lib/text/format'

import { askForPermissions } from './recording/permissions'

export const GEOFENCE_TASK = 'vl-geofence-checkin'

const REGION_PREFIX = 'activity:'
const RADIUS_M = 150
/** As many as iOS watches. */
const MAX_REGIONS = 20
const AROUND_START_MS = 6 * HOUR_MS

defineTask(GEOFENCE_TASK, async ({ data, error }) => {
  const identifier = error ? undefined : enteredRegion(data)
  if (!identifier?.startsWith(REGION_PREFIX)) return
  const id = identifier.slice(REGION_PREFIX.length)
  await checkIn(id, { method: 'geofence', clientCheckinId: `geo-${id}` }).catch(() => {})
})

export const upcomingWithCoords = (activities: Activity[]): Activity[] =>
  activities.filter(
    ({ placeTbd, lat, lng, startsAt, status }) =>
      !placeTbd &&
      typeof lat === 'number' &&
      typeof lng === 'number' &&
      Math.abs(toMs(startsAt) - Date.now()) < AROUND_START_MS &&
      status !== 'cancelled' &&
      status !== 'completed',
  )

const regionOf = ({ id, lat, lng }: Activity): GeofenceRegion => ({
  identifier: REGION_PREFIX + id,
  latitude: lat,
  longitude: lng,
  radius: RADIUS_M,
  notifyOnEnter: true,
  notifyOnExit: false,
})

/** Raised by every stop: a sync that began before it sets no regions. */
let stops = 0

const dropRegions = (): Promise<void> => stopGeofencing(GEOFENCE_TASK).catch(() => {})

/** Replaces the regions by those of the user's meetings around now. May ask for permissions, once there is one. Never fails. */
export async function syncGeofences(): Promise<void> {
  if (!TRACKS_IN_BACKGROUND) return
  const stopsBefore = stops
  try {
    // The question may be the feed's, on a line that is only coming up. The next sync comes with the next start.
    const regions = upcomingWithCoords(await listMyNext().catch(listMyNext))
      .slice(0, MAX_REGIONS)
      .map(regionOf)
    // A newcomer would land in the system's settings before there is anything to watch.
    if (regions.length > 0 && (await askForPermissions())) return
    if (stops === stopsBefore) await dropRegions()
    if (stops === stopsBefore && regions.length > 0) await startGeofencing(GEOFENCE_TASK, regions)
  } catch {}
}

/** Never fails. */
function stopGeofences(): Promise<void> {
  stops += 1
  return dropRegions()
}

onStopBackgroundWork('geofences', stopGeofences)
// A sign-out doesn't wait for a slow stop of the tracking, which comes first.
onDeviceWipe(() => void stopGeofences())
