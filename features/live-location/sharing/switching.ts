/** Sharing on the device and at the service together: neither is left believing in it alone. */
import { getActivity } from '@/lib/activities/api'

import { profileOf, type TrackingProfile } from '../recording/cadence'
import { getActiveActivity, watchStops } from '../recording/sharedActivity'
import { sessionSignal } from '../recording/tables'
import {
  announce,
  endStart,
  foreseeWithdrawal,
  forgetWithdrawal,
  rulesOutSharing,
  withdraw,
} from '../recording/visibility'
import { startTracking, type TrackingStartResult } from '../tracking'

export const profileForActivity = (id: string): Promise<TrackingProfile> =>
  getActivity(id).then(profileOf, () => 'meet')

export interface SharingWish {
  id: string
  title?: string
  /** Looked up when it is not given. */
  profile?: TrackingProfile
  /** Starts also when the service can't be reached, though not when it refuses. */
  evenOffline?: boolean
  /** Asked when the service has agreed, and the phone knows where it is: each may take a while. */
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
  let result: TrackingStartResult = 'failed'
  try {
    await foreseeWithdrawal(id, isCalledOff)
    const closesAt = await announce(id, session).catch(error => {
      if (session.aborted || (evenOffline && !rulesOutSharing(error))) return null
      throw error
    })
    profile ??= await profileForActivity(id)
    // The answer may be late: what the user did meanwhile, a stop or a sign-out, holds.
    if (!isCalledOff() && isWanted()) result = await startTracking(id, title || null, profile, closesAt, isWanted)
    return result
  } finally {
    const isStarted = result === 'started'
    // The phone may record it all the same: an earlier start has worked.
    const isRecorded = !isStarted && (await getActiveActivity().catch(() => null))?.id === id
    if (isRecorded) await forgetWithdrawal(id)
    const isLatest = endStart(id, isCalledOff)
    // An announcement may have arrived although its answer didn't. And the phone follows one meeting: the people of the
    // one before would go on seeing the user where it left off.
    withdraw(isLatest && !isStarted && !isRecorded ? id : undefined, session).catch(() => {})
  }
}
