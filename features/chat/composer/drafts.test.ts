import { waitFor } from '@testing-library/react-native'

const mockStored = new Map<string, string>()
jest.mock('@/lib/storage/cache', () => ({
  cacheGet: async (key: string) => JSON.parse(mockStored.get(key) ?? 'null'),
  cacheSet: async (key: string, value: unknown) => void mockStored.set(key, JSON.stringify(value)),
}))

/** A fresh process, or another tab: it knows only what is stored. */
async function startApp() {
  let app: typeof import('./drafts') & typeof import('@/test/comings')
  jest.isolateModules(() => {
    app = { ...require('@/test/comings'), ...require('./drafts') }
  })
  const { hasDraft } = app!
  if (mockStored.size > 0) await waitFor(() => expect(hasDraft('half-written')).toBe(true))
  return app!
}

const untilStored = (text: string) => waitFor(() => expect(mockStored.get('drafts')).toContain(text))

test('a half-written message is there again after the phone has ended the app behind another one; a sent one is not, whatever another tab holds', async () => {
  const { keepDraft, setAppState } = await startApp()
  keepDraft('half-written', 'Буду в')
  keepDraft('sent', 'Иду')
  setAppState('background')
  await untilStored('Иду')
  const otherTab = await startApp()
  keepDraft('sent')
  await waitFor(() => expect(mockStored.get('drafts')).not.toContain('Иду'))
  otherTab.keepDraft('elsewhere', 'Какой адрес?')
  otherTab.setAppState('background')
  await untilStored('Какой адрес?')
  const { hasDraft } = await startApp()
  expect(['half-written', 'sent', 'elsewhere'].map(hasDraft)).toEqual([true, false, true])
})
