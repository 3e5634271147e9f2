/*
 * Checks how the phone's network reports are read, and that a mounted screen loads again once per
 * return, with its latest callback, and no more after unmounting.
 */
import { renderHook } from '@testing-library/react-native'

import { setAppState, setConnected } from '@/test/comings'

import { isOffline, useRefetchOnResume } from './network'

test('only a connection that is known to be missing counts as offline', () => {
  expect([true, null, false].map(isConnected => isOffline({ isConnected }))).toEqual([false, false, true])
})

test('loads again when the app or the network comes back, while the screen is shown', async () => {
  const refetch = jest.fn()
  const { rerender, unmount } = renderHook(useRefetchOnResume, { initialProps: refetch })
  // Online without having been offline is no return.
  setConnected(true)
  expect(refetch).not.toHaveBeenCalled()

  setAppState('background')
  setAppState('active')
  expect(refetch).toHaveBeenCalledTimes(1)
  setAppState('inactive')
  setAppState('active')
  setAppState('active')
  expect(refetch).toHaveBeenCalledTimes(2)

  setConnected(false)
  // Undetermined counts as online, so the return happens here and the `true` after it adds
  // nothing.
  setConnected(null)
  setConnected(true)
  expect(refetch).toHaveBeenCalledTimes(3)

  const newer = jest.fn()
  setAppState('background')
  // The new listener starts from the current app state, the background, and so still hears the
  // return.
  rerender(newer)
  setAppState('active')
  expect(newer).toHaveBeenCalledTimes(1)
  expect(refetch).toHaveBeenCalledTimes(3)

  unmount()
  setAppState('background')
  setAppState('active')
  expect(newer).toHaveBeenCalledTimes(1)
})
