/*
 * Renders `MeetingCard` with a given `now` and looks at what the viewer can read and press. One
 * test covers the title that repeats the kind, the other the actions that must go once the meeting
 * is over.
 */
import { render, screen } from '@testing-library/react-native'

import { HOUR_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'

import { MeetingCard } from './MeetingCard'

const START = Date.now() + HOUR_MS

test.each([
  ['Новички за одним столом', true],
  ['кофе', false],
])('the title «%s» stands below the kind: %s', (title, stands) => {
  const activity = activityOf({ title })
  render(
    <MeetingCard
      activity={activity}
      now={Date.now()}
      busy={false}
      onOpen={jest.fn()}
      onJoin={jest.fn()}
      onLeave={jest.fn()}
    />,
  )
  // The words of the card are hidden from accessibility, so a plain query would miss them even
  // when they are drawn.
  expect(screen.queryByText(title, { includeHiddenElements: true }) !== null).toBe(stands)
})

test.each<[string, RegExp, Partial<Activity>]>([
  ['left', /^Вы идёте/, { joined: true }],
  ['joined', /^Попроситься/, { requiresApproval: true }],
])('a meeting that ends while the page is open can’t be %s any more', (_done, name, fields) => {
  const activity = activityOf({ ...fields, startsAt: new Date(START).toISOString() })
  const card = (now: number) => (
    <MeetingCard activity={activity} now={now} busy={false} onOpen={jest.fn()} onJoin={jest.fn()} onLeave={jest.fn()} />
  )
  // Only `now` differs between the two drawings. The patterns are anchored at the start because
  // the button over the whole card has a label that begins with the kind.
  render(card(START))
  expect(screen.getByRole('button', { name })).toBeOnTheScreen()
  screen.rerender(card(START + 5 * HOUR_MS))
  expect(screen.queryByRole('button', { name })).toBeNull()
})
