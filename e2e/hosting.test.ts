/*
 * Drives a host's work on a meeting through the pages in a browser: inviting, answering requests,
 * naming a helper, attaching a ticket and passing on the link. Each test starts with `openApp`,
 * which signs in a sample person; a second person opened with `beside` shares the service of the
 * first and so sees what the first one did. The service handle sets up what the pages alone can't,
 * such as a held answer or a crowd of requests. Steps lean on waiting for visible text, so a check
 * that doesn't wait by itself has to follow one that does.
 */
import assert from 'node:assert/strict'
import { readFile } from 'node:fs/promises'
import { test } from 'node:test'

import { meetingId } from '@/service/activities/sample/meetings'
import { threadId } from '@/service/chats/sample/chats'

import { useBrowser } from './browser'
import { pageOf } from './support/addresses'
import { button, press, see, seeHeading } from './support/steps'

const openApp = useBrowser()

test('a friend is invited with one tap, and gets a notification and a message', async () => {
  const host = await openApp({ path: pageOf('kofe'), as: 'masha' })
  const { page, service, origin } = host
  await press(page, 'Управление встречей')
  await page.getByRole('dialog').getByRole('button', { name: 'Позвать лично' }).click()
  await seeHeading(page, 'Круг')
  // The second of the circle is Katya.
  await button(page, /^Позвать: /)
    .nth(1)
    .click()
  await see(page, 'Позвали 1. Придёт уведомление — ответят сами.')

  const friend = await openApp({ path: '/notifications', as: 'katya', beside: host })
  await friend.page.getByRole('button', { name: /зовёт вас.*Кофе и кроссворды/ }).click()
  await seeHeading(friend.page, 'Кофе и кроссворды')

  // The notification alone doesn't prove that a message was written. The thread is read straight
  // from the service with Katya's token, so it is seen as the receiver gets it.
  const chat = await fetch(`${origin}/threads/${threadId('masha', 'katya')}/messages`, {
    headers: { authorization: `Bearer ${service.tokenFor('katya')}` },
  })
  assert.match(await chat.text(), /Екатерина, привет! Собираю «Кофе и кроссворды»/)
})

test('the buttons of a host stay under the finger while the guests load', async () => {
  const { page, service, origin } = await openApp({ path: '/feed', as: 'masha' })
  // The hold has to be in place before the meeting's page asks for its members. That is why the
  // app opens on the feed first: the service handle exists only after `openApp`.
  const release = service.hold('GET /activities/*/members')
  await page.goto(origin + pageOf('kofe'))
  await see(page, /^встреч: /)
  await button(page, /^Позвать: /)
    .first()
    .waitFor()
  // A font that arrives late can change line heights and move the button by itself, which would be
  // blamed on the guests.
  await page.evaluate(() => document.fonts.ready)
  const top = async () => (await button(page, /^Зачем собираемся/).boundingBox())!.y
  const before = await top()
  release()
  // This name waits for the released members to be drawn. Without it the second measurement could
  // be taken before anything had a chance to move.
  await button(page, 'Анна, придёт').waitFor()
  // The shift may go up or down, but has to stay under 20 pixels. From 400, for instance, 415
  // passes and 425 fails.
  assert.ok(Math.abs((await top()) - before) < 20)
})

test('requests are answered one by one and all at once, also when the seats run out', async () => {
  const host = await openApp({ path: pageOf('knigi'), as: 'vera' })
  const { page, service } = host
  // The eight join the requests already there to make 10. One accepted leaves 9, one declined
  // leaves 8, and these are left for the switch.
  service.addGuests(meetingId('knigi'), 8, 'pending')
  await button(page, /^Заявки · /)
    .first()
    .click()
  await see(page, '10 заявок ждут ответа')
  await button(page, /^Принять/)
    .first()
    .click()
  await see(page, '9 заявок ждут ответа')
  await button(page, /^Отклонить заявку/)
    .last()
    .click()
  await see(page, '8 заявок ждут ответа')

  await page.getByRole('switch', { name: 'Принимать всех сразу' }).click()
  await see(page, 'Заявок нет.')
  await press(page, 'Назад')
  await press(page, 'Все 11 ›')
  // An empty list of requests doesn't tell how many got in. The full count shows that accepting
  // all at once stops at the twelve seats.
  await seeHeading(page, 'Кто идёт · 12 из 12')
})

test('a named helper invites somebody, but neither edits nor scans', async () => {
  const host = await openApp({ path: pageOf('pasta'), as: 'masha' })
  await press(host.page, 'Команда')
  await host.page.getByRole('textbox', { name: 'Найти по имени' }).fill('timur')
  await press(host.page, `Позвать вести вместе: ${host.service.person('timur').name}`)
  await press(host.page, 'Помощник · только приглашает')
  await see(host.page, `${host.service.person('timur').name} · помощник`)

  const { page, service } = await openApp({ path: pageOf('pasta'), as: 'timur', beside: host })
  await press(page, 'Управление встречей')
  await button(page, 'Пригласить').waitFor()
  // `count` answers at once and would find 0 on a page not drawn yet, so the wait for the invite
  // button before it is what gives this check its meaning.
  assert.equal(await button(page, /^(Изменить|Скан QR)$/).count(), 0)
  await press(page, 'Пригласить')
  await page.getByRole('textbox', { name: 'Имя или никнейм' }).fill('fedya')
  await button(page, service.person('fedya').name).click()
  // Without `exact` a longer text that merely contains this word would match too.
  await page.getByText('Позван', { exact: true }).waitFor()
})

test('a flight is looked up and gets its ticket, which another participant opens and saves', async () => {
  const host = await openApp({ path: pageOf('kazan'), as: 'aigul' })
  const ticket = Buffer.from('%PDF-1.4 билет')
  await press(host.page, 'Добавить общий отрезок маршрута')
  await host.page.getByRole('textbox', { name: 'Номер рейса или брони' }).fill('dp 407')
  await see(host.page, 'Победа · VKO → KZN · вылет 18:20')
  await press(host.page, /^Когда отправление/)
  await host.page.getByRole('textbox', { name: 'Выберите дату' }).fill('2040-05-30')
  await host.page.keyboard.press('Enter')
  await host.page.getByRole('dialog', { name: 'Выберите время' }).getByRole('button', { name: 'Готово' }).click()
  // The wait starts before the press, since an event that fires earlier than its listener is lost.
  // The download and the response below follow the same order.
  const choosing = host.page.waitForEvent('filechooser')
  await press(host.page, 'Приложить файл брони')
  await (await choosing).setFiles({ name: 'Билет.pdf', mimeType: 'application/pdf', buffer: ticket })
  await button(host.page, 'Что сделать с бронью Билет.pdf').waitFor()
  await press(host.page, 'Сохранить')
  await see(host.page, /^Рейс · dp 407 · 30 мая.*18:20$/)

  const { page } = await openApp({ path: pageOf('kazan'), as: 'masha', beside: host })
  await press(page, 'Открыть бронь Билет.pdf')
  const downloading = page.waitForEvent('download')
  await press(page, 'Сохранить файл')
  const download = await downloading
  assert.equal(download.suggestedFilename(), 'Билет.pdf')
  // `path` waits until the download is finished, so the whole file is compared, byte for byte,
  // with what the host attached.
  assert.deepEqual(await readFile(await download.path()), ticket)

  await press(page, 'Открыть бронь Билет.pdf')
  // Listening on the context catches the answer in whichever tab it lands, and the filter passes
  // over what a page fetches for itself.
  const answering = page.context().waitForEvent('response', answer => answer.request().isNavigationRequest())
  await press(page, 'Открыть')
  assert.equal((await answering).headers()['content-type'], 'application/pdf')
})

test('the link of a new meeting is on the clipboard', async () => {
  const { page } = await openApp({
    path: `/created/${meetingId('kofe')}`,
    as: 'masha',
    permissions: ['clipboard-read', 'clipboard-write'],
  })
  await seeHeading(page, 'Ссылка скопирована')
  await press(page, 'Открыть встречу')
  await seeHeading(page, 'Кофе и кроссворды')
  // In the template the doubled backslash becomes `\?`, a literal question mark, so the link must
  // go on with a query right after the id. Reading the clipboard here needs the read permission
  // given above.
  assert.match(await page.evaluate(() => navigator.clipboard.readText()), new RegExp(`/a/${meetingId('kofe')}\\?`))
})
