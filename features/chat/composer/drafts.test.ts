/*
 * Checks that drafts and quotes outlive the app, and that a sent text doesn't come back through
 * another tab. Each `startApp` loads the drafts with an empty memory, and the instances share only
 * `mockStored`. Typed text gets there when the app goes to the background, so the tests call
 * `setAppState` and wait for the stored text before the next start.
 */
import { waitFor } from '@testing-library/react-native'

import type { Message } from '@/lib/records'

/**
 * Jest lifts the mock above the imports and lets its factory use outer variables only if their
 * names begin with `mock`.
 */
const mockStored = new Map<string, string>()
jest.mock('@/lib/storage/cache', () => ({
  cacheGet: async (key: string) => JSON.parse(mockStored.get(key) ?? 'null'),
  cacheSet: async (key: string, value: unknown) => void mockStored.set(key, JSON.stringify(value)),
}))

/** A fresh process, or another tab: it knows only what is stored. */
async function startApp() {
  let app: typeof import('./drafts') & typeof import('@/test/comings')
  // Both modules come from one registry, so that `setAppState` reaches the app state that these
  // drafts watch.
  jest.isolateModules(() => {
    app = { ...require('@/test/comings'), ...require('./drafts') }
  })
  const { hasDraft } = app!
  // Stored drafts are recalled in the background after loading. Both tests store a text under this
  // key, so its presence shows that the recall is done.
  if (mockStored.size > 0) await waitFor(() => expect(hasDraft('half-written')).toBe(true))
  return app!
}

beforeEach(() => mockStored.clear())

const untilStored = (text: string) => waitFor(() => expect(mockStored.get('drafts')).toContain(text))

test('a half-written message is there again after the phone has ended the app behind another one; a sent one is not, whatever another tab holds', async () => {
  const { keepDraft, setAppState } = await startApp()
  keepDraft('half-written', 'Буду в')
  keepDraft('sent', 'Иду')
  setAppState('background')
  await untilStored('Иду')
  const otherTab = await startApp()
  // Without a text the stored entry goes at once. The other tab still remembers «Иду», but only
  // from storage, so it doesn't write it again.
  keepDraft('sent')
  await waitFor(() => expect(mockStored.get('drafts')).not.toContain('Иду'))
  otherTab.keepDraft('elsewhere', 'Какой адрес?')
  otherTab.setAppState('background')
  await untilStored('Какой адрес?')
  const { hasDraft } = await startApp()
  expect(['half-written', 'sent', 'elsewhere'].map(hasDraft)).toEqual([true, false, true])
})

test('whoever goes on writing after a restart still answers the same message', async () => {
  const first = await startApp()
  first.keepQuote('half-written', { text: 'Во сколько?' } as Message)
  first.keepDraft('half-written', 'Буду в')
  first.setAppState('background')
  await untilStored('Буду в')
  const { keepDraft, setAppState } = await startApp()
  // Only the text is given here; the quote has to come from the recalled draft.
  keepDraft('half-written', 'Буду в семь')
  setAppState('background')
  await untilStored('семь')
  expect(mockStored.get('drafts')).toContain('Во сколько?')
})
