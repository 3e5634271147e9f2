/*
 * Checks that a meeting already on the map takes up changes made elsewhere. Each test loads the
 * meetings nearby as masha, has the host pasha move one at the service, and then sets off one way
 * of hearing about it: joining, opening the meeting's page, a live notification or a gap in the
 * connection. The shared service and the id of one meeting tie the steps together.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'

import { AuthProvider } from '@/lib/account/session'
import { useMyNext } from '@/lib/activities/mine'
import { useActivity } from '@/lib/activities/useActivity'
import { useChangedActivities } from '@/lib/activities/useChangedActivities'
import { noteGap } from '@/lib/client/changes'
import { followOthers } from '@/lib/client/liveUpdates'
import { DAY_MS } from '@/lib/durations'
import type { Activity, Notification } from '@/lib/records'
import { sendLive } from '@/test/liveSocket'
import { Phone } from '@/test/Phone'
import { meetingId, useTestService } from '@/test/service'

import { useNearby } from './useNearby'

const service = useTestService()
const CENTER = { lat: 55.75, lng: 37.62 }
const id = meetingId('voleybol')

/** Shows the meetings nearby, then lets the host move one by two days. */
async function openBeforeMove() {
  await service.signInAs('masha')
  const useMap = () => {
    useMyNext()
    return useNearby(CENTER, '', useChangedActivities())
  }
  const { result } = await renderHook(useMap, { wrapper: Phone })
  // Looks the meeting up in the latest render at each call, so the waits below see updates. The
  // cast hides that it may be undefined.
  const known = () => result.current.nearby.find(activity => activity.id === id) as Activity
  // The old day must be on the map before the host moves the meeting, or the tests would prove
  // nothing about updating.
  await waitFor(() => expect(known()).toBeDefined())
  const startsAt = new Date(Date.parse(known().startsAt) + 2 * DAY_MS).toISOString()
  await service.act('pasha', `PATCH /activities/${id}`, { startsAt, endsAt: null })
  return { known, startsAt, join: () => act(() => result.current.onJoin(known())) }
}

// The join runs once undisturbed and once with its answer cut; both must end with the new day and
// the seat taken.
test.each([{}, { cut: 'answer' as const }])(
  'whoever joins a meeting that was moved reads the new day: %j',
  async trouble => {
    const { known, startsAt, join } = await openBeforeMove()
    service.refuse('POST /activities/*/join', trouble)
    await join()
    await waitFor(() => expect(known()).toMatchObject({ startsAt, joined: true }))
  },
)

test('the new day that its page has shown is on the map, too', async () => {
  await service.signInAs('masha')
  const { known, startsAt } = await openBeforeMove()
  // Rendered in a tree of its own, so what the page loads has to reach the map through state
  // shared outside React's tree.
  renderHook(() => useActivity(id), { wrapper: AuthProvider })
  await waitFor(() => expect(known()).toMatchObject({ startsAt }))
})

test('the news of a move bring the new day', async () => {
  await service.signInAs('masha')
  const stopListening = followOthers()
  const { known, startsAt } = await openBeforeMove()
  // The notification carries the meeting's id but not its new start, so the new day cannot come
  // from the message itself.
  sendLive('notification.created', { notification: { data: { activityId: id } } as Notification })
  await waitFor(() => expect(known()).toMatchObject({ startsAt }))
  stopListening()
})

test('what the host has done while the line was down is on the map, too', async () => {
  await service.signInAs('masha')
  await service.act('masha', `POST /activities/${id}/join`)
  const { known, startsAt } = await openBeforeMove()
  act(noteGap)
  await waitFor(() => expect(known()).toMatchObject({ startsAt }))
  await service.act('pasha', `POST /activities/${id}/cancel`, { reason: 'Дождь' })
  // The second gap follows a cancellation, and this time the meeting has to leave the list instead
  // of being updated in it.
  act(noteGap)
  await waitFor(() => expect(known()).toBeUndefined())
})
