/** Starts sharing: the service shows the user, the device records. If one of the two fails, the other ends as well. */
import { getActivity } from '@/lib/activities/api'
import { ifAnswered } from '@/lib/client/whatBecameOf'

import { profileOf, type TrackingProfile } from '../recording/cadence'
import { getActiveActivity, watchStops } from '../recording/sharedActivity'
import { sessionSignal } from '../recording/tables'
import { announce, endStart, foreseeWithdrawal, rulesOutSharing, withdraw } from '../recording/visibility'
import { startTracking, type TrackingStartResult } from '../tracking'

export const profileForActivity = (id: string): Promise<TrackingProfile> =>
  ifAnswered(getActivity(id)).then(activity => (activity ? profileOf(activity) : 'meet'))

export interface SharingWish {
  id: string
  title?: string
  /** Looked up when it is not given. */
  profile?: TrackingProfile
  /** Starts also when the service can't be reached, though not when it refuses. */
  evenOffline?: boolean
  /** Asked before the recording begins: the user may have left the screen by then. */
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
    const answer = await announce(id, session).catch(error => {
      if (session.aborted || (evenOffline && !rulesOutSharing(error))) return null
      throw error
    })
    profile ??= await profileForActivity(id)
    // The user may have stopped it, or signed out, while the service was answering.
    if (!isCalledOff() && isWanted()) result = await startTracking(id, title || null, profile, answer, isWanted)
    return result
  } finally {
    const isStarted = result === 'started'
    // An earlier start in this meeting has worked: that one goes on.
    const isRecorded = !isStarted && (await getActiveActivity().catch(() => null))?.id === id
    const isLatest = endStart(id, isCalledOff)
    // The service may show the user in this meeting although the start has failed, and still does in the one before.
    withdraw(isLatest && !isStarted && !isRecorded ? id : undefined, session).catch(() => {})
  }
}
