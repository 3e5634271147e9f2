/*
 * Checks the cover shown after joining: its wording, which ways to bring a friend it offers, and
 * when the reminder card goes away. Tests render through `show` and wait for the reminder card,
 * which appears only after the notification permission has been read.
 */
import { act, render, screen, userEvent, waitFor } from '@testing-library/react-native'
import * as Notifications from 'expo-notifications'
import { Linking, Share } from 'react-native'

import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'
import { setAppState } from '@/test/comings'
import { Phone } from '@/test/Phone'
import { meetingId, useTestService } from '@/test/service'

import { YouGoingView } from './YouGoingView'

const service = useTestService()

const show = (fields: Partial<Activity>, left: number) =>
  render(<YouGoingView activity={activityOf(fields)} left={left} onDone={() => {}} />, {
    wrapper: Phone,
  })

test('says the weekday, and leaves out a place that is not known', async () => {
  // Month 2 is March, and 13 March 2026 is a Friday. The empty place must leave no separator
  // behind after the time.
  show({ title: 'Кофе', startsAt: new Date(2026, 2, 13, 19, 0).toISOString(), place: '' }, 3)
  expect(screen.getByRole('heading', { name: 'Вы идёте в пятницу' })).toBeOnTheScreen()
  expect(screen.getByText('Кофе · 19:00')).toBeOnTheScreen()
  expect(screen.getByText('осталось 3 места')).toBeOnTheScreen()
  await screen.findByTestId('you-going-notify')
})

// After the fields come the free seats, whether the invite button shows, and whether the link to
// keep a seat shows. With 0 seats the viewer's own plus-one record is enough for the card, and a
// seat already held removes only the link.
test.each<[string, Partial<Activity>, number, boolean, boolean]>([
  ['a full meeting', {}, 0, false, false],
  ['a full meeting with a seat to ask for', { myPlusOne: { held: false, guestJoined: false } }, 0, true, true],
  ['by invitation', { visibility: 'inviteOnly', myPlusOne: { held: false, guestJoined: false } }, 2, false, false],
  ['a kept seat', { myPlusOne: { held: true, guestJoined: false } }, 2, true, false],
])('%s', async (_name, fields, left, invites, keepsSeat) => {
  show({ status: 'upcoming', ...fields }, left)
  // The absences below mean something only once the screen has settled.
  await screen.findByTestId('you-going-notify')
  expect(screen.queryByTestId('you-going-invite') !== null).toBe(invites)
  expect(screen.queryByText('Иду с другом — придержать место ›') !== null).toBe(keepsSeat)
})

test('a second tap while the friend’s link is on its way opens no second share sheet', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' })
  await service.signInAs('masha')
  // Holding back the answer keeps the first press under way while the second one lands.
  const release = service.hold('GET /activities/*/guest-link')
  show({ id: meetingId('beg') }, 1)
  await userEvent.press(await screen.findByTestId('you-going-invite'))
  await userEvent.press(screen.getByTestId('you-going-invite'))
  release()
  await waitFor(() => expect(share).toHaveBeenCalled())
  // The wait above proves only that the sheet opened; the single request proves that the second
  // tap started nothing.
  expect(service.requests().filter(({ path }) => path.endsWith('/guest-link'))).toHaveLength(1)
})

test('offers reminders until they are allowed', async () => {
  // No permission is granted at this point, so the press has to fall through to the phone's
  // settings.
  const openSettings = jest.spyOn(Linking, 'openSettings').mockResolvedValue()
  show({}, 1)
  await userEvent.press(await screen.findByTestId('you-going-notify'))
  expect(openSettings).toHaveBeenCalled()

  // Answers just the next request with a grant, so the second press hides the card without a trip
  // to the settings.
  jest
    .mocked(Notifications.requestPermissionsAsync)
    .mockResolvedValueOnce({ status: 'granted' } as Notifications.NotificationPermissionsStatus)
  await userEvent.press(screen.getByTestId('you-going-notify'))
  await waitFor(() => expect(screen.queryByTestId('you-going-notify')).not.toBeOnTheScreen())
})

test('offers them no more after a return from the settings in which they were switched on', async () => {
  show({}, 1)
  await screen.findByTestId('you-going-notify')
  // Queued after the card has appeared, so the first read doesn't use it up and it answers the one
  // made on return.
  jest
    .mocked(Notifications.getPermissionsAsync)
    .mockResolvedValueOnce({ granted: true } as Notifications.NotificationPermissionsStatus)
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  await waitFor(() => expect(screen.queryByTestId('you-going-notify')).not.toBeOnTheScreen())
})
