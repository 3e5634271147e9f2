import assert from 'node:assert/strict'
import { readFileSync } from 'node:fs'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'

import { personId } from '@/service/people/sample'

import { useBrowser } from './browser'

const openApp = useBrowser()

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
const answerTo = (page: Page, method: string, path: string) =>
  page.waitForResponse(answer => answer.request().method() === method && answer.url().endsWith(path))

test('a request to the circle is sent, accepted and seen by both', async () => {
  const masha = await openApp({ path: '/profile', as: 'masha' })
  await button(masha.page, 'Круг · 8').click()
  await button(masha.page, 'Добавить в круг').click()
  await button(masha.page, 'Найти по имени, нику или почте').click()
  await masha.page.getByPlaceholder('Имя, ник или почта').fill('Fedya@example.com')
  await button(masha.page, 'Добавить').click()
  await masha.page.getByText('Отправлено').filter({ visible: true }).waitFor()

  const fedya = await openApp({ path: '/circle', as: 'fedya', beside: masha })
  const accepted = answerTo(fedya.page, 'POST', '/accept')
  await button(fedya.page, 'Принять').click()
  await accepted
  await fedya.page.getByRole('heading', { name: 'Круг · 1' }).waitFor()

  await masha.page.goto(`${masha.origin}/circle`)
  await masha.page.getByRole('heading', { name: 'Круг · 9' }).waitFor()
  await masha.page.getByRole('checkbox', { name: 'Выбрать: Фёдор Шубин' }).first().click()
  await button(masha.page, 'Собрать этих же снова · 1').click()
  await masha.page.waitForURL(`**/create?inviteIds=${personId('fedya')}`)
})

test('a profile saved without a change changes nothing stored, and a change shows at once', async () => {
  const { page, service, origin } = await openApp({ path: '/settings', as: 'masha' })
  await page.request.patch(`${origin}/me`, {
    headers: { authorization: `Bearer ${service.tokenFor('masha')}` },
    data: { firstName: 'Анна Мария', country: 'Russia', city: 'Moscow' },
    failOnStatusCode: true,
  })
  const before = structuredClone(service.person('masha'))
  await page.goto(`${origin}/profile`)
  await button(page, /^Анна Мария Соколова/).click()
  await button(page, 'Сохранить').click()
  await page.waitForURL('**/profile')
  assert.deepEqual(service.person('masha'), before)

  await button(page, /^Анна Мария Соколова/).click()
  await page.getByLabel('Имя', { exact: true }).fill('Маша Орлова')
  await button(page, 'Сохранить').click()
  await button(page, 'Маша Орлова, @masha').waitFor()
})

test('a privacy switch survives leaving, a failed read and a second switch', async () => {
  const { page, service } = await openApp({ path: '/profile', as: 'masha' })
  const flip = async (name: string) => {
    const saved = answerTo(page, 'PUT', '/me/privacy')
    await page.getByRole('switch', { name }).click()
    await saved
  }
  await button(page, 'Настройки').click()
  await flip('Публичный профиль')
  await button(page, 'Назад').click()

  service.refuse('GET /me/privacy', { status: 400, times: 1 })
  const refused = answerTo(page, 'GET', '/me/privacy')
  await button(page, 'Настройки').click()
  await refused
  await page.getByRole('switch', { name: 'Публичный профиль', checked: false }).waitFor()
  await flip('Приглашения от всех')
  assert.deepEqual(service.person('masha').privacy, { publicProfile: false, showDistance: true, invitesFromAll: true })
})

test('another radius reloads the feed', async () => {
  const { page } = await openApp({ path: '/feed', as: 'masha' })
  await page.getByText('Ваша неделя').waitFor()
  await page.getByRole('tab', { name: 'Профиль' }).click()
  await button(page, 'Настройки').click()
  await button(page, 'Радиус поиска: 10 км').click()
  const reloaded = page.waitForRequest(/\/activities\?.*radius=20000/)
  await button(page, '20 км').click()
  await button(page, 'Радиус поиска: 20 км').waitFor()
  await button(page, 'Назад').click()
  await page.getByRole('tab', { name: 'Лента' }).click()
  await reloaded
})

test('somebody is blocked, reported and unblocked', async () => {
  const { page, service, origin } = await openApp({ path: `/u/${personId('lev')}`, as: 'masha' })
  await button(page, 'Ещё').click()
  await button(page, 'Заблокировать').click()
  await page.getByText('Вы заблокировали этого человека').waitFor()

  await button(page, 'Ещё').click()
  await button(page, 'Пожаловаться').click()
  await page.getByText('На: Лев Гордеев').waitFor()
  await page.getByRole('radio', { name: 'Спам и реклама' }).click()
  await button(page, 'Отправить').click()
  await button(page, 'Готово').click()
  const report = service.requests().find(({ path }) => path === '/reports')
  assert.deepEqual(report?.body, { targetUserId: personId('lev'), reason: 'spam' })

  await page.goto(`${origin}/settings`)
  await button(page, 'Заблокированные').click()
  await button(page, 'Разблокировать: Лев Гордеев').click()
  await button(page, 'Лев Гордеев').waitFor({ state: 'detached' })
  await button(page, 'Разблокировать: Вадим Столяров').click()
  await page.getByText('Вы никого не блокировали.').waitFor()
})

test('the personal code is read by the scanner’s decoder, in the dark theme too', async () => {
  const { page } = await openApp({ path: '/profile', as: 'masha', colorScheme: 'dark' })
  const issued = answerTo(page, 'GET', '/me/qr-token')
  await button(page, 'Ещё').click()
  await button(page, 'Мой QR-код').click()
  const picture = await page.getByRole('img', { name: 'QR-код' }).screenshot()

  const wasmBinary = new Uint8Array(readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'))).buffer
  prepareZXingModule({ overrides: { wasmBinary } })
  const [code] = await readBarcodes(picture)
  assert.deepEqual({ token: code?.text }, await (await issued).json())
})
