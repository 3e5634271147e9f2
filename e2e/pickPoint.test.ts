/*
 * Drags the map under the point to be picked and checks by the shown coordinates that the point
 * moves away from the user and comes back on demand. Picking it then closes the screen and leads
 * to the feed.
 */
import { test } from 'node:test'

import { useBrowser } from './browser'

const openApp = useBrowser()

test('the point follows the map that is dragged, and comes back to the user', async () => {
  const { page } = await openApp({
    path: '/pick-point',
    as: 'masha',
    permissions: ['geolocation'],
    // Where the service knows no address, so that the point keeps its coordinates.
    geolocation: { latitude: 10, longitude: 20 },
  })
  const atUser = page.getByText('10.00000, 20.00000')
  await atUser.waitFor()
  await page.getByRole('img', { name: 'Вы здесь' }).waitFor()

  await page.mouse.move(200, 300)
  await page.mouse.down()
  // Moved in five steps, so that the map sees a drag and not a single jump: 80 pixels to the left
  // and 80 down.
  await page.mouse.move(120, 380, { steps: 5 })
  await page.mouse.up()
  await atUser.waitFor({ state: 'detached' })

  await page.getByRole('button', { name: 'Показать моё положение' }).click()
  await atUser.waitFor()
  await page.getByRole('button', { name: 'Выбрать эту точку' }).click()
  await page.waitForURL('**/feed')
})
