/*
 * Checks the bar's style for each pair of scheme and tone, then runs `scheduleReassert` against a
 * mock bar on fake timers.
 */
import { barStyleFor, scheduleReassert } from './statusBar'

test.each([
  ['light', 'ink', 'light-content'],
  ['light', 'tiles', 'dark-content'],
  ['dark', 'ink', 'dark-content'],
  ['dark', 'tiles', 'light-content'],
] as const)('in the %s scheme over %s: %s', (scheme, tone, style) => {
  expect(barStyleFor(scheme, tone)).toBe(style)
})

test('re-asserts after each delay until it is cancelled', () => {
  jest.useFakeTimers()
  const bar = { setHidden: jest.fn(), pushStackEntry: jest.fn(entry => entry), popStackEntry: jest.fn() }
  // By 1000 ms the timers at 0 and 400 have fired; cancelling stops the one at 1500, which leaves
  // two calls.
  const cancel = scheduleReassert(bar, [0, 400, 1500])
  jest.advanceTimersByTime(1000)
  cancel()
  cancel()
  jest.advanceTimersByTime(1000)
  expect(bar.setHidden.mock.calls).toEqual([[false], [false]])
  // Whatever was pushed is gone again.
  expect(bar.popStackEntry.mock.calls).toEqual(bar.pushStackEntry.mock.results.map(({ value }) => [value]))
  jest.useRealTimers()
})
