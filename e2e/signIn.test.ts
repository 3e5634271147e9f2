/*
 * Signs in by a code sent by mail and then looks at how long a session lasts. The first test sends
 * a wrong code, an expired one and a fresh one in turn, reading the codes from the service and
 * moving its clock. The second opens the app already signed in and breaks its calls in two ways: a
 * lost connection has to keep the session, a 401 has to end it.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { useBrowser } from './browser'
import { storedOn } from './support/device'
import { askForCode, codeFor, openSignIn, typeCode } from './support/session'
import { hasFocus, openTab, see } from './support/steps'

const openApp = useBrowser()

const MASHA = 'masha@example.com'

test('a wrong code is told apart from a good one, an expired one asks for another', async () => {
  const { page, service } = await openApp()
  await openSignIn(page)
  await askForCode(page, MASHA)
  const code = codeFor(service, MASHA)
  // The wrong code must differ from the one that was sent, which may happen to be 111111; then
  // 222222 is typed.
  await typeCode(page, code === '111111' ? '222222' : '111111')
  await see(page, 'Неверный или истёкший код')

  // Eleven minutes later the right code is refused for its age alone, and with the same words as a
  // wrong one.
  service.moveClock(11 * 60_000)
  await typeCode(page, code)
  await see(page, 'Неверный или истёкший код')
  await page.getByRole('button', { name: 'Прислать новый код' }).click()
  await see(page, 'Прислать снова · ')
  await hasFocus(page.getByRole('textbox', { name: 'Код из письма, шесть цифр' }))
  // The code is asked for anew here, as the one read earlier has expired.
  await typeCode(page, codeFor(service, MASHA))
  await page.waitForURL('**/feed')
})

test('a session is kept without a network, and a dead one ends at the welcome', async () => {
  const { page, service, origin } = await openApp({ as: 'masha' })
  await openTab(page, 'Профиль')
  await see(page, 'Мария Соколова')

  // The page itself still comes; every call of the service breaks.
  await page.route(
    url => url.origin === origin,
    route => (route.request().resourceType() === 'xhr' ? route.abort() : route.continue()),
  )
  await page.reload()
  await see(page, 'Мария Соколова')

  await page.unrouteAll()
  // Now the service does answer, and says that the session is over. That must lead to the welcome,
  // and the token must be gone from the device.
  service.refuse('GET /auth/me', { status: 401, code: 'UNAUTHORIZED', message: 'Войдите снова' })
  await page.reload()
  await page.waitForURL('**/onboarding')
  assert.doesNotMatch(String(await storedOn(page)), /token/)
})
