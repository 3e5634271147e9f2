import { waitFor } from '@testing-library/react-native'
import {
  cancelScheduledNotificationAsync,
  getAllScheduledNotificationsAsync,
  type NotificationRequest,
  scheduleNotificationAsync,
} from 'expo-notifications'

import type { Activity } from '@/lib/records'
import { meetingId, personId, useTestService } from '@/test/service'

import { changeActivity } from './organising'
import { listMyActivities, listMyNext } from './mine'

const service = useTestService()

const [MOVED, CANCELLED, GONE] = [meetingId('nastolki'), meetingId('pasta'), 'gone']

beforeEach(() => jest.clearAllMocks())

const takenBack = () => jest.mocked(cancelScheduledNotificationAsync).mock.calls.flat()

const remindOf = (...ids: string[]) =>
  jest
    .mocked(getAllScheduledNotificationsAsync)
    .mockResolvedValue(ids.map(identifier => ({ identifier }) as NotificationRequest))

test('the next meetings leave reminders of later ones, and of those that the user only helps with', async () => {
  await service.signInAs('masha')
  const later = {
    ...{ type: 'coffee', title: 'Кофе', startsAt: '2099-03-14T19:00:00.000Z', endsAt: null, capacity: 0 },
    ...{ place: 'Парк', lat: 55.7, lng: 37.6, visibility: 'public', requiresApproval: false, interestTags: [] },
    ...{ description: null, secret: null, trackingEnabled: false, communityId: null },
  }
  const create = () => service.act<{ activity: Activity }>('masha', 'POST /activities', later)
  const made = await Promise.all(Array.from({ length: 20 }, create))
  const unlisted = [made.at(-1)!.activity.id, meetingId('shahmaty')]
  await service.act('oleg', `POST /activities/${unlisted[1]}/organizers`, { userId: personId('masha'), role: 'admin' })
  remindOf(...unlisted)
  const listed = (await listMyNext()).map(({ id }) => id)
  expect(unlisted.filter(id => listed.includes(id))).toEqual([])
  await waitFor(() =>
    expect(jest.mocked(scheduleNotificationAsync).mock.calls.map(([{ identifier }]) => identifier)).toEqual(unlisted),
  )
})

test('reminders follow what was changed on another device', async () => {
  await service.signInAs('masha')
  remindOf(MOVED, CANCELLED, GONE)
  await service.act('masha', `PATCH /activities/${MOVED}`, { startsAt: '2099-03-14T19:00:00.000Z', endsAt: null })
  await service.act('masha', `POST /activities/${CANCELLED}/cancel`, { reason: 'Дождь' })

  // Doesn't tell of the hosted meetings as they are.
  const release = service.hold('GET /me/activities', { times: 1 })
  const reading = listMyActivities()
  await changeActivity(MOVED, { title: 'Лото' })
  release()
  await reading
  expect(takenBack()).toEqual([])

  await listMyActivities('host')
  await waitFor(() => expect(takenBack()).toEqual([MOVED, CANCELLED, GONE]))
  expect(scheduleNotificationAsync).toHaveBeenCalledTimes(1)
  expect(scheduleNotificationAsync).toHaveBeenCalledWith(
    expect.objectContaining({
      identifier: MOVED,
      trigger: expect.objectContaining({ date: new Date('2099-03-14T18:00:00.000Z') }),
    }),
  )
})
