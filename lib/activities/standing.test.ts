/*
 * Checks which single standing a meeting gets when several would fit, and whether that standing
 * still lets the viewer join. Many rows set fields that compete, so the table pins the order of
 * the tests in `standingOf`. Moving one of its early returns can change the result of a row.
 */
import { activityOf } from '@/test/activity'

import { HOUR_MS } from '../durations'
import type { Activity } from '../records'
import { canJoin, type Standing, standingOf } from './standing'

const FULL = { capacity: 4, goingCount: 4 }

// Cancelled beats joined, and over beats hosting. A seat or a request is looked at before
// fullness, and fullness before an invitation, so an invited viewer of a full meeting gets 'full'
// and can still queue. A held seat fills the meeting: 4 - 3 - 1 = 0. An organizer skips the
// approval, and a capacity of 0 is not full even with 40 going.
test.each<[Partial<Activity>, Standing, canJoin: boolean]>([
  [{ status: 'cancelled', joined: true }, 'cancelled', false],
  [{ status: 'completed', myRole: 'owner' }, 'over', false],
  [{ myRole: 'owner', joined: true }, 'hosting', false],
  [{ ...FULL, joined: true }, 'going', false],
  [{ myRole: 'invited', myMembershipStatus: 'confirmed' }, 'going', false],
  [{ requiresApproval: true, myMembershipStatus: 'pending' }, 'pending', false],
  [{ ...FULL, myMembershipStatus: 'waitlisted' }, 'waitlisted', false],
  [{ requiresApproval: true, myMembershipStatus: 'rejected' }, 'rejected', false],
  [{ requiresApproval: true, myMembershipStatus: 'rejected', myRole: 'invited' }, 'invited', true],
  [{ requiresApproval: true, myMembershipStatus: 'pending', myRole: 'invited' }, 'pending', false],
  [{ ...FULL, myRole: 'invited' }, 'full', true],
  [{ capacity: 4, goingCount: 3, heldSeats: 1 }, 'full', true],
  [{ requiresApproval: true, myRole: 'invited' }, 'invited', true],
  [{ requiresApproval: true }, 'approval', true],
  [{ requiresApproval: true, myRole: 'organizer' }, 'open', true],
  [{ myMembershipStatus: 'left', status: 'ongoing' }, 'open', true],
  [{ capacity: 0, goingCount: 40 }, 'open', true],
])('%j: %s', (fields, standing, isJoinable) => {
  expect(standingOf(activityOf(fields))).toBe(standing)
  expect(canJoin(standing)).toBe(isJoinable)
})

test('an old list does not know that the meeting has ended', () => {
  const activity = activityOf()
  expect(standingOf(activity, { now: Date.now() })).toBe('open')
  // Only `now` differs between the two calls; the record's status is the same. Without `now` the
  // end time is not looked at.
  expect(standingOf(activity, { now: Date.now() + 5 * HOUR_MS })).toBe('over')
})
