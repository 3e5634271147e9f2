/*
 * Follows a meeting after its end, through the debrief, the promises and the trophy. In the first
 * test the host's steps come first, because the guest's device shares the host's service and reads
 * what they stored there: the promise, the phrase and the number of those who came. The second
 * test has a service of its own and presses the same join button before and after the debrief.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { meetingId } from '@/service/activities/sample/meetings'

import { useBrowser } from './browser'
import { pageOf } from './support/addresses'
import { press, see, seeHeading } from './support/steps'

const openApp = useBrowser()

test('a host looks back on a meeting; a guest sees the promise, closes it and shares the trophy', async () => {
  const host = await openApp({ path: '/feed', as: 'masha' })
  const { page } = host
  await press(page, 'Разобрать встречу Долгий обед без повода')
  await page.getByRole('switch', { name: 'Григорий: с отметкой' }).click()
  // One switch turned off takes one from five; the trophy below counts the same 4.
  await see(page, 'Были 4 из 5')
  await press(page, 'Дальше')
  await page.getByRole('radio', { name: 'Да', exact: true }).click()
  await page.getByRole('textbox', { name: /^Одной фразой/ }).fill('Суп был острее разговоров')
  await page.getByRole('checkbox', { name: /^Показать эту фразу/ }).click()
  await press(page, /^Ещё/)
  await press(page, 'Далее: мысли')
  await press(page, 'Далее: обещания')
  await page.getByRole('checkbox', { name: /^Дмитрий/ }).click()
  await page.getByRole('textbox', { name: 'Обещание' }).fill('Пришлю рецепт фо-бо')
  await press(page, 'Записать обещание')
  await see(page, /^вы → Юлия .+, Дмитрий/)
  await press(page, 'Готово')
  await seeHeading(page, 'Собрать этих же снова?')
  await press(page, 'Не сейчас')
  await page.waitForURL('**/feed')
  await page.getByText('Разберите «Долгий обед без повода»').waitFor({ state: 'detached' })
  await page.goto(host.origin + pageOf('obed'))
  const whoStayedAway = page.getByText('впервые · не было')
  // A text that is cut has more width to scroll than its box shows; equal widths mean that it
  // fits.
  assert.ok(await whoStayedAway.evaluate(({ scrollWidth, clientWidth }) => scrollWidth <= clientWidth), 'It is cut')

  const permissions = ['clipboard-read', 'clipboard-write']
  // The clipboard permissions are for this device alone: its page writes the text, and the test
  // reads it back.
  const { page: guest } = await openApp({ path: '/promises', as: 'dima', beside: host, permissions })
  await seeHeading(guest, 'Вам обещали')
  await see(guest, 'Пришлю рецепт фо-бо')
  await press(guest, 'Выполнено')
  await seeHeading(guest, 'Закрытые')

  await guest.goto(`${host.origin}/trophy/${meetingId('obed')}`)
  await seeHeading(guest, 'Нас было 4')
  await see(guest, '«Суп был острее разговоров»')
  await press(guest, 'Поделиться в чат')
  await see(guest, 'Скопировано')
  // «Скопировано» has been seen by now, so the text is already written. The expression gives a
  // promise, which `evaluate` awaits.
  assert.equal(await guest.evaluate('navigator.clipboard.readText()'), 'Долгий обед без повода: нас было 4')
})

test('an open debrief holds up a join until it is finished', async () => {
  const { page } = await openApp({ path: pageOf('sketch'), as: 'lev' })
  await press(page, 'Пойду')
  await press(page, 'Разобрать')
  await seeHeading(page, 'Как прошла встреча?')
  await press(page, 'Отправить')
  await press(page, 'Готово')
  await press(page, 'Пойду')
  await seeHeading(page, /^Вы идёте/)
})
