/*
 * Goes through what people do with each other and with their own profile: the circle, privacy, the
 * radius, blocking, reporting and the personal code. Steps are taken on the screen, and many
 * outcomes are then compared with what the service holds or was sent. answerTo ties the two
 * together, as it lets a test wait for the very answer that a step brings about. Where two people
 * are needed, the second app is opened beside the first.
 */
import assert from 'node:assert/strict'
import { readFileSync } from 'node:fs'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'

import { personId } from '@/service/people/sample'

import { useBrowser } from './browser'
import { button, openTab, press, see, seeHeading } from './support/steps'

const openApp = useBrowser()

/**
 * Gives back a promise that listens from the moment of the call, so call it before the step that
 * sends the request and await it after. The address must end with the path, so one with a query
 * does not match.
 */
const answerTo = (page: Page, method: string, path: string) =>
  page.waitForResponse(answer => answer.request().method() === method && answer.url().endsWith(path))

test('a request to the circle is sent, accepted and seen by both', async () => {
  const masha = await openApp({ path: '/profile', as: 'masha' })
  await press(masha.page, 'Круг · 8')
  await press(masha.page, 'Добавить в круг')
  await press(masha.page, 'Найти по имени, нику или почте')
  // The capital letter is there on purpose: an address has to be found whatever its case.
  await masha.page.getByPlaceholder('Имя, ник или почта').fill('Fedya@example.com')
  await press(masha.page, 'Добавить')
  await see(masha.page, 'Отправлено')

  // Opened beside Masha's app, so that both work with the same service and her request is there to
  // be accepted.
  const fedya = await openApp({ path: '/people-search', as: 'fedya', beside: masha })
  await fedya.page.getByPlaceholder('Имя, ник или почта').fill('Мария Соколова')
  await press(fedya.page, 'Принять')
  await see(fedya.page, 'В круге')
  await fedya.page.goto(`${fedya.origin}/circle`)
  await seeHeading(fedya.page, 'Круг · 1')

  // Masha's page is loaded again to count him in: the circle was 8 at the start and has to be 9.
  await masha.page.goto(`${masha.origin}/circle`)
  await seeHeading(masha.page, 'Круг · 9')
  await masha.page.getByRole('checkbox', { name: 'Выбрать: Фёдор Шубин' }).first().click()
  await press(masha.page, 'Собрать этих же снова · 1')
  await masha.page.waitForURL(`**/create?inviteIds=${personId('fedya')}`)
})

test('a profile saved without a change changes nothing stored, and a change shows at once', async () => {
  const { page, service, origin } = await openApp({ path: '/settings', as: 'masha' })
  // Values that a form could spoil by merely being saved. Split at its first space, the full name
  // would give the first name 'Анна' and the surname 'Мария Соколова', and the English country and
  // city could come back translated. A refused patch throws here, or the test would go on with the
  // old data.
  await page.request.patch(`${origin}/me`, {
    headers: { authorization: `Bearer ${service.tokenFor('masha')}` },
    data: { firstName: 'Анна Мария', country: 'Russia', city: 'Moscow' },
    failOnStatusCode: true,
  })
  // A copy, because a record changed in place would later be compared with itself and be equal
  // whatever happened.
  const before = structuredClone(service.person('masha'))
  await page.goto(`${origin}/profile`)
  await press(page, /^Анна Мария Соколова/)
  await press(page, 'Сохранить')
  await page.waitForURL('**/profile')
  assert.deepEqual(service.person('masha'), before)

  await press(page, /^Анна Мария Соколова/)
  await page.getByLabel('Имя', { exact: true }).fill('Маша Орлова')
  await press(page, 'Сохранить')
  await button(page, 'Маша Орлова, @masha').waitFor()
})

test('a privacy switch survives leaving, a failed read and a second switch', async () => {
  const { page, service } = await openApp({ path: '/profile', as: 'masha' })
  // Returns only when the service has answered, so that leaving the screen right after cannot
  // overtake the saving.
  const flip = async (name: string) => {
    const saved = answerTo(page, 'PUT', '/me/privacy')
    await page.getByRole('switch', { name }).click()
    await saved
  }
  await press(page, 'Настройки')
  await flip('Публичный профиль')
  await press(page, 'Назад')

  // Refused once, so the second visit to the settings cannot read the switches and has to show
  // them from what the app already knows.
  service.refuse('GET /me/privacy', { status: 400, times: 1 })
  const refused = answerTo(page, 'GET', '/me/privacy')
  await press(page, 'Настройки')
  await refused
  await page.getByRole('switch', { name: 'Публичный профиль', checked: false }).waitFor()
  await flip('Приглашения от всех')
  // Both switches are in place and the third is untouched. Had the second saving been built from
  // defaults after the failed read, publicProfile would have been true again.
  assert.deepEqual(service.person('masha').privacy, { publicProfile: false, showDistance: true, invitesFromAll: true })
})

test('another radius reloads the feed', async () => {
  const { page } = await openApp({ path: '/feed', as: 'masha' })
  await see(page, 'Ваша неделя')
  await openTab(page, 'Профиль')
  await press(page, 'Настройки')
  await press(page, 'Радиус поиска 10 км')
  // Listens from before the choice, as the feed may be asked for at once or only when its tab is
  // opened again. The 20 km of the screen are 20000 in the request.
  const reloaded = page.waitForRequest(/\/activities\?.*radius=20000/)
  await press(page, '20 км')
  await button(page, 'Радиус поиска 20 км').waitFor()
  await press(page, 'Назад')
  await openTab(page, 'Лента')
  await reloaded
})

test('somebody is blocked, reported and unblocked', async () => {
  const { page, service, origin } = await openApp({ path: `/u/${personId('lev')}`, as: 'masha' })
  await press(page, 'Ещё')
  await press(page, 'Заблокировать')
  await see(page, 'Вы заблокировали этого человека')

  await press(page, 'Ещё')
  await press(page, 'Пожаловаться')
  await see(page, 'На: Лев Гордеев')
  await page.getByRole('radio', { name: 'Спам и реклама' }).click()
  await press(page, 'Отправить')
  await press(page, 'Готово')
  const report = service.requests().find(({ path }) => path === '/reports')
  // The whole body is compared, so a field too many fails as well. If no report was sent, the
  // question mark gives undefined, and that fails too.
  assert.deepEqual(report?.body, { targetUserId: personId('lev'), reason: 'spam' })

  await page.goto(`${origin}/settings`)
  await press(page, 'Заблокированные')
  await press(page, 'Разблокировать: Лев Гордеев')
  await button(page, 'Лев Гордеев').waitFor({ state: 'detached' })
  // Vadim was blocked before the test began. He has to go as well before the list can say that it
  // is empty.
  await press(page, 'Разблокировать: Вадим Столяров')
  await see(page, 'Вы никого не блокировали.')
})

test('the personal code is read by the scanner’s decoder, in the dark theme too', async () => {
  const { page } = await openApp({ path: '/profile', as: 'masha', colorScheme: 'dark' })
  const issued = answerTo(page, 'GET', '/me/qr-token')
  await press(page, 'Ещё')
  await press(page, 'Мой QR-код')
  // A picture of the code as it is drawn in the dark theme, since colours that suit the eye may
  // still be unreadable to a decoder.
  const picture = await page.getByRole('img', { name: 'QR-код' }).screenshot()

  // The decoder gets its binary from the installed package and so needs no network for it. The
  // copy matters: the memory behind a Buffer can be larger than the file, while this one holds
  // exactly its bytes.
  const wasmBinary = new Uint8Array(readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'))).buffer
  prepareZXingModule({ overrides: { wasmBinary } })
  const [code] = await readBarcodes(picture)
  // If nothing is read, code is undefined and so is the token, which fails the comparison instead
  // of throwing.
  assert.deepEqual({ token: code?.text }, await (await issued).json())
})
