import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page, Route } from 'playwright-core'

import { meetingId } from '@/service/activities/sample/meetings'
import { threadId } from '@/service/chats/sample/chats'

import { useBrowser, WIDE } from './browser'

const openApp = useBrowser()

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
const bubble = (page: Page, name: string | RegExp) => page.getByRole('article', { name, exact: true })
const field = (page: Page, name = 'Сообщение') => page.getByRole('textbox', { name, exact: true })

async function write(page: Page, text: string): Promise<void> {
  await field(page).fill(text)
  await button(page, 'Отправить сообщение').click()
}

async function fromMenu(page: Page, message: string, action: string): Promise<void> {
  await bubble(page, message).hover()
  await page.mouse.down()
  await button(page, action).waitFor()
  await page.mouse.up()
  await button(page, action).click()
}

test('two people see each other’s text, edit, reaction, vote and “read” as they happen', async () => {
  const path = `/thread/${threadId('masha', 'olya')}`
  const app = await openApp({ as: 'masha', path })
  const masha = app.page
  const { page: olya } = await openApp({ as: 'olya', path, beside: app })
  await olya.getByText('Сообщений пока нет. Начните разговор!').waitFor()

  await write(masha, 'Идём в кено?')
  await bubble(olya, 'Идём в кено?').waitFor()
  await masha.getByText(/прочитано/).waitFor()

  await fromMenu(masha, 'Идём в кено?', 'Изменить')
  await field(masha).fill('Идём в кино?')
  await button(masha, 'Сохранить правку').click()
  await fromMenu(olya, 'Идём в кино?', 'Реакция 🔥')
  await button(masha, 'Реакция 🔥, 1').waitFor()

  await button(masha, 'Прикрепить фото').click()
  await button(masha, /Голосование/).click()
  await field(masha, 'Вопрос').fill('Когда?')
  await field(masha, 'Ответ 1').fill('В пятницу')
  await field(masha, 'Ответ 2').fill('В субботу')
  await button(masha, 'Создать голосование').click()
  for (const voter of [masha, olya]) await voter.getByRole('radio', { name: 'В субботу' }).click()
  await masha.getByRole('radio', { name: 'В субботу: 100 %, 2 голоса' }).waitFor()

  const box = (await bubble(olya, 'Идём в кино?').boundingBox())!
  await olya.mouse.move(box.x + 10, box.y + 10)
  await olya.mouse.down()
  await olya.mouse.move(box.x + 110, box.y + 10, { steps: 4 })
  await olya.mouse.up()
  await olya.getByText('Ответ · Мария Соколова').waitFor()
})

test('a text written offline survives a reload and arrives once', async () => {
  const { page, service } = await openApp({ as: 'masha', path: `/thread/${threadId('masha', 'olya')}` })
  await page.getByText('Сообщений пока нет. Начните разговор!').waitFor()

  service.refuse('POST /messages', { cut: 'connection' })
  await write(page, 'Я в метро')
  await page.getByText(/не отправлено/).waitFor()
  await page.reload()
  await page.getByText(/не отправлено/).waitFor()

  service.calm()
  await button(page, 'Повторить отправку').click()
  await page.getByText(/доставлено/).waitFor()
  await page.reload()
  await page.getByText(/доставлено/).waitFor()
  assert.equal(await bubble(page, 'Я в метро').count(), 1)
})

test('the list stays where it is when an older page or a new message arrives', async () => {
  const chat = { threadId: threadId('masha', 'katya') }
  const app = await openApp({ as: 'masha', path: '/chat' })
  const { page, service, origin } = app
  service.fillChat(chat, 150)
  const olderAsked = new Promise<Route>(resolve => void page.route(/before=/, resolve, { times: 1 }))
  await page.goto(`${origin}/thread/${chat.threadId}`)
  await bubble(page, 'Сообщение 150').hover()

  const oldest = bubble(page, /^Сообщение 101:/)
  const placeOf = async () => (await oldest.boundingBox())!.y
  const list = page.getByTestId('messages')
  while ((await list.evaluate(({ scrollTop }) => scrollTop)) > 0) await page.mouse.wheel(0, -400)
  const older = await olderAsked
  await oldest.hover()
  const place = await placeOf()
  // The last rows are still being measured, which is worth a few pixels; a jump is worth a row or a page.
  const assertInPlace = async () => assert.ok(Math.abs((await placeOf()) - place) < 16)
  // The list hears of a scroll every other frame, and may have missed the last step of the wheel.
  await list.dispatchEvent('scroll')

  await older.continue()
  await bubble(page, 'Сообщение 100').waitFor()
  await oldest.hover()
  await assertInPlace()

  const { page: katya } = await openApp({ as: 'katya', path: `/thread/${chat.threadId}`, beside: app })
  await write(katya, 'Ты где?')
  await page.getByText('1', { exact: true }).waitFor()
  await assertInPlace()

  await button(page, 'К последнему сообщению').click()
  await bubble(page, 'Ты где?').waitFor()
})

test('a quick reply goes once on a double tap, and the keyboard meets reused rows in their order', async () => {
  const chat = { activityId: meetingId('nastolki') }
  const { page, service, origin } = await openApp({ as: 'masha', path: '/chat' })
  service.fillChat(chat, 50)
  await page.goto(`${origin}/activity-chat/${chat.activityId}`)
  await bubble(page, 'Сообщение 50').waitFor()
  await button(page, 'Опоздаю на 5').dblclick({ delay: 60 })
  await page.getByText(/доставлено/).waitFor()
  assert.equal(await bubble(page, 'Опоздаю на 5').count(), 1)

  await bubble(page, 'Опоздаю на 5').focus()
  for (let number = 50; number > 25; number -= 1) {
    const next = bubble(page, new RegExp(`^Сообщение ${number}\\b`))
    await next.waitFor()
    // A sender's name is a stop of its own.
    do await page.keyboard.press('Shift+Tab')
    while ((await page.locator('article:focus').count()) === 0)
    assert.equal(await next.and(page.locator(':focus')).count(), 1)
  }
})

test('beside the list a chat loses its badge once it is read, and a message is forwarded from it', async () => {
  const { page, service } = await openApp({ as: 'masha', path: '/chat', viewport: WIDE })
  await field(page, 'Искать чат или сообщение').fill('Анна Белова')
  const recounted = page.waitForRequest(
    request => request.url().endsWith('/threads') && service.requests().some(({ path }) => path.endsWith('/receipts')),
  )
  await button(page, /^Анна Белова.*непрочитанных: 2/).click()
  await button(page, /^Анна Белова.*непрочитанных/).waitFor({ state: 'detached' })
  await recounted

  await write(page, 'Адрес: Покровка, 1')
  await page.getByText(/доставлено/).waitFor()
  await fromMenu(page, 'Адрес: Покровка, 1', 'Переслать')
  await field(page, 'Имя или ник').fill('Ольга')
  await page.getByText('Результаты').waitFor()
  await button(page, 'Ольга Новикова').click()
  await button(page, 'Переслать').click()
  await page.waitForURL(new RegExp(threadId('masha', 'olya')))
  await bubble(page, 'Адрес: Покровка, 1').waitFor()
})
