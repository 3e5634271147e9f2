import { waitFor } from '@testing-library/react-native'
import {
  cancelScheduledNotificationAsync,
  getAllScheduledNotificationsAsync,
  type NotificationRequest,
  scheduleNotificationAsync,
} from 'expo-notifications'

import { meetingId, useTestService } from '@/test/service'

import { changeActivity } from './organising'
import { listMyNext } from './mine'

const service = useTestService()

const [MOVED, CANCELLED, GONE] = [meetingId('nastolki'), meetingId('pasta'), 'gone']

beforeEach(() => jest.clearAllMocks())

const takenBack = () => jest.mocked(cancelScheduledNotificationAsync).mock.calls.flat()

const remindOf = (...ids: string[]) =>
  jest
    .mocked(getAllScheduledNotificationsAsync)
    .mockResolvedValue(ids.map(identifier => ({ identifier }) as NotificationRequest))

test('reminders follow what was changed on another device', async () => {
  await service.signInAs('masha')
  remindOf(MOVED, CANCELLED, GONE)
  await service.act('masha', `PATCH /activities/${MOVED}`, { startsAt: '2099-03-14T19:00:00.000Z', endsAt: null })
  await service.act('masha', `POST /activities/${CANCELLED}/cancel`, { reason: 'Дождь' })

  // Doesn't tell of the hosted meetings as they are.
  const release = service.hold('GET /me/activities', { times: 1 })
  const reading = listMyNext()
  await changeActivity(MOVED, { title: 'Лото' })
  release()
  await reading

  await waitFor(() => expect(takenBack()).toEqual([MOVED, CANCELLED, GONE]))
  expect(scheduleNotificationAsync).toHaveBeenCalledTimes(1)
  expect(scheduleNotificationAsync).toHaveBeenCalledWith(
    expect.objectContaining({
      identifier: MOVED,
      trigger: expect.objectContaining({ date: new Date('2099-03-14T18:00:00.000Z') }),
    }),
  )
})
