/*
 * Fills two picks through the hook, wipes the device and expects both to be null again while the
 * provider stays mounted, so the wipe itself must have cleared them.
 */
import { act, renderHook } from '@testing-library/react-native'

import { wipeDevice } from '@/lib/account/deviceWipe'

import { PendingProvider, usePending } from './PendingPicks'

test('leaves the next user nothing of what the last one picked', async () => {
  const { result } = renderHook(usePending, { wrapper: PendingProvider })
  act(() => {
    result.current.setForward({ text: 'Код от двери 4512', imageUrl: null })
    result.current.setPoint({ name: 'Дом', lat: 55.75, lng: 37.62 })
  })
  await act(wipeDevice)
  expect(result.current).toMatchObject({ forward: null, point: null })
})
