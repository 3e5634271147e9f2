/** Checking in at a meeting: by the person's own phone, or by an organiser who scans their code. */
import { HOUR_MS, MINUTE_MS } from '@/lib/durations'

import { Refusal } from '../core/refusals'
import type { World } from '../world'
import type { StoredActivity } from './records'
import { endOf, isInside, startOf } from './rules'

/** The reminder with its button «Я на месте» comes an hour before the start. */
const OPENS_BEFORE = 90 * MINUTE_MS
const CLOSES_AFTER = 6 * HOUR_MS

/** The same person twice is one check-in. */
export function checkIn(world: World, activity: StoredActivity, userId: string, scanned = false): void {
  const membership = activity.members.get(userId)
  if (!membership || !isInside(activity, userId)) {
    throw new Refusal(403, 'NOT_MEMBER', 'Отметиться могут только участники встречи')
  }
  const now = world.clock.now()
  if (activity.cancelled || now < startOf(activity) - OPENS_BEFORE || now > endOf(activity) + CLOSES_AFTER) {
    throw new Refusal(422, 'CHECKIN_CLOSED', 'Отметиться можно за полтора часа до начала и до 6 часов после конца')
  }
  // Somebody marked as absent has come after all. A mark made later stands.
  if (!membership.checkedInAt && now < endOf(activity)) membership.attended ||= null
  membership.checkedInAt ??= world.clock.iso()
  membership.scanned = scanned
}

// ───────────── The personal code ─────────────

const CODE_LIFE = HOUR_MS

export function checkInCode(world: World, userId: string): string {
  const text = `${userId}.${world.clock.now() + CODE_LIFE}`
  return `${text}.${world.seals.sign(`check-in ${text}`)}`
}

/** The person behind a living code. */
export function readCheckInCode(world: World, code: string): string | undefined {
  const [userId = '', until = '', signature] = code.split('.')
  const isReal = signature === world.seals.sign(`check-in ${userId}.${until}`)
  return isReal && world.clock.now() < Number(until) ? userId : undefined
}
