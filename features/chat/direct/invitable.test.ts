/*
 * Checks which meetings are offered when the user invites somebody. The table runs the plain
 * filter on role, status and start, while the other tests run the whole listing against the test
 * service, signed in as the host. Those call listMyNext first, since listInvitable starts from the
 * meetings already known and reads the full list when none of them can be offered.
 */
import { listMyNext } from '@/lib/activities/mine'
import { HOUR_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { meetingId, personId, useTestService } from '@/test/service'

import { invitableOf, listInvitable } from './invitable'

const service = useTestService()

// A status of 'ongoing' isn't enough: with no end given, a meeting begun 2 hours ago is still
// offered, one begun 4 hours ago no longer.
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

test('offers the meetings to which the person doesn’t go, also after eight to which they do', async () => {
  await service.signInAs('vera')
  // Eight is as many as listInvitable looks at. As the person goes to all of these, the ninth
  // meeting is sure to be found only because those without the person are sorted to the front
  // before the cut.
  for (let count = 0; count < 8; count += 1) {
    const startsAt = new Date(Date.now() + HOUR_MS).toISOString()
    const { activity } = await service.act<{ activity: Activity }>('vera', 'POST /activities', {
      ...{ type: 'coffee', title: 'Чай', description: null, place: 'Даблби', lat: 55.76, lng: 37.62 },
      ...{ secret: null, startsAt, endsAt: null, capacity: 4, visibility: 'public', requiresApproval: false },
      ...{ trackingEnabled: false, interestTags: [], communityId: null },
    })
    await service.act('katya', `POST /activities/${activity.id}/join`)
  }
  await listMyNext()
  expect((await listInvitable(personId('katya'))).map(({ id }) => id)).toEqual([meetingId('knigi')])
})

test('reads not all meetings ever for somebody who goes to each that is known', async () => {
  await service.signInAs('vera')
  await listMyNext()
  // Counts the requests so far for the user's own meetings, so that a difference shows whether the
  // full list was read.
  const reads = () => service.requests().filter(({ path }) => path.startsWith('/me/activities')).length
  const before = reads()
  // The elements are evaluated in order, so the second count is taken after listInvitable has
  // finished and includes its requests.
  expect([await listInvitable(personId('masha')), reads()]).toEqual([[], before])
})
