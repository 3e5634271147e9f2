/*
 * Runs a check-in against a test service that loses either the request once or its answer, then
 * reads the roster to see the user marked as arrived.
 */
import { meetingId, useTestService } from '@/test/service'

import { checkIn } from './checkIn'
import { loadRoster } from './roster'

const service = useTestService()

test.each([
  ['its answers got lost', { cut: 'answer' }],
  ['it got lost itself', { cut: 'connection', times: 1 }],
] as const)('a check-in counts, though %s', async (_case, trouble) => {
  await service.signInAs('kostya')
  // Only the check-in's POST is disturbed, so the sign-in and the roster still load normally.
  service.refuse('POST /activities/*/checkins', trouble)
  await checkIn(meetingId('sad'), { method: 'manual' })
  const guests = await loadRoster(meetingId('sad'))
  expect(guests.find(({ id }) => id === service.person('kostya').id)).toMatchObject({ arrived: true })
})
