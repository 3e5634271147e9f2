/*
 * Checks the whole answer of joinButton, one activity per row: the words shown, the words spoken
 * and the action. Rows name only the fields that matter and activityOf supplies the rest. No
 * guestRef is passed, so the activity is judged with its held seats as they are.
 */
import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'

import { joinButton } from './joinButton'

// Some rows pin down which state wins: an invitation beats the need for approval, but a full
// meeting beats the invitation. A null waitlistPosition must give words without a number.
test.each<[Partial<Activity>, label: string, spoken: string | undefined, press: string | undefined]>([
  [{}, 'Пойду', undefined, 'join'],
  [{ requiresApproval: true }, 'Подать заявку', undefined, 'join'],
  [{ requiresApproval: true, myRole: 'invited' }, 'Принять приглашение', undefined, 'join'],
  [{ myRole: 'invited', goingCount: 4 }, 'Пойду, если освободится место', undefined, 'join'],
  [{ status: 'ongoing', goingCount: 4 }, 'Пойду, если есть место', undefined, 'join'],
  [{ myMembershipStatus: 'pending' }, 'Заявка отправлена', 'Отозвать заявку', 'withdraw'],
  [{ myMembershipStatus: 'rejected' }, 'Заявка отклонена', undefined, undefined],
  [{ myMembershipStatus: 'waitlisted', waitlistPosition: 2 }, 'В очереди 2-й', 'Выйти из очереди', 'leaveQueue'],
  [{ myMembershipStatus: 'waitlisted', waitlistPosition: null }, 'Вы в очереди', 'Выйти из очереди', 'leaveQueue'],
  [{ myMembershipStatus: 'confirmed' }, 'Вы идёте ✓', 'Выйти из встречи', 'leave'],
  [{ joined: true, type: 'trip' }, 'Вы идёте ✓', 'Выйти из поездки', 'leave'],
])('%j: «%s»', (fields, label, spoken, press) => {
  // toEqual treats an undefined property as a missing one, so these rows also match answers that
  // leave out spoken or press.
  expect(joinButton(activityOf(fields))).toEqual({ label, spoken, press })
})
