import {
  cancelScheduledNotificationAsync,
  getAllScheduledNotificationsAsync,
  type NotificationRequest,
  scheduleNotificationAsync,
} from 'expo-notifications'

import type { Activity } from '@/lib/records'
import { meetingId, useTestService } from '@/test/service'

import { changeActivity } from './organising'
import { listMyActivities, listMyNext } from './mine'

const service = useTestService()

const [MOVED, CANCELLED, GONE] = [meetingId('nastolki'), meetingId('pasta'), 'gone']
const takenBack = () => jest.mocked(cancelScheduledNotificationAsync).mock.calls.flat()

test('the next meetings leave the reminders of later ones alone', async () => {
  await service.signInAs('masha')
  const later = {
    ...{ type: 'coffee', title: 'Кофе', startsAt: '2099-03-14T19:00:00.000Z', endsAt: null, capacity: 0 },
    ...{ place: 'Парк', lat: 55.7, lng: 37.6, visibility: 'public', requiresApproval: false, interestTags: [] },
    ...{ description: null, secret: null, trackingEnabled: false, communityId: null },
  }
  const create = () => service.act<{ activity: Activity }>('masha', 'POST /activities', later)
  const made = await Promise.all(Array.from({ length: 20 }, create))
  const identifier = made.at(-1)!.activity.id
  jest.mocked(getAllScheduledNotificationsAsync).mockResolvedValue([{ identifier } as NotificationRequest])
  expect((await listMyNext()).map(({ id }) => id)).not.toContain(identifier)
  await new Promise(process.nextTick)
  expect(takenBack()).toEqual([])
})

test('reminders follow what was changed on another device', async () => {
  await service.signInAs('masha')
  const scheduled = [MOVED, CANCELLED, GONE].map(identifier => ({ identifier }) as NotificationRequest)
  jest.mocked(getAllScheduledNotificationsAsync).mockResolvedValue(scheduled)
  await service.act('masha', `PATCH /activities/${MOVED}`, { startsAt: '2099-03-14T19:00:00.000Z', endsAt: null })
  await service.act('masha', `POST /activities/${CANCELLED}/cancel`, { reason: 'Дождь' })

  // Neither tells of the hosted meetings as they are.
  await listMyActivities('guest')
  const release = service.hold('GET /me/activities', { times: 1 })
  const reading = listMyActivities()
  await changeActivity(MOVED, { title: 'Лото' })
  release()
  await reading
  expect(takenBack()).toEqual([])

  await listMyActivities('host')
  await new Promise(process.nextTick)
  expect(takenBack()).toEqual([MOVED, CANCELLED, GONE])
  expect(scheduleNotificationAsync).toHaveBeenCalledTimes(1)
  expect(scheduleNotificationAsync).toHaveBeenCalledWith(
    expect.objectContaining({
      identifier: MOVED,
      trigger: expect.objectContaining({ date: new Date('2099-03-14T18:00:00.000Z') }),
    }),
  )
})
