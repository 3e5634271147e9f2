/*
 * Runs `changeAtOnce` with calls that are delayed, refused or held back, and checks the order in
 * which they go out, what is shown and what a sign-out drops.
 */
import { heldCalls } from '@/test/heldCalls'

import { wipeDevice } from '../account/deviceWipe'
import { changeAtOnce } from './changeAtOnce'
import { delay } from './waiting'

// With 2 and 3 refused, the first call confirms 1 and the others leave it so: the end is 1.
test.each<[refused: number[], end: number]>([
  [[], 3],
  [[1], 3],
  [[3], 2],
  [[2, 3], 1],
  [[1, 2, 3], 0],
])('of three quick changes %j are refused: the screen ends at %i', async (refused, end) => {
  const shown = [0]
  const arrived: number[] = []
  const change = (to: number) =>
    changeAtOnce({
      record: 'stars',
      from: shown.at(-1)!,
      to,
      show: stars => shown.push(stars),
      send: async () => {
        // The first call is the slowest: without the queue, 2 and 3 would arrive before it.
        await delay(to === 1 ? 10 : 0)
        arrived.push(to)
        if (refused.includes(to)) throw new Error('Refused')
      },
    })

  const outcomes = await Promise.allSettled([1, 2, 3].map(change))
  expect(arrived).toEqual([1, 2, 3])
  expect(shown).toEqual([0, 1, 2, 3, end])
  expect(outcomes.filter(({ status }) => status === 'rejected')).toHaveLength(refused.length)
})

test('what the service says to a switch is no value of it', async () => {
  const show = jest.fn()
  // An object isn't of the type of `to`, so `false` counts as confirmed.
  const send = async () => ({}) as unknown as void
  await changeAtOnce({ record: 'visited', from: true, to: false, show, send })
  expect(show).toHaveBeenLastCalledWith(false, true)
})

test('a change that waits at a sign-out is never sent, and the next user starts from their own value', async () => {
  const calls = heldCalls<void>()
  const show = jest.fn()
  const change = (from: number, to: number) => changeAtOnce({ record: 'stars', from, to, show, send: calls.call })
  const former = [change(0, 1), change(1, 2)]
  // Lets the first call go out, so that only the second still waits at the wipe.
  await delay(0)
  await wipeDevice()

  const next = change(4, 5)
  await calls.answer(0)
  await calls.answer(1)
  await Promise.all([...former, next])
  // The second change never went out; the next one starts from its own `from`, 4.
  expect(calls.call.mock.calls).toEqual([[0], [4]])
  expect(show).toHaveBeenLastCalledWith(5, true)
})
