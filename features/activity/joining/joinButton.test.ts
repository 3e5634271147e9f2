import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'

import { activityView } from '@/lib/activities/rules'
import { joinButton } from './joinButton'

test.each<[Partial<Activity>, string, string, string | undefined]>([
  [{}, 'Пойду', 'Пойду', 'joinAndPropose'],
  [{ type: 'trip' }, 'Пойду', 'Пойду', 'join'],
  [{ requiresApproval: true }, 'Подать заявку', 'Подать заявку', 'join'],
  [{ requiresApproval: true, myRole: 'invited' }, 'Принять приглашение', 'Принять приглашение', 'joinAndPropose'],
  [{ myRole: 'invited', goingCount: 4 }, 'Пойду, если освободится место', 'Пойду, если освободится место', 'join'],
  [{ myMembershipStatus: 'pending' }, 'Заявка отправлена', 'Отозвать заявку', 'withdraw'],
  [{ myMembershipStatus: 'rejected' }, 'Заявка отклонена', 'Заявка отклонена', undefined],
  [{ myMembershipStatus: 'waitlisted', waitlistPosition: 2 }, 'В очереди 2-й', 'Выйти из очереди', 'leaveQueue'],
  [{ myMembershipStatus: 'waitlisted', waitlistPosition: null }, 'Вы в очереди', 'Выйти из очереди', 'leaveQueue'],
  [{ myMembershipStatus: 'confirmed' }, 'Вы идёте ✓', 'Выйти из встречи', 'leave'],
  [{ joined: true, type: 'trip' }, 'Вы идёте ✓', 'Выйти из поездки', 'leave'],
])('%j: «%s»', (fields, label, spoken, press) => {
  const activity = activityOf(fields)
  expect(joinButton(activity, activityView(activity, {}))).toMatchObject({ label, spoken, press })
})
