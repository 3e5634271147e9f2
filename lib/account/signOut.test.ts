/*
 * Runs a whole sign-out on a fake clock and checks the outcomes, the total time and the log. The
 * steps cover each way to end: in time, by a rejected promise, by a throw before any promise
 * exists, and by outlasting the limit.
 */
import { runSignOut } from './signOut'

const fails = () => Promise.reject(new Error('no'))
const throws = () => {
  throw new Error('no')
}
/**
 * The timer starts when the step is run, not when the list is built, so waits add up one after
 * another.
 */
const after = (ms: number) => () => new Promise(resolve => setTimeout(resolve, ms))

test('goes through every step in order, whatever fails or hangs', async () => {
  jest.useFakeTimers()
  const lines: string[] = []
  const startedAt = Date.now()
  const signingOut = runSignOut(
    [
      { name: 'quick', run: after(10), timeoutMs: 100 },
      { name: 'failing', run: fails, timeoutMs: 100 },
      { name: 'broken', run: throws, timeoutMs: 100 },
      { name: 'hanging', run: after(1e9), timeoutMs: 100 },
    ],
    [
      { name: 'lost', run: throws },
      { name: 'long', run: after(60_000) },
    ],
    line => lines.push(line),
  )
  // 10 ms for quick, 100 for the hanging step's limit and 60 000 for the long final one; the
  // failing steps take none.
  await jest.advanceTimersByTimeAsync(60_110)
  const outcomes = ['quick: ok', 'failing: error', 'broken: error', 'hanging: timeout', 'lost: error', 'long: ok']
  expect(await signingOut).toEqual(outcomes)
  expect(Date.now() - startedAt).toBe(60_110)
  expect([lines[0], lines[3], lines[5]]).toEqual([
    '[signout] quick: ok 10 мс',
    '[signout] hanging: timeout 100 мс',
    '[signout] long: ok',
  ])
  jest.useRealTimers()
})
