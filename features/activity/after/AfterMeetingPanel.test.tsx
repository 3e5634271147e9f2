/*
 * Checks that the panel offers an owner with three people waiting a second table before the
 * meeting, but not while it is under way.
 */
import { render, screen } from '@testing-library/react-native'

import type { MeetingPhase } from '@/lib/activities/phases'
import { activityView } from '@/lib/activities/rules'
import { activityOf } from '@/test/activity'

import { AfterMeetingPanel } from './AfterMeetingPanel'

test.each<[MeetingPhase, boolean]>([
  ['eve', true],
  ['now', false],
])('a second table at the same time is offered in the phase "%s": %s', (phase, isOffered) => {
  const activity = activityOf({ myRole: 'owner', waitlistCount: 3 })
  render(<AfterMeetingPanel activity={activity} view={activityView(activity, {})} phase={phase} />)
  // queryAllByRole returns an empty list where getAllByRole would throw, so one assertion serves
  // both rows.
  expect(screen.queryAllByRole('button', { name: 'Собрать второй стол' })).toHaveLength(isOffered ? 1 : 0)
})
