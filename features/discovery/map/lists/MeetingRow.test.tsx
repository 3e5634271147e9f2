/*
 * Renders one MeetingRow at a time and checks what it offers and says. The first table fixes which
 * join button a meeting gets, if it gets one, from its fields and the hour. The second checks that
 * an unanswered request or a place in the queue is named in the facts line.
 */
import { render, screen } from '@testing-library/react-native'

import { HOUR_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'

import { MeetingRow } from './MeetingRow'

// Each case changes a few fields of a ready-made meeting; hoursOn moves the clock forward and
// leaves the meeting's own times alone.
test.each<[string, Partial<Activity>, hoursOn: number, button: string | null]>([
  ['that takes people', {}, 0, 'Пойду'],
  ['that is full', { goingCount: 4 }, 0, 'Пойду в очередь'],
  ['that is full and has begun', { goingCount: 4, status: 'ongoing' }, 0, null],
  ['that has ended since the map was loaded', {}, 5, null],
  ['that was cancelled', { status: 'cancelled' }, 0, null],
  ['whose host has refused the viewer', { myMembershipStatus: 'rejected' }, 0, null],
  ['of the viewer', { myRole: 'owner' }, 0, null],
])('the button of a meeting %s', (_name, fields, hoursOn, button) => {
  render(<MeetingRow activity={activityOf(fields)} now={Date.now() + hoursOn * HOUR_MS} onJoin={jest.fn()} />)
  // The pattern rules out both wordings, so a queue button cannot slip through where no button is
  // expected.
  if (button) expect(screen.getByRole('button', { name: button })).toBeOnTheScreen()
  else expect(screen.queryByRole('button', { name: /^Пойду/ })).toBeNull()
})

test.each([
  ['pending', /^Заявка отправлена · /],
  ['waitlisted', /^В очереди · /],
] as const)('whoever is %s does not take that for a seat', (myMembershipStatus, words) => {
  render(<MeetingRow activity={activityOf({ myMembershipStatus })} now={Date.now()} onJoin={jest.fn()} />)
  // The facts stand in a view hidden from screen readers, so the query would miss them without
  // includeHiddenElements.
  expect(screen.getByText(words, { includeHiddenElements: true })).toBeTruthy()
})
