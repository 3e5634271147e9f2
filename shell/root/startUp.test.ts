/*
 * Checks the root layout's upkeep with changed window sizes, app states and an opening link. The
 * status bar tests run on fake timers, so that each stretch of time can be counted exactly; the
 * link test waits in real time for the attribution to be stored.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'
import { Dimensions, Linking, StatusBar } from 'react-native'

import { pendingAttribution } from '@/lib/account/attribution'
import { lockUpright, turnFreely } from '@/lib/device/window/screen'
import { setAppState } from '@/test/comings'

import { useAttribution, useOrientation, useStatusBarUpkeep } from './startUp'

jest.mock('@/lib/device/window/screen', () => ({
  lockUpright: jest.fn(async () => {}),
  turnFreely: jest.fn(async () => {}),
}))

const resizeTo = (width: number, height: number) =>
  act(() => Dimensions.set({ window: { width, height, scale: 2, fontScale: 1 } }))

test('tablets turn, phones and narrow windows stay upright', () => {
  // The shorter side decides: 800 reaches the limit of 600, while 500 in the next step falls below
  // it.
  resizeTo(1280, 800)
  renderHook(useOrientation)
  expect(turnFreely).toHaveBeenCalledTimes(1)
  resizeTo(500, 800)
  expect(lockUpright).toHaveBeenCalledTimes(1)
})

describe('the status bar is asserted again', () => {
  const setHidden = jest.spyOn(StatusBar, 'setHidden').mockReturnValue()
  // Counts only the calls within the given stretch, as earlier ones are cleared first.
  const assertedAfter = (ms: number) => {
    setHidden.mockClear()
    jest.advanceTimersByTime(ms)
    return setHidden.mock.calls.length
  }

  beforeEach(() => jest.useFakeTimers())
  afterEach(() => jest.useRealTimers())

  test('while the start settles, and anew after a resize', () => {
    renderHook(useStatusBarUpkeep)
    // Of the delays 0, 400 and 1500 two are due by now. The resize cancels the third and starts
    // all three anew, so the last one comes exactly 1500 ms after it.
    expect(assertedAfter(400)).toBe(2)
    resizeTo(800, 390)
    expect(assertedAfter(1499)).toBe(2)
    expect(assertedAfter(1)).toBe(1)
    expect(assertedAfter(5000)).toBe(0)
  })

  test('when the app comes back: at once and a little later', () => {
    const { unmount } = renderHook(useStatusBarUpkeep)
    // The delay of 1500 is still pending here. The return replaces it with a single one of 400,
    // hence one later call and not two.
    jest.advanceTimersByTime(500)
    setAppState('background')
    setHidden.mockClear()
    setAppState('active')
    expect(setHidden).toHaveBeenCalledTimes(1)
    expect(assertedAfter(5000)).toBe(1)
    setAppState('active')
    unmount()
    expect(assertedAfter(5000)).toBe(0)
  })
})

test('the link that opened the app tells who brought a newcomer', async () => {
  jest.mocked(Linking.getInitialURL).mockResolvedValue('vl-app://a/1?ref=lev&utm_medium=share')
  renderHook(useAttribution)
  await waitFor(async () => expect(await pendingAttribution()).toEqual({ ref: 'lev', utmMedium: 'share' }))
})
