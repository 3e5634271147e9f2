import assert from 'node:assert/strict'
import { test } from 'node:test'

import { useBrowser } from './browser'

const openApp = useBrowser()

const STRIP = 'Нет сети — показываем сохранённое'

test('the strip comes and goes with the network, and the feed catches up', async () => {
  const pings: string[] = []
  const { page } = await openApp({
    as: 'masha',
    prepare: async page => {
      page.on('request', request => request.method() === 'HEAD' && pings.push(request.url()))
    },
  })
  await page.getByText('Кофе и кроссворды').first().waitFor()

  await page.context().setOffline(true)
  await page.getByText(STRIP).waitFor()

  const reloaded = page.waitForResponse(/\/activities\?/)
  await page.context().setOffline(false)
  await page.getByText(STRIP).waitFor({ state: 'detached' })
  await reloaded
  assert.deepEqual(pings, [])
})
