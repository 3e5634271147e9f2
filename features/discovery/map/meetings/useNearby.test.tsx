import { act, renderHook, waitFor } from '@testing-library/react-native'

import { DAY_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { Phone } from '@/test/Phone'
import { meetingId, useTestService } from '@/test/service'

import { useNearby } from './useNearby'

const service = useTestService()
const CENTER = { lat: 55.75, lng: 37.62 }

test.each([{}, { cut: 'answer' as const }])(
  'whoever joins a meeting that was moved reads the new day: %j',
  async trouble => {
    await service.signInAs('masha')
    const id = meetingId('voleybol')
    const { result } = await renderHook(() => useNearby(CENTER), { wrapper: Phone })
    const known = () => result.current.nearby.find(activity => activity.id === id) as Activity
    await waitFor(() => expect(known()).toBeDefined())
    const startsAt = new Date(Date.parse(known().startsAt) + 2 * DAY_MS).toISOString()
    await service.act('pasha', `PATCH /activities/${id}`, { startsAt, endsAt: null })
    service.refuse('POST /activities/*/join', trouble)
    await act(() => result.current.onJoin(known()))
    await waitFor(() => expect(known()).toMatchObject({ startsAt, joined: true }))
  },
)
