/*
 * Checks that reading the viewer's meetings brings the phone's reminders into line with what they
 * host. The notification calls are mocked to write to, delete from and list one shared map of
 * identifier to ISO time, so comparing that map compares what the phone has scheduled. A test
 * signs in, prepares the map or the cache, calls `listMyNext` and then polls, because the
 * reminders may settle after the list has been returned.
 */
import { waitFor } from '@testing-library/react-native'
import {
  cancelScheduledNotificationAsync,
  getAllScheduledNotificationsAsync,
  type NotificationRequest,
  type NotificationRequestInput,
  scheduleNotificationAsync,
} from 'expo-notifications'

import { activityOf } from '@/test/activity'
import { meetingId, useTestService } from '@/test/service'

import { api } from '../client/api'
import { cacheSet } from '../storage/cache'
import { listMyNext } from './mine'
import { changeActivity } from './organising'

const service = useTestService()

const [MOVED, CANCELLED] = [meetingId('nastolki'), meetingId('pasta')]
const [NEW, HELPED] = [meetingId('kofe'), meetingId('knigi')]

/** When the phone will speak of which meeting. */
const reminders = new Map<string, string>()
jest.mocked(scheduleNotificationAsync).mockImplementation(async ({ identifier = '', trigger }) => {
  // The trigger type is a union, and only its dated member has the `date` that is recorded here.
  const { date } = trigger as Extract<NotificationRequestInput['trigger'], { date: unknown }>
  reminders.set(identifier, new Date(date).toISOString())
  return identifier
})
// `void` drops the boolean of `delete`, so the promise resolves to undefined.
jest.mocked(cancelScheduledNotificationAsync).mockImplementation(async id => void reminders.delete(id))
jest
  .mocked(getAllScheduledNotificationsAsync)
  .mockImplementation(async () => [...reminders.keys()].map(identifier => ({ identifier }) as NotificationRequest))

beforeEach(() => reminders.clear())

test('the phone reminds of all that its user hosts and of nothing else, as it was changed on another device', async () => {
  await service.signInAs('masha')
  // 'earlier' is no ISO time, so a reminder that is merely left alone fails the comparison below.
  // 'gone' is the id of no meeting used here.
  for (const id of [MOVED, CANCELLED, HELPED, 'gone']) reminders.set(id, 'earlier')
  await service.act('masha', `PATCH /activities/${MOVED}`, { startsAt: '2099-03-14T19:00:00.000Z', endsAt: null })
  await service.act('masha', `PATCH /activities/${NEW}`, { startsAt: '2099-03-21T19:00:00.000Z', endsAt: null })
  await service.act('masha', `POST /activities/${CANCELLED}/cancel`, { reason: 'Дождь' })

  // Doesn't tell of the hosted meetings as they are.
  const release = service.hold('GET /me/activities', { times: 1 })
  // Not awaited yet: the answer is held until `release()`, so waiting here would hang. The title
  // changes while this read is under way.
  const reading = listMyNext()
  await changeActivity(MOVED, { title: 'Лото' })
  release()
  await reading

  // Each time is the new start less the hour's lead, 19:00 to 18:00. The whole map is compared, so
  // the cancelled, the helped and the unknown meeting must all have lost theirs.
  await waitFor(() =>
    expect(Object.fromEntries(reminders)).toEqual({
      [MOVED]: '2099-03-14T18:00:00.000Z',
      [NEW]: '2099-03-21T18:00:00.000Z',
    }),
  )
})

test('a host whose role is not told is known by their id', async () => {
  await service.signInAs('masha')
  const hosted = activityOf({ startsAt: '2099-03-14T19:00:00.000Z' })
  await cacheSet('me', { id: hosted.host.id })
  // Answers the next `api.get` only; later ones go their usual way.
  jest.spyOn(api, 'get').mockResolvedValueOnce({ items: [hosted] })
  await listMyNext()
  await waitFor(() => expect([...reminders.keys()]).toEqual([hosted.id]))
})
