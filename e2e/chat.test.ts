/*
 * Drives chats in a real browser and checks what each person sees on the page. Where two people
 * take part, the second app is opened `beside` the first, so that what one sends reaches the
 * other. Long histories are put in with `fillChat` before the chat is opened, and a failing
 * connection is made with `service.refuse` and ended with `calm`. Gestures whose duration matters
 * run inside `inNoTime`, on a page that was prepared with `withClock`. Requests and dialogs are
 * waited for from before the step that causes them, since they could otherwise be missed.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page, Route } from 'playwright-core'

import { meetingId } from '@/service/activities/sample/meetings'
import { threadId } from '@/service/chats/sample/chats'

import { useBrowser, WIDE } from './browser'
import { bubble, button, fill, press, see, sendMessage } from './support/steps'
import { inNoTime, withClock } from './support/time'

const openApp = useBrowser()

/**
 * Opens the menu by holding the mouse down on the message. The button is released only once the
 * action is visible, because an earlier release would cut the hold short; the action then gets a
 * press of its own.
 */
async function fromMenu(page: Page, message: string, action: string): Promise<void> {
  await bubble(page, message).hover()
  await page.mouse.down()
  await button(page, action).waitFor()
  await page.mouse.up()
  await press(page, action)
}

test('two people see each other’s text, edit, reaction, vote and “read” as they happen', async () => {
  const path = `/thread/${threadId('masha', 'olya')}`
  const app = await openApp({ as: 'masha', path })
  const masha = app.page
  const { page: olya } = await openApp({ as: 'olya', path, beside: app, prepare: withClock })
  // Olya's empty chat must be on the screen before anything is sent. What she sees later has then
  // arrived live and not with the first load.
  await see(olya, 'Сообщений пока нет. Начните разговор!')

  await sendMessage(masha, 'Идём в кено?')
  await bubble(olya, 'Идём в кено?').waitFor()
  await see(masha, /прочитано/)

  await fromMenu(masha, 'Идём в кено?', 'Изменить')
  await fill(masha, 'Сообщение', 'Идём в кино?')
  await press(masha, 'Сохранить правку')
  // Finding the message by its new text also waits until the edit has reached Olya.
  await fromMenu(olya, 'Идём в кино?', 'Реакция 🔥')
  await button(masha, 'Реакция 🔥, 1').waitFor()

  await press(masha, 'Прикрепить фото')
  await press(masha, /Голосование/)
  await fill(masha, 'Вопрос', 'Когда?')
  await fill(masha, 'Ответ 1', 'В пятницу')
  await fill(masha, 'Ответ 2', 'В субботу')
  await press(masha, 'Создать голосование')
  for (const voter of [masha, olya]) await voter.getByRole('radio', { name: 'В субботу' }).click()
  // Both chose the same answer, so two votes make 100 %, and each page has to count the other's
  // vote as well as its own.
  for (const voter of [masha, olya]) await voter.getByRole('radio', { name: 'В субботу: 100 %, 2 голоса' }).waitFor()

  const message = bubble(olya, 'Идём в кино?')
  await message.hover()
  const { x, y } = (await message.boundingBox())!
  // A finger that stays for a moment would open the message's menu.
  await inNoTime(olya, async () => {
    await olya.mouse.move(x + 10, y + 10)
    await olya.mouse.down()
    // A swipe to the right by 100 pixels, in four moves so that the page sees a drag and not one
    // leap. It starts the reply that is awaited below.
    await olya.mouse.move(x + 110, y + 10, { steps: 4 })
    await olya.mouse.up()
  })
  await see(olya, 'Ответ · Мария Соколова')
})

test('a text written offline survives a reload and arrives once', async () => {
  const { page, service } = await openApp({ as: 'masha', path: `/thread/${threadId('masha', 'olya')}` })
  await see(page, 'Сообщений пока нет. Начните разговор!')

  service.refuse('POST /messages', { cut: 'connection' })
  await sendMessage(page, 'Я в метро')
  await see(page, /не отправлено/)
  // The reload drops all that the page held in memory, so the second «не отправлено» can only come
  // from what the browser has stored.
  await page.reload()
  await see(page, /не отправлено/)

  service.calm()
  // Going offline and online again makes the browser announce a restored connection. The text has
  // to go out from this, without another press.
  for (const isOffline of [true, false]) await page.context().setOffline(isOffline)
  await see(page, /доставлено/)
  // After another reload the delivered message is loaded afresh, so a second copy would show up in
  // the count.
  await page.reload()
  await see(page, /доставлено/)
  assert.equal(await bubble(page, 'Я в метро').count(), 1)
})

test('the browser asks before a reload drops a half-written message that waits behind an edit', async () => {
  const { page } = await openApp({ as: 'masha', path: `/thread/${threadId('masha', 'olya')}` })
  await sendMessage(page, 'Идём в кино?')
  await see(page, /доставлено/)
  await fill(page, 'Сообщение', 'Билеты я')
  await fromMenu(page, 'Идём в кино?', 'Изменить')
  const asked = page.waitForEvent('dialog')
  // Not awaited yet: the reload cannot finish until the dialog is answered, and awaiting it here
  // would block for good.
  const reloaded = page.reload()
  await (await asked).accept()
  await reloaded
})

test('the list stays where it is when an older page or a new message arrives', async () => {
  const chat = { threadId: threadId('masha', 'katya') }
  const app = await openApp({ as: 'masha', path: '/chat' })
  const { page, service, origin } = app
  service.fillChat(chat, 150)
  // Catches the first request for an older page and keeps it unanswered: the promise resolves with
  // the route itself, and nothing goes on until `continue` is called. Later requests pass freely.
  const olderAsked = new Promise<Route>(resolve => void page.route(/before=/, resolve, { times: 1 }))
  await page.goto(`${origin}/thread/${chat.threadId}`)
  await bubble(page, 'Сообщение 150').hover()

  // The first of the messages that are loaded at once: of 150 these are 101 to 150, and number 100
  // comes with the held page.
  const oldest = bubble(page, /Сообщение 101:/)
  const placeOf = async () => (await oldest.boundingBox())!.y
  const list = page.getByTestId('messages')
  while ((await list.evaluate(({ scrollTop }) => scrollTop)) > 0) await page.mouse.wheel(0, -400)
  const older = await olderAsked
  await oldest.hover()
  // Measured after the hover, which may scroll by itself, and while the older page is still held
  // back.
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
  await sendMessage(katya, 'Ты где?')
  // The lone «1» counts the message that came in below. Only after it appears does an unmoved list
  // say anything.
  await page.getByText('1', { exact: true }).waitFor()
  await assertInPlace()

  await press(page, 'К последнему сообщению')
  await bubble(page, 'Ты где?').waitFor()
})

test('a quick reply goes once on a double tap, and the keyboard and screen readers meet reused rows in their order', async () => {
  const chat = { activityId: meetingId('nastolki') }
  const { page, service, origin } = await openApp({ as: 'masha', path: '/chat', prepare: withClock })
  service.fillChat(chat, 50)
  await page.goto(`${origin}/activity-chat/${chat.activityId}`)
  await bubble(page, 'Сообщение 50').waitFor()
  // The delay lies between press and release of each tap. Both taps fall into a moment in which
  // the page's clock gives no time for the first to be dealt with at leisure.
  await inNoTime(page, () => button(page, 'Опоздаю на 5').dblclick({ delay: 60 }))
  await see(page, /доставлено/)
  assert.equal(await bubble(page, 'Опоздаю на 5').count(), 1)

  const reader = await page.context().newCDPSession(page)
  await reader.send('Accessibility.enable')
  await bubble(page, 'Опоздаю на 5').focus()
  for (let number = 50; number > 25; number -= 1) {
    const next = bubble(page, new RegExp(`Сообщение ${number}\\b`))
    await next.waitFor()
    // A sender's name is a stop of its own.
    do await page.keyboard.press('Shift+Tab')
    while ((await page.locator('article:focus').count()) === 0)
    // `and` keeps only an element that matches both, so the count is 1 if the focus is on exactly
    // the next older message and 0 if one was skipped.
    assert.equal(await next.and(page.locator(':focus')).count(), 1)
  }
  // The accessibility tree gives the articles in the order in which a screen reader meets them,
  // which need not be the order on the screen when rows are reused.
  const { nodes } = await reader.send('Accessibility.getFullAXTree')
  const messages = nodes.filter(({ role }) => role?.value === 'article')
  const read = messages.flatMap(({ name }) => Number(/Сообщение (\d+)/.exec(name?.value)?.[1] ?? []))
  // An empty or very short list would be in order by itself.
  assert.ok(read.length > 10)
  assert.deepEqual(
    read,
    read.toSorted((a, b) => a - b),
  )
})

test('beside the list a chat loses its badge once it is read, and a message is forwarded from it', async () => {
  const { page, service } = await openApp({ as: 'masha', path: '/chat', viewport: WIDE })
  await fill(page, 'Искать чат или сообщение', 'Анна Белова')
  // Matches a request for the threads only once the service has already recorded a receipt, so an
  // earlier load of the list does not count. It is set up before the chat is opened, or the
  // request could slip by.
  const recounted = page.waitForRequest(
    request => request.url().endsWith('/threads') && service.requests().some(({ path }) => path.endsWith('/receipts')),
  )
  await press(page, /^Анна Белова.*непрочитанных: 2/)
  await button(page, /^Анна Белова.*непрочитанных/).waitFor({ state: 'detached' })
  await recounted

  await sendMessage(page, 'Адрес: Покровка, 1')
  await see(page, /доставлено/)
  await fromMenu(page, 'Адрес: Покровка, 1', 'Переслать')
  await fill(page, 'Имя или ник', 'Ольга')
  await see(page, 'Результаты')
  await press(page, 'Ольга Новикова')
  await press(page, 'Переслать')
  await page.waitForURL(new RegExp(threadId('masha', 'olya')))
  await bubble(page, 'Адрес: Покровка, 1').waitFor()
})
