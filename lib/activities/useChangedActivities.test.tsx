/*
 * Checks, for a signed-in user against a test service, which readings of one meeting a list takes
 * over. Each list asks for what was read after its own moment, so the tests turn on the order of
 * moments, news and reads.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'

import { Phone } from '@/test/Phone'
import { meetingId, useTestService } from '@/test/service'

import { noteNews } from '../client/changes'
import { nextMoment } from '../client/requests'
import { getActivity } from './api'
import { noteRead, showAtOnce } from './known'
import { useChangedActivities } from './useChangedActivities'

const service = useTestService()
const id = meetingId('sketch')

/**
 * The moment is taken before rendering, so whatever is read later counts as newer than the list.
 * The returned function looks at the latest render each time it is called.
 */
const openList = () => {
  const askedAt = nextMoment()
  const { result } = renderHook(useChangedActivities, { wrapper: Phone })
  return () => result.current(askedAt).get(id)
}
const reads = () => service.requests().filter(({ path }) => path === `/activities/${id}`)

beforeEach(() => service.signInAs('masha'))

test('what has changed is read once for all lists: a meeting that is closed to the viewer is gone until it opens', async () => {
  const lists = [openList(), openList()]
  await act(async () => {})
  await service.act('masha', `POST /activities/${id}/join`)
  service.refuse('GET /activities/*', { status: 403, code: 'FORBIDDEN', times: 1 })
  act(() => noteNews({ activityId: id }))
  await waitFor(() => expect(lists.map(shown => shown())).toEqual([null, null]))
  act(() => noteNews({ activityId: id }))
  await waitFor(() => expect(lists.map(shown => shown()?.joined)).toEqual([true, true]))
  // One read for each piece of news, shared by both lists; separate reads would make four.
  expect(reads()).toHaveLength(2)
})

test('an answer from before a join doesn’t take the join back', async () => {
  const shown = openList()
  // Taken before the join is shown, so the late `noteRead` carries the older moment and must lose.
  const askedAt = nextMoment()
  const before = await getActivity(id)
  act(() => showAtOnce({ ...before, joined: true }))
  act(() => noteRead(id, before, askedAt))
  expect(shown()?.joined).toBe(true)
})
