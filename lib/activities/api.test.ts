/*
 * Runs cancelling and deleting against the test service, to show that a call counts by what became
 * of the meeting rather than by whether its answer arrived. Each test signs in first and then
 * works on the service's own meetings.
 */
import { meetingId, useTestService } from '@/test/service'

import { cancelActivity, deleteActivity } from './api'

const service = useTestService()

test('cancelling once more, as after a lost answer, is no failure; cancelling a past meeting is', async () => {
  await service.signInAs('masha')
  await cancelActivity(meetingId('nastolki'), 'Заболела')
  await cancelActivity(meetingId('nastolki'), 'Заболела')
  // This meeting isn't found cancelled afterwards, so the first error reaches the caller.
  await expect(cancelActivity(meetingId('obed'), 'Заболела')).rejects.toMatchObject({ code: 'ACTIVITY_CLOSED' })
})

test('a meeting that was called off or deleted counts as such, though the answer got lost', async () => {
  await service.signInAs('masha')
  service.refuse('POST /activities/*/cancel', { cut: 'answer', times: 1 })
  await cancelActivity(meetingId('nastolki'), 'Заболела')
  service.refuse('DELETE /activities/*', { cut: 'answer', times: 1 })
  await deleteActivity(meetingId('nastolki'))
  // Here the deletion is refused outright, so the 503 must come through.
  service.refuse('DELETE /activities/*', { status: 503 })
  await expect(deleteActivity(meetingId('pasta'))).rejects.toMatchObject({ status: 503 })
})
