import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import type { Controls } from '@/service/controls'

import { useBrowser } from './browser'
import { askForCode, codeFor, typeCode } from './signingIn'

const openApp = useBrowser()

const MASHA = 'masha@example.com'
const LEV = 'lev@example.com'

const openSignIn = (page: Page): Promise<void> => page.getByText('Войти', { exact: true }).last().click()

async function signIn(page: Page, service: Controls, email: string): Promise<void> {
  await openSignIn(page)
  await askForCode(page, email)
  await typeCode(page, codeFor(service, email))
  await page.waitForURL('**/feed')
}

/** What the device still holds of anybody. */
const leftOnDevice = (page: Page): Promise<string> => page.evaluate(() => JSON.stringify({ ...localStorage }))

test('a known user signs in, out, and somebody else finds nothing of them', async () => {
  const { page, service } = await openApp()
  await signIn(page, service, MASHA)
  await page.getByRole('tab', { name: 'Профиль' }).click()
  await page.getByText('Мария Соколова').waitFor()
  await page.getByRole('button', { name: 'Настройки' }).click()
  await page.getByText('Выйти из аккаунта').click()
  await page.getByRole('button', { name: 'Выйти' }).last().click()
  await page.waitForURL('**/onboarding')
  assert.doesNotMatch(await leftOnDevice(page), /token/)

  await signIn(page, service, LEV)
  await page.getByRole('tab', { name: 'Профиль' }).click()
  await page.getByText('Лев').first().waitFor()
  assert.equal(await page.getByText('Мария Соколова').count(), 0)
})

test('a wrong code is told apart from a good one, an expired one asks for another', async () => {
  const { page, service } = await openApp()
  await openSignIn(page)
  await askForCode(page, MASHA)
  const code = codeFor(service, MASHA)
  await typeCode(page, code === '111111' ? '222222' : '111111')
  await page.getByText('Неверный или истёкший код').waitFor()

  service.moveClock(11 * 60_000)
  await typeCode(page, code)
  await page.getByText('Неверный или истёкший код').waitFor()
  await page.getByRole('button', { name: 'Прислать новый код' }).click()
  await page.getByText('Прислать снова · ').waitFor()
  await typeCode(page, codeFor(service, MASHA))
  await page.waitForURL('**/feed')
})

test('a session is kept without a network, and a dead one ends at the welcome', async () => {
  const { page, service, origin } = await openApp({ as: 'masha' })
  await page.getByRole('tab', { name: 'Профиль' }).click()
  await page.getByText('Мария Соколова').waitFor()

  // The page itself still comes; every call of the service breaks.
  await page.route(
    url => url.origin === origin,
    route => (route.request().resourceType() === 'xhr' ? route.abort() : route.continue()),
  )
  await page.reload()
  await page.getByText('Мария Соколова').waitFor()

  await page.unrouteAll()
  service.refuse('GET /auth/me', { status: 401, code: 'UNAUTHORIZED', message: 'Войдите снова' })
  await page.reload()
  await page.waitForURL('**/onboarding')
  assert.doesNotMatch(await leftOnDevice(page), /token/)
})
