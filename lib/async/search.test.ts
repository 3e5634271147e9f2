/*
 * Drives `useSearch` with fake timers and promises that the test settles by hand, so each test
 * decides when the typing pauses and in which order answers arrive. Requests are numbered from 0
 * in the order they were sent, and `answer` and `fail` settle the one with that number. What the
 * hook returned last is read through `shown`.
 */
import { act, renderHook } from '@testing-library/react-native'

import { useSearch } from './search'

/** A search whose answers come when the test says so. */
function startSearching(text: string) {
  const requests: { query: string; answer: (items: string[]) => void; fail: () => void }[] = []
  const search = (query: string) =>
    new Promise<string[]>((answer, reject) => {
      requests.push({ query, answer, fail: () => reject(new Error()) })
    })
  const { result, rerender } = renderHook((typed: string) => useSearch(typed, search), { initialProps: text })
  return {
    type: rerender,
    // The default is as long as the hook's own pause, so one call is just enough to send a
    // request.
    pause: (ms = 350) => act(() => jest.advanceTimersByTime(ms)),
    asked: () => requests.map(({ query }) => query),
    answer: (index: number, ...items: string[]) => act(async () => requests[index]!.answer(items)),
    fail: (index: number) => act(async () => requests[index]!.fail()),
    shown: () => result.current,
  }
}

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('asks from two letters on, once the typing pauses', () => {
  const { type, pause, asked, shown } = startSearching(' а ')
  pause()
  expect(asked()).toEqual([])
  expect(shown()).toMatchObject({ idle: true, loading: false })

  type('ан')
  pause(349)
  // A new text starts the pause anew, so twice 349 ms sends nothing. The next text differs only in
  // spaces, which are trimmed: the query is the same, the timer runs on, and 1 ms more completes
  // the 350.
  type('аня')
  pause(349)
  expect(asked()).toEqual([])
  type(' аня ')
  pause(1)
  expect(asked()).toEqual(['аня'])
  expect(shown()).toMatchObject({ idle: false, loading: true, items: [] })
})

test('shows the answer for the text as it stands only', async () => {
  const { type, pause, asked, answer, shown } = startSearching('ан')
  pause()
  type('аня')
  // Request 0 asked for «ан», but «аня» stands there by now, so its answer must neither show nor
  // end the loading.
  await answer(0, 'Андрей')
  expect(shown()).toMatchObject({ loading: true, items: [] })
  pause()
  await answer(1, 'Аня')
  expect(shown()).toMatchObject({ loading: false, items: ['Аня'] })

  type('а')
  expect(shown()).toMatchObject({ idle: true, items: [] })
  // The answer kept last is still the one for «аня», so it shows again without loading. The query
  // did change in between, though, so a third request follows after the pause.
  type('аня')
  expect(shown()).toMatchObject({ loading: false, items: ['Аня'] })
  pause()
  expect(asked()).toEqual(['ан', 'аня', 'аня'])
})

test('a failed search has found nobody', async () => {
  const { pause, fail, shown } = startSearching('аня')
  pause()
  await fail(0)
  expect(shown()).toMatchObject({ failed: true, loading: false, items: [] })
})

test('keeps what was found until the next answer, though not once the field was emptied', async () => {
  const { type, pause, answer, shown } = startSearching('аня')
  expect(shown().found).toBeUndefined()
  pause()
  await answer(0, 'Аня')
  type('аня п')
  pause()
  expect(shown()).toMatchObject({ loading: true, found: ['Аня'] })
  await answer(1)
  expect(shown().found).toEqual([])

  type('аня')
  pause()
  await answer(2, 'Аня')
  // An idle search clears the held list too. Otherwise «боря» would start with the people found
  // for «аня».
  type('')
  expect(shown().found).toBeUndefined()
  type('боря')
  expect(shown()).toMatchObject({ loading: true, found: undefined })
})
