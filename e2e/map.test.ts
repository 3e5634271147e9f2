/*
 * Works the map as a user does, with pins, clusters, the sheet of meetings, a long press, the
 * search and a lost network. `openMap` puts the user at a chosen position and waits until the map
 * and its nearest meetings are there. `onMap` then finds what is drawn over the map, while
 * `pushSheetAway` drags the sheet off it. Many checks are trial clicks, which need the target to
 * be in view and uncovered but don't press it.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page, Request } from 'playwright-core'

import { meetingId } from '@/service/activities/sample/meetings'
import { shiftClock } from '@/test/clock'

import { useBrowser } from './browser'
import { button, press, see, seeHeading } from './support/steps'

const openApp = useBrowser()

async function openMap(latitude = 55.7558, longitude = 37.6173) {
  const geolocation = { latitude, longitude }
  const { page, service } = await openApp({ path: '/map', as: 'masha', permissions: ['geolocation'], geolocation })
  // Both waits matter to the callers: the dot shows that the position is known, the list that the
  // meetings have come.
  await page.getByRole('img', { name: 'Вы здесь' }).waitFor()
  await page.getByTestId('map-nearest').waitFor()
  return { page, service }
}

/**
 * Takes only buttons in elements beside the canvas, so an entry of the same name in the sheet is
 * not mistaken for a pin.
 */
const onMap = (page: Page, name: string | RegExp) => page.locator('canvas ~ div').getByRole('button', { name })

async function pushSheetAway(page: Page): Promise<void> {
  // Hovering brings the mouse onto the grabber; the press that follows acts wherever the mouse is.
  await page.getByTestId('map-sheet-grabber').hover()
  await page.mouse.down()
  // A busy browser would take them for a single one, which is no drag.
  for (const y of [520, 600, 680, 740]) {
    await page.mouse.move(195, y, { steps: 5 })
    await page.evaluate(() => new Promise(requestAnimationFrame))
  }
  await page.mouse.up()
  // This button is the sign that the sheet has gone. A caller that went on earlier could hit the
  // sheet instead of the map.
  await button(page, 'Открыть панель встреч').waitFor()
}

test('a meeting is found on the map and joined from the sheet', async () => {
  const { page } = await openMap(55.7497, 37.5817)
  const pin = onMap(page, 'Сырники против блинов')
  await pin.getByText('3/6').waitFor()

  await pushSheetAway(page)
  await press(page, 'Открыть панель встреч')
  await page.getByRole('textbox').fill('сырники')
  await page.getByTestId(`map-join-${meetingId('syrniki')}`).click()
  // `\s` also matches a no-break space, which may stand between the number and its words.
  await see(page, /идут\s4\sиз\s6/)
  await page.keyboard.press('Escape')

  await pushSheetAway(page)
  // The pin went from 3/6 to 4/6 without a reload, so joining in the sheet has reached the map as
  // well.
  await pin.getByText('4/6').click()
  await seeHeading(page, 'Сырники против блинов')
})

test('a cluster and the user’s position come into view, clear of the sheet', async () => {
  // Between two meetings that lie half a kilometre apart.
  const { page } = await openMap(55.742, 37.616)
  const photoWalk = onMap(page, 'Фотопрогулка по Замоскворечью')
  const clusters = onMap(page, /встреч рядом, увеличить/)
  await clusters.first().waitFor()
  // The meeting has no pin of its own yet. Since `count` doesn't wait, the clusters are awaited
  // first, or the zero could come from a map still empty.
  assert.equal(await photoWalk.count(), 0)
  // It lies under the user's dot: at 31 % of the map's height.
  await page.mouse.click(180, 238)
  // The trial fails if something lies over the pin, so it checks both that the cluster came apart
  // and that the sheet is out of the way.
  await photoWalk.click({ trial: true })
  await onMap(page, /^Старое кино/).click({ trial: true })

  await press(page, 'Открыть панель встреч')
  // Then the position is read anew, and of a device that stands still a browser has nothing new to tell.
  await page.evaluate(shiftClock, 60_000)
  await press(page, 'Показать моё положение')
  await button(page, 'Открыть панель встреч').waitFor()
})

test('a long press starts a meeting there', async () => {
  const { page } = await openMap()
  await pushSheetAway(page)
  await page.mouse.move(330, 620)
  // The button stays down until the address changes, so the test needs no guess at how long a long
  // press takes.
  await page.mouse.down()
  await page.waitForURL('**/pick-point?*')
  await page.mouse.up()

  const { searchParams } = new URL(page.url())
  // Latitude falls to the south and longitude grows to the east. The user stands at 55.7558,
  // 37.6173, and the press was to the right of and below the middle.
  assert.ok(
    Number(searchParams.get('lat')) < 55.75 && Number(searchParams.get('lng')) > 37.63,
    'south-east of the user',
  )
  await press(page, 'Организовать встречу здесь')
  await page.waitForURL('**/create')
})

test('a found place’s page leads back to the map, where its pin stands clear of the sheet', async () => {
  const { page } = await openMap()
  await page.getByRole('textbox').fill('глина')
  await page.keyboard.press('Enter')
  await press(page, /^Мастерская «Глина»/)
  await press(page, /^Показать на карте/)
  await button(page, 'Открыть панель встреч').waitFor()

  await onMap(page, 'Место: Мастерская «Глина»').click()
  await seeHeading(page, 'Мастерская «Глина»')
})

test('a search that finds no place leaves the map in view', async () => {
  const { page } = await openMap()
  await page.getByRole('textbox').fill('скетчбуки')
  await page.keyboard.press('Enter')
  await onMap(page, 'Пробежка вдоль реки').click({ trial: true })
})

test('a recent search is reached with the mouse and with the keyboard, and a press on the cross leaves what it finds', async () => {
  const { page } = await openMap()
  const search = page.getByRole('textbox')
  const found = button(page, /^Даблби, кофейня/)
  await search.fill('кофейня')
  await search.press('Enter')
  await found.waitFor()

  const recent = button(page, 'кофейня')
  // Both ways start from a closed search. The wait for `detached` keeps the result of the round
  // before from passing for that of this one.
  for (const choose of [() => recent.click(), () => recent.press('Enter')]) {
    await search.press('Escape')
    await found.waitFor({ state: 'detached' })
    await search.click()
    await choose()
    await found.waitFor()
  }
  await press(page, 'Очистить поле')
  await found.click({ trial: true })
})

test('first opened without a network, the map comes with the network, and its ground as soon as that can be had', async () => {
  const { page } = await openApp({ as: 'masha' })
  // The app has to be loaded before the network goes, so that only the map is missing.
  await see(page, 'Кофе и кроссворды')
  await page.context().setOffline(true)
  await page.getByRole('tab', { name: 'Карта' }).click()
  await see(page, /^Карта не загрузилась/)

  const isStyle = (request: Request) => request.url().includes('/styles/')
  // The code of the map can be had again, but its style still fails. Waiting for that failure
  // makes sure that the route below serves a later try.
  const lost = page.waitForEvent('requestfailed', isStyle)
  await page.context().setOffline(false)
  await lost

  // A style with an empty source is enough, as its attribution is text that a test can see.
  const land = { type: 'geojson', data: { type: 'FeatureCollection', features: [] }, attribution: 'Данные карты' }
  await page.route('**/styles/*', route => route.fulfill({ json: { version: 8, sources: { land }, layers: [] } }))
  // The browser is already online, and it tells a page only of a change, so it goes offline once
  // more to come back.
  for (const isOffline of [true, false]) await page.context().setOffline(isOffline)
  await see(page, 'Данные карты')
})
