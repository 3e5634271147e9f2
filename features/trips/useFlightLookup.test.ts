/*
 * Checks the flight lookup with requests that are held until the test answers them, by their
 * number from 0. Answers can thus come in any order, and fake timers pass the typing pause at
 * once.
 */
import { act, renderHook } from '@testing-library/react-native'

import { api } from '@/lib/client/api'
import type { LegKind } from '@/lib/records'
import { heldCalls } from '@/test/heldCalls'

import { useFlightLookup } from './useFlightLookup'

jest.useFakeTimers()

function openForm() {
  const directory = heldCalls<unknown>()
  jest.spyOn(api, 'get').mockImplementation(directory.call as typeof api.get)
  const onFound = jest.fn()
  const { result, rerender } = renderHook(([kind, code]: [LegKind, string]) => useFlightLookup(kind, code, onFound), {
    initialProps: ['flight', ''],
  })
  const type = (code: string, kind: LegKind = 'flight') => {
    rerender([kind, code])
    // Exactly the hook's pause; any less and the directory would not be asked yet.
    return act(() => jest.advanceTimersByTimeAsync(600))
  }
  return { directory, onFound, result, type }
}

test('a late answer for an earlier number changes nothing', async () => {
  const { directory, onFound, result, type } = openForm()
  await type('SU 1')
  await type('SU 12')
  // The second request is answered first, so the answer for "SU 1" arrives when "SU 12" already
  // stands in the field.
  await directory.answer(1, { flight: null })
  await directory.answer(0, { flight: { airline: 'Аэрофлот' } })
  expect(result.current).toEqual({ hint: 'Рейс не найден — заполните маршрут и время сами', locked: false })
  expect(onFound).not.toHaveBeenCalled()
})

test.each([
  ['a short number', 'SU ', 'flight'],
  ['another kind', 'SU 1860', 'train'],
] as const)('%s unlocks the route without asking', async (_name, code, kind) => {
  const { directory, result, type } = openForm()
  await type('SU 1860')
  await directory.answer(0, { flight: { airline: 'Аэрофлот' } })
  expect(result.current).toEqual({ hint: 'Аэрофлот', locked: true })
  await type(code, kind)
  expect(result.current).toEqual({ hint: null, locked: false })
  // One call in all: neither the short number nor the train was looked up.
  expect(directory.call.mock.calls).toEqual([['/flights/SU%201860']])
})
