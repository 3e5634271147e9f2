/*
 * Checks that the list of meetings catches up when the user returns to it. Each test opens the
 * screen in a stack, covers it with a blank page, changes something through the API alone, and
 * goes back. The covered screen stays mounted, so the new row has to come from its own catching up
 * and not from a first load.
 */
import { act, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'

import { api, path } from '@/lib/client/api'
import { DAY_MS } from '@/lib/durations'
import { Blank, openApp } from '@/test/openApp'
import { meetingId, useTestService } from '@/test/service'

import { MyActivitiesScreen } from './MyActivitiesScreen'

const service = useTestService()

test('whoever comes back finds the meeting that they have joined, without all of theirs being loaded again', async () => {
  await service.signInAs('masha')
  openApp('/my-activities', { index: Blank, 'my-activities': MyActivitiesScreen }, Stack)
  await screen.findByText(/^Как гость/)
  expect(screen.queryByText('Кофе и скетчбуки')).not.toBeOnTheScreen()
  act(() => router.push('/'))
  await act(() => api.post(path`/activities/${meetingId('sketch')}/join`))
  act(() => router.back())
  await screen.findByText('Кофе и скетчбуки')
  // Two requests are one first load, a request for each side. Loading everything again on return
  // would make four. The join itself goes to /activities/…, so the filter does not count it.
  expect(service.requests().filter(({ path }) => path.startsWith('/me/activities'))).toHaveLength(2)
})

test('a new meeting is there, even if its own page was never opened: its answer may have been lost', async () => {
  await service.signInAs('masha')
  // The screen starts on the host's side because the user's own new meeting is looked for there,
  // not among those joined as a guest.
  openApp('/my-activities', { index: Blank, 'my-activities': () => <MyActivitiesScreen tab="host" /> }, Stack)
  await screen.findByText(/^Как организатор/)
  act(() => router.push('/'))
  const startsAt = new Date(Date.now() + DAY_MS).toISOString()
  await act(() =>
    api.post(path`/activities`, {
      ...{ type: 'coffee', title: 'Утренний кофе', description: null, place: 'Даблби', lat: 55.76, lng: 37.62 },
      ...{ secret: null, startsAt, endsAt: null, capacity: 4, visibility: 'public', requiresApproval: false },
      ...{ trackingEnabled: false, interestTags: [], communityId: null },
    }),
  )
  act(() => router.back())
  await screen.findByText('Утренний кофе')
})
