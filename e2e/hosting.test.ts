import assert from 'node:assert/strict'
import { readFile } from 'node:fs/promises'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import { type MeetingKey, meetingId } from '@/service/activities/sample/meetings'
import { threadId } from '@/service/chats/sample/chats'

import { useBrowser } from './browser'

const openApp = useBrowser()

const pageOf = (key: MeetingKey): string => `/activity/${meetingId(key)}`
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })

test('a friend is invited with one tap, and gets a notification and a message', async () => {
  const host = await openApp({ path: pageOf('kofe'), as: 'masha' })
  const { page, service, origin } = host
  await button(page, 'Управление встречей').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Позвать лично' }).click()
  await page.getByRole('heading', { name: 'Круг' }).waitFor()
  // The second of the circle is Katya.
  await button(page, 'Позвать').nth(1).click()
  await page.getByText('Позвали 1. Придёт уведомление — ответят сами.').waitFor()

  const friend = await openApp({ path: '/notifications', as: 'katya', beside: host })
  await friend.page.getByRole('button', { name: /зовёт вас.*Кофе и кроссворды/ }).click()
  await friend.page.getByRole('heading', { name: 'Кофе и кроссворды' }).waitFor()

  const chat = await fetch(`${origin}/threads/${threadId('masha', 'katya')}/messages`, {
    headers: { authorization: `Bearer ${service.tokenFor('katya')}` },
  })
  assert.match(await chat.text(), /Екатерина, привет! Собираю «Кофе и кроссворды»/)
})

test('requests are answered one by one and all at once, also when the seats run out', async () => {
  const host = await openApp({ path: pageOf('knigi'), as: 'vera' })
  const { page, service } = host
  service.addGuests(meetingId('knigi'), 8, 'pending')
  await button(page, /^Заявки · /)
    .first()
    .click()
  await page.getByText('10 заявок ждут ответа').waitFor()
  await button(page, 'Принять').first().click()
  await page.getByText('9 заявок ждут ответа').waitFor()
  await button(page, /^Отклонить заявку/)
    .last()
    .click()
  await page.getByText('8 заявок ждут ответа').waitFor()

  await page.getByRole('switch', { name: 'Принимать всех сразу' }).click()
  await page.getByText('Заявок нет.').waitFor()
  await button(page, 'Назад').click()
  await button(page, 'Все 11 ›').click()
  await page.getByRole('heading', { name: 'Кто идёт · 12 из 12' }).waitFor()
})

test('a named helper invites somebody, but neither edits nor scans', async () => {
  const host = await openApp({ path: pageOf('pasta'), as: 'masha' })
  await button(host.page, 'Команда').click()
  await host.page.getByRole('textbox', { name: 'Найти по имени' }).fill('timur')
  const recruit = button(host.page, 'Позвать вести вместе')
  await recruit.nth(2).click()
  await button(host.page, 'Помощник · только приглашает').click()
  await host.page.getByText(`${host.service.person('timur').name} · помощник`).waitFor()

  const { page, service } = await openApp({ path: pageOf('pasta'), as: 'timur', beside: host })
  await button(page, 'Управление встречей').click()
  await button(page, 'Пригласить').waitFor()
  assert.equal(await button(page, /^(Изменить|Скан QR)$/).count(), 0)
  await button(page, 'Пригласить').click()
  await page.getByRole('textbox', { name: 'Имя или никнейм' }).fill('fedya')
  await button(page, service.person('fedya').name).click()
  await page.getByText('Позван', { exact: true }).waitFor()
})

test('a flight is looked up and gets its ticket, which another participant opens and saves', async () => {
  const host = await openApp({ path: pageOf('kazan'), as: 'aigul' })
  const ticket = Buffer.from('%PDF-1.4 билет')
  await button(host.page, 'Добавить общий отрезок маршрута').click()
  await host.page.getByRole('textbox', { name: 'Номер рейса или брони' }).fill('dp 407')
  await host.page.getByText('Победа · VKO → KZN · вылет 18:20').waitFor()
  await button(host.page, /^Когда отправление/).click()
  await host.page.getByRole('textbox', { name: 'Выберите дату' }).fill('2040-05-30')
  await host.page.keyboard.press('Enter')
  await host.page.getByRole('dialog', { name: 'Выберите время' }).getByRole('button', { name: 'Готово' }).click()
  const choosing = host.page.waitForEvent('filechooser')
  await button(host.page, 'Приложить файл брони').click()
  await (await choosing).setFiles({ name: 'Билет.pdf', mimeType: 'application/pdf', buffer: ticket })
  await button(host.page, 'Что сделать с бронью Билет.pdf').waitFor()
  await button(host.page, 'Сохранить').click()
  await host.page.getByText(/^Рейс · dp 407 · 30 мая.*18:20$/).waitFor()

  const { page } = await openApp({ path: pageOf('kazan'), as: 'masha', beside: host })
  await button(page, 'Открыть бронь Билет.pdf').click()
  const downloading = page.waitForEvent('download')
  await button(page, 'Сохранить файл').click()
  const download = await downloading
  assert.equal(download.suggestedFilename(), 'Билет.pdf')
  assert.deepEqual(await readFile(await download.path()), ticket)

  await button(page, 'Открыть бронь Билет.pdf').click()
  const answering = page.context().waitForEvent('response', answer => answer.request().isNavigationRequest())
  await button(page, 'Открыть').click()
  assert.equal((await answering).headers()['content-type'], 'application/pdf')
})

test('the link of a new meeting is on the clipboard', async () => {
  const { page } = await openApp({
    path: `/created/${meetingId('kofe')}`,
    as: 'masha',
    permissions: ['clipboard-read', 'clipboard-write'],
  })
  await page.getByRole('heading', { name: 'Ссылка скопирована' }).waitFor()
  await button(page, 'Открыть встречу').click()
  await page.getByRole('heading', { name: 'Кофе и кроссворды' }).waitFor()
  assert.match(await page.evaluate(() => navigator.clipboard.readText()), new RegExp(`/a/${meetingId('kofe')}\\?`))
})
