import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import { meetingId } from '@/service/activities/sample/meetings'

import { useBrowser } from './browser'

const openApp = useBrowser()

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).click()

test('a host looks back on a meeting; a guest sees the promise, closes it and shares the trophy', async () => {
  const host = await openApp({ path: '/feed', as: 'masha' })
  const { page } = host
  await press(page, 'Разобрать встречу Долгий обед без повода')
  await page.getByRole('switch', { name: 'Григорий: отмечен' }).click()
  await page.getByText('Были 4 из 5').waitFor()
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
  await page.getByText(/^вы → Юлия .+, Дмитрий/).waitFor()
  await press(page, 'Готово')
  await page.getByRole('heading', { name: 'Собрать этих же снова?' }).waitFor()
  await press(page, 'Не сейчас')
  await page.waitForURL('**/feed')
  await page.getByText('Разберите «Долгий обед без повода»').waitFor({ state: 'detached' })

  const permissions = ['clipboard-read', 'clipboard-write']
  const { page: guest } = await openApp({ path: '/promises', as: 'dima', beside: host, permissions })
  await guest.getByRole('heading', { name: 'Вам обещали' }).waitFor()
  await guest.getByText('Пришлю рецепт фо-бо').waitFor()
  await press(guest, 'Выполнено')
  await guest.getByRole('heading', { name: 'Закрытые' }).waitFor()

  await guest.goto(`${host.origin}/trophy/${meetingId('obed')}`)
  await guest.getByRole('heading', { name: 'Нас было 4' }).waitFor()
  await guest.getByText('«Суп был острее разговоров»').waitFor()
  await press(guest, 'Поделиться в чат')
  await guest.getByText('Скопировано').waitFor()
  assert.equal(await guest.evaluate('navigator.clipboard.readText()'), 'Долгий обед без повода: нас было 4')
})

test('an open debrief holds up a join until it is finished', async () => {
  const { page } = await openApp({ path: `/activity/${meetingId('sketch')}`, as: 'lev' })
  await press(page, 'Пойду')
  await press(page, 'Разобрать')
  await page.getByRole('heading', { name: 'Как прошла встреча?' }).waitFor()
  await press(page, 'Отправить')
  await press(page, 'Готово')
  await press(page, 'Пойду')
  await page.getByRole('heading', { name: /^Вы идёте/ }).waitFor()
})
