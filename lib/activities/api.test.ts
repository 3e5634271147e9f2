import { meetingId, useTestService } from '@/test/service'

import { cancelActivity } from './api'

const service = useTestService()

test('cancelling once more, as after a lost answer, is no failure; cancelling a past meeting is', async () => {
  await service.signInAs('masha')
  await cancelActivity(meetingId('nastolki'), 'Заболела')
  await cancelActivity(meetingId('nastolki'), 'Заболела')
  await expect(cancelActivity(meetingId('obed'), 'Заболела')).rejects.toMatchObject({ code: 'ACTIVITY_CLOSED' })
})
