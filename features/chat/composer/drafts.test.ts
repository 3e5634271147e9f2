const mockStored = new Map<string, string>()
jest.mock('@/lib/storage/cache', () => ({
  cacheGet: async (key: string) => JSON.parse(mockStored.get(key) ?? 'null'),
  cacheSet: async (key: string, value: unknown) => void mockStored.set(key, JSON.stringify(value)),
}))

/** A fresh process, which knows only what is stored. */
async function startApp() {
  let app: typeof import('./drafts') & typeof import('@/test/comings')
  jest.isolateModules(() => {
    app = { ...require('@/test/comings'), ...require('./drafts') }
  })
  await null
  return app!
}

test('a half-written message is there again after the phone has ended the app behind another one; a sent one is not', async () => {
  const { keepDraft, setAppState } = await startApp()
  keepDraft('half-written', 'Буду в')
  keepDraft('sent', 'Иду')
  setAppState('background')
  keepDraft('sent')
  const { hasDraft } = await startApp()
  expect(['half-written', 'sent'].map(hasDraft)).toEqual([true, false])
})
