import { meetingId, useTestService } from '@/test/service'

import { checkIn } from './checkIn'
import { loadRoster } from './roster'

const service = useTestService()

test('a check-in counts, though its answer got lost', async () => {
  await service.signInAs('kostya')
  service.refuse('POST /activities/*/checkins', { cut: 'answer', times: 1 })
  await checkIn(meetingId('sad'), { method: 'manual' })
  const guests = await loadRoster(meetingId('sad'))
  expect(guests.find(({ id }) => id === service.person('kostya').id)).toMatchObject({ arrived: true })
})
