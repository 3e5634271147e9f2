/** What every screen relies on: odd answers, double taps and the browser's history do no harm. */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Locator, Page } from 'playwright-core'

import { meetingId } from '@/service/activities/sample/meetings'

import { useBrowser } from './browser'
import { askForCode, codeFor, typeCode } from './signingIn'

const openApp = useBrowser()

const SKETCH = `/activity/${meetingId('sketch')}`
const FEED_CALL = /\/activities\?/
const IN_THE_WEEK = 'Кофе и кроссворды'

const button = (page: Page, name: string): Locator => page.getByRole('button', { name, exact: true })

/** The second tap comes as soon as the control has left the spot. */
async function doubleTap(control: Locator): Promise<void> {
  await control.scrollIntoViewIfNeeded()
  const { x, y, width, height } = (await control.boundingBox())!
  const page = control.page()
  const tap = () => page.mouse.click(x + width / 2, y + height / 2)
  // However busy the machine is, no time passes for the page between the two.
  await page.clock.pauseAt(Date.now() + 60_000)
  await tap()
  await control.waitFor({ state: 'detached' })
  await tap()
  await page.clock.resume()
}

const withClock = (page: Page): Promise<void> => page.clock.install()

test('a page of HTML in place of the week and of the user overwrites neither', async () => {
  const { page } = await openApp({ path: '/feed', as: 'masha' })
  await page.getByText(IN_THE_WEEK).waitFor()
  await page.route(FEED_CALL, route => route.fulfill({ contentType: 'text/html', body: '<h1>Wi-Fi</h1>' }))
  await page.route('**/auth/me', route => route.fulfill({ json: {} }))
  for (let start = 0; start < 2; start += 1) {
    await page.reload()
    await page.getByText(/^Не удалось обновить/).waitFor()
    await page.getByText(IN_THE_WEEK).waitFor()
  }
})

test('a stored week that cannot be drawn is forgotten by the retry', async () => {
  const { page } = await openApp({
    path: '/feed',
    as: 'masha',
    prepare: async page => {
      await page.route(FEED_CALL, async route => {
        const { items } = await (await route.fetch()).json()
        await route.fulfill({ json: { items: items.map((item: object) => ({ ...item, title: { odd: true } })) } })
      })
    },
  })
  await page.getByText('Не удалось показать экран').waitFor()
  await page.unrouteAll({ behavior: 'wait' })
  await page.reload()
  await page.getByText('Не удалось показать экран').waitFor()
  await page.getByRole('tab', { name: 'Профиль' }).waitFor()
  await button(page, 'Повторить').click()
  await page.getByText(IN_THE_WEEK).waitFor()
})

test('"Вы идёте" holds the focus, and a double tap on "Готово" keeps the seat', async () => {
  const { page, service } = await openApp({ path: SKETCH, as: 'masha', prepare: withClock })
  await button(page, 'Пойду').click()
  await page.locator('[role=dialog]:focus').waitFor()
  await page.locator('[inert] [aria-label="Выйти из встречи"]').waitFor({ state: 'attached' })

  await doubleTap(button(page, 'Готово'))
  await button(page, 'Выйти из встречи').click({ trial: true })
  assert.ok(!service.requests().some(({ path }) => path.endsWith('/leave')))
})

test('a double tap on "Пойду" in the week joins one meeting', async () => {
  const { page, service } = await openApp({ path: '/feed', as: 'masha', prepare: withClock })
  const testId = (await page
    .getByTestId(/^week-join-/)
    .first()
    .getAttribute('data-testid'))!
  await doubleTap(page.getByTestId(testId))
  await page.getByTestId(testId.replace('join', 'mine')).click({ trial: true })
  assert.equal(service.requests().filter(({ path }) => path.endsWith('/join')).length, 1)
  assert.match(page.url(), /\/feed$/)
})

test('Back, Forward and a reload keep the screen and its query, and the app does not start anew', async () => {
  const { page, service, origin } = await openApp({ path: `${SKETCH}?guestRef=anya`, as: 'masha' })
  const atMeeting = async () => {
    await page.getByRole('heading', { name: 'Кофе и скетчбуки' }).waitFor()
    assert.equal(page.url(), `${origin}${SKETCH}?guestRef=anya`)
  }
  const atSettings = () => page.getByText('Выйти из аккаунта').waitFor()
  const starts = () => service.requests().filter(({ path }) => path.endsWith('/auth/me')).length
  await atMeeting()
  await page.reload()
  await atMeeting()

  await page.goto(`${origin}/settings`)
  await page.getByText('Удалить аккаунт').click()
  const atDeletion = () => page.getByText('Что произойдёт').waitFor()
  await atDeletion()
  const startsBefore = starts()
  await page.goBack()
  await atSettings()
  await page.goForward()
  await atDeletion()
  assert.equal(starts(), startsBefore)

  await page.reload()
  await atDeletion()
  await page.goBack()
  await atSettings()
  await page.goForward()
  await atDeletion()

  // Back while the app is still starting.
  await page.route('**/*.ttf', () => {})
  await page.reload({ waitUntil: 'domcontentloaded' })
  await page.waitForFunction(() => document.querySelector('#expo-generated-fonts'))
  await page.goBack({ waitUntil: 'commit' })
  await page.unrouteAll()
  await atSettings()
})

test('after a sign-in, history works as after any start', async () => {
  const { page, service } = await openApp({ path: '/login' })
  await askForCode(page, 'masha@example.com')
  await typeCode(page, codeFor(service, 'masha@example.com'))
  await page.getByText(IN_THE_WEEK).click()
  const atMeeting = () => page.getByRole('heading', { name: IN_THE_WEEK }).waitFor()
  await atMeeting()
  await page.goBack()
  await page.getByText('Ваша неделя').waitFor()
  await page.goForward()
  await atMeeting()
})
