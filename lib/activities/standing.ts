/** What a meeting and its viewer are to each other, and so what the viewer can do about it. */
import { canHost } from '../people/rights'
import type { Activity } from '../records'
import type { TimeInput } from '../text/format'
import { meetingPhase } from './phases'
import { isJoined, isRejected } from './rules'
import { isFull } from './seats'

const WAYS_IN = ['full', 'invited', 'approval', 'open'] as const

/** The last four are those of somebody who can still join; a full meeting takes them into its queue. */
export type Standing =
  'cancelled' | 'over' | 'hosting' | 'going' | 'pending' | 'waitlisted' | 'rejected' | (typeof WAYS_IN)[number]

interface Circumstances {
  /** For a list that may be older than the meeting's end. */
  now?: TimeInput
}

export function standingOf(activity: Activity, { now }: Circumstances = {}): Standing {
  const { status, startsAt, endsAt, myRole, myMembershipStatus, requiresApproval } = activity
  if (status === 'cancelled') return 'cancelled'
  if (status === 'completed' || (now !== undefined && meetingPhase(startsAt, endsAt, now) === 'after')) return 'over'
  if (myRole === 'owner') return 'hosting'
  if (isJoined(activity)) return 'going'
  if (myMembershipStatus === 'pending' || myMembershipStatus === 'waitlisted') return myMembershipStatus
  if (isRejected(activity)) return 'rejected'
  if (isFull(activity)) return 'full'
  if (myRole === 'invited') return 'invited'
  return requiresApproval && !canHost(myRole) ? 'approval' : 'open'
}

export const canJoin = (standing: Standing): boolean => WAYS_IN.some(way => way === standing)
