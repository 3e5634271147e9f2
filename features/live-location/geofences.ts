/** Checks the user in when the phone comes near the place of a meeting. The app's entry loads this module first. */
import { onDeviceWipe, onStopBackgroundWork } from '@/lib/account/deviceWipe'
import { checkIn } from '@/lib/activities/checkIn'
import { readAnew } from '@/lib/activities/known'
import { listMyNext, myNext } from '@/lib/activities/mine'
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

const isAroundNow = ({ startsAt }: Activity): boolean => Math.abs(toMs(startsAt) - Date.now()) < AROUND_START_MS

export const upcomingWithCoords = (activities: Activity[]): Activity[] =>
  activities
    .filter(isAroundNow)
    .filter(
      ({ placeTbd, lat, lng, status }) =>
        !placeTbd &&
        typeof lat === 'number' &&
        typeof lng === 'number' &&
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

/** The regions that this process has set, as text. */
let running = '[]'

function dropRegions(): Promise<void> {
  running = '[]'
  return stopGeofencing(GEOFENCE_TASK).catch(() => {})
}

/** Asks only for those around now, which their hosts may have moved. All of the user's would be dear at each return. */
async function renewMyNext(): Promise<Activity[]> {
  const aroundNow = myNext().filter(isAroundNow)
  await Promise.allSettled(aroundNow.map(({ id }) => readAnew(id)))
  return myNext()
}

/**
 * Replaces the regions by those of the user's meetings around now. May ask for permissions, once there is one: on a
 * return to the app pass `mayAsk: false`. Never fails.
 */
export async function syncGeofences({ mayAsk = true } = {}): Promise<void> {
  if (!TRACKS_IN_BACKGROUND) return
  const stopsBefore = stops
  try {
    // The question may be the feed's, on a line that is only coming up.
    const mine = await (mayAsk ? listMyNext().catch(listMyNext) : renewMyNext())
    const regions = upcomingWithCoords(mine).slice(0, MAX_REGIONS).map(regionOf)
    const wanted = JSON.stringify(regions)
    // To Android, whoever is in a region enters it each time that it is set.
    if (!mayAsk && wanted === running) return
    // A newcomer would land in the system's settings before there is anything to watch.
    if (mayAsk && regions.length > 0 && (await askForPermissions())) return
    if (stops === stopsBefore) await dropRegions()
    if (stops === stopsBefore && regions.length > 0) await startGeofencing(GEOFENCE_TASK, regions)
    if (stops === stopsBefore) running = wanted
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
