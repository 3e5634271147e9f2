/*
 * Takes the network away from a running app, and from one that is just starting, and checks the
 * strip that tells of it. In both tests the strip has to leave when the network returns, and the
 * feed has to be asked for again without a step by the user. The second test first makes sure that
 * the week is stored, as it is all the app can show then.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { useBrowser } from './browser'
import { untilStored } from './support/device'
import { see } from './support/steps'

const openApp = useBrowser()

const STRIP = 'Нет сети — показываем сохранённое'

test('the strip comes and goes with the network, and the feed catches up', async () => {
  const pings: string[] = []
  const { page } = await openApp({
    as: 'masha',
    // The HEAD requests gathered here must come to none by the end: the app has to notice the
    // network's return without probing for it.
    prepare: async page => {
      page.on('request', request => request.method() === 'HEAD' && pings.push(request.url()))
    },
  })
  await see(page, 'Кофе и кроссворды')

  await page.context().setOffline(true)
  await see(page, STRIP)

  // Set up while still offline, so that a reload right after the network's return is not missed.
  const reloaded = page.waitForResponse(/\/activities\?/)
  await page.context().setOffline(false)
  await page.getByText(STRIP).waitFor({ state: 'detached' })
  await reloaded
  assert.deepEqual(pings, [])
})

test('after a start without a network the strip stands over the stored week, and leaves', async () => {
  const { page } = await openApp({ as: 'masha' })
  await see(page, 'Кофе и кроссворды')
  await untilStored(page, 'Кофе и кроссворды')

  // The app's own files are on the device, as on a phone.
  await page.route('**/*', async route => {
    const isOwnFile = ['document', 'script', 'font', 'stylesheet'].includes(route.request().resourceType())
    // The app's own files are fetched by the test's side and handed to the page, so the reload
    // works while the context is offline. Everything else, the service's answers included, fails
    // as it would without a connection.
    await (isOwnFile ? route.fulfill({ response: await route.fetch() }) : route.abort('internetdisconnected'))
  })
  await page.context().setOffline(true)
  await page.reload()
  await see(page, STRIP)
  await see(page, 'Кофе и кроссворды')

  // Handlers that are still running are let finish first. With the routes left in place, the
  // reload of the feed would go on being refused.
  await page.unrouteAll({ behavior: 'wait' })
  const reloaded = page.waitForResponse(/\/activities\?/)
  await page.context().setOffline(false)
  await page.getByText(STRIP).waitFor({ state: 'detached' })
  await reloaded
})
