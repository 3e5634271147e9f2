/** Sharing on the device and at the service together: neither is left believing in it alone. */
import { getActivity } from '@/lib/activities/api'
import { ApiError } from '@/lib/client/api'

import { announceSharing, withdrawSharing } from '@/lib/location/api'
import { profileOf, type TrackingProfile } from '../recording/cadence'
import { getActiveActivity, watchStops } from '../recording/sharedActivity'
import { sessionSignal } from '../recording/tables'
import { startTracking, type TrackingStartResult } from '../tracking'

const REFUSALS = [403, 409, 422]

export const profileForActivity = (id: string): Promise<TrackingProfile> =>
  getActivity(id).then(profileOf, () => 'meet')

export interface SharingWish {
  id: string
  title?: string
  /** Looked up when it is not given. */
  profile?: TrackingProfile
  /** Starts also when the service can't be reached, though not when it refuses. */
  evenOffline?: boolean
  /** Asked when the service has agreed, which may take a while. */
  isWanted?: () => boolean
}

/** Rejects when the service didn't agree, or the database failed. */
export async function beginSharing({
  id,
  title,
  profile,
  evenOffline,
  isWanted = () => true,
}: SharingWish): Promise<TrackingStartResult> {
  const session = sessionSignal()
  const isCalledOff = watchStops()
  const former = await getActiveActivity().catch(() => null)
  const closesAt = await announceSharing(id).catch(error => {
    if (!evenOffline || (error instanceof ApiError && REFUSALS.includes(error.status))) throw error
    return null
  })
  profile ??= await profileForActivity(id)

  let result: TrackingStartResult = 'failed'
  try {
    // The answer may be late: what the user did meanwhile, a stop or a sign-out, holds.
    if (!isCalledOff() && isWanted()) result = await startTracking(id, title || null, profile, closesAt)
    // The phone follows one meeting: the people of the other would go on seeing the user where it left off.
    if (result === 'started' && former && former.id !== id) withdrawSharing(former.id, session).catch(() => {})
    return result
  } finally {
    if (result !== 'started') await withdrawSharing(id, session).catch(() => {})
  }
}
