import type { Activity } from '@/lib/records'

import { invitableOf } from './invitable'

test.each([
  ['owner', 'ongoing', -2, 1],
  ['organizer', 'upcoming', 5, 1],
  ['owner', 'ongoing', -4, 0],
  ['owner', 'cancelled', 5, 0],
  ['guest', 'upcoming', 5, 0],
])('the %s of a meeting that is %s and starts in %i hours is offered %i', (myRole, status, hours, count) => {
  const startsAt = new Date(Date.now() + hours * 3_600_000).toISOString()
  expect(invitableOf([{ myRole, status, startsAt } as Activity])).toHaveLength(count)
})
