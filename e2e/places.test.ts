import assert from 'node:assert/strict'
import { join } from 'node:path'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import { ROOT } from '@/scripts/setup.mjs'
import { meetingId } from '@/service/activities/sample/meetings'
import { placeListId } from '@/service/places/sample/lists'
import { myPlaceId } from '@/service/places/sample/myPlaces'
import { placeId } from '@/service/places/sample/places'

import { useBrowser } from './browser'
import { read } from './read'

const openApp = useBrowser()

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
const shown = (page: Page, text: string | RegExp) => page.getByText(text).filter({ visible: true }).first().waitFor()

test('from a meeting to its place, the way there, a review and a vote', async () => {
  const { page } = await openApp({
    path: `/activity/${meetingId('kofe')}`,
    as: 'katya',
    geolocation: { latitude: 55.7511, longitude: 37.6497 },
    permissions: ['geolocation'],
  })
  await page.getByRole('link', { name: 'Кооператив «Чёрный»' }).click()
  await shown(page, 'Ежедневно 09:00–22:00')
  await button(page, 'Маршрут').click()
  await button(page, 'Пешком, около 16 минут').waitFor()
  await page.goBack()

  await page.getByPlaceholder('Как вам здесь?').fill('Снова хорошо')
  await button(page, 'Оставить отзыв').click()
  await shown(page, 'Екатерина Морозова')
  await button(page, 'Полезный отзыв').first().click()
  await shown(page, '👍 3')
})

test('the week of hours unfolds, and a meeting is created at the place', async () => {
  const { page, origin } = await openApp({ path: `/poi/${placeId('glina')}`, as: 'masha' })
  await button(page, /^Часы работы: Сегодня/).click()
  await shown(page, /^Воскресенье: /)
  await button(page, 'Собрать встречу здесь').click()
  await button(page, 'Создать и скопировать ссылку').click()
  await page.waitForURL('**/created/**')

  await page.goto(`${origin}/poi/${placeId('glina')}`)
  await shown(page, 'Вы зовёте')
})

test('a list is made and filled, saved by its link, and written in by a collaborator', async () => {
  const masha = await openApp({ path: '/lists', as: 'masha', permissions: ['clipboard-read', 'clipboard-write'] })
  const { page, origin } = masha
  await button(page, 'Новый список').click()
  await page.getByLabel('Название', { exact: true }).fill('Чай')
  await page.getByRole('radio', { name: 'По ссылке' }).click()
  await button(page, 'Сохранить').click()
  await shown(page, 'Ваш список · По ссылке · 0 мест')
  await button(page, 'Поделиться списком').click()
  await shown(page, 'Скопировано')
  const [, link] = (await page.evaluate(() => navigator.clipboard.readText())).split('\n')
  const { pathname: path, search } = new URL(link!)

  await button(page, 'Правка списка').click()
  await page.getByPlaceholder('Найти по имени').fill('katya')
  const inviting = page.waitForResponse(
    answer => answer.request().method() === 'POST' && /collaborators/.test(answer.url()),
  )
  await button(page, 'Екатерина Морозова').click()
  await inviting

  await page.goto(`${origin}/poi/${placeId('chai')}`)
  await button(page, 'В списках · 1').click()
  await button(page, 'Чай').click()
  await button(page, 'В списках · 2').waitFor()

  const katya = await openApp({ path, as: 'katya', beside: masha })
  await button(katya.page, '+ Заметка').click()
  await katya.page.getByPlaceholder('Что тут стоит взять').fill('Улун')
  const writing = katya.page.waitForResponse(answer => answer.request().method() === 'PATCH')
  await katya.page.keyboard.press('Tab')
  await writing

  const lev = await openApp({ path: path + search, as: 'lev', beside: masha })
  await shown(lev.page, 'Улун')
  await button(lev.page, 'Сохранить список').click()
  await button(lev.page, 'Убрать из сохранённых').waitFor()
})

test('an own place is made with a point and a photo, and picked in the wizard, as one of the directory is', async () => {
  const { page, service } = await openApp({ path: '/create', as: 'masha' })
  await page.getByRole('link', { name: 'Все настройки по шагам ›' }).click()
  await page.getByRole('textbox', { name: 'Название встречи' }).fill('Шашлыки')
  for (const step of ['о чём', 'время', 'место']) await button(page, `Далее: ${step}`).first().press('Enter')
  await button(page, 'Своё место').click()
  await button(page, 'Завести место').click()
  await page.getByLabel('Название', { exact: true }).fill('Дача')
  await button(page, 'Указать точку на карте').click()
  await button(page, 'Выбрать эту точку').click()
  await button(page, 'Далее: как войти').last().click()
  await page.getByLabel('Этаж').fill('2')
  await button(page, 'Далее: приметы').last().click()
  const choosing = page.waitForEvent('filechooser')
  await button(page, 'Добавить фото').click()
  await (await choosing).setFiles(join(ROOT, 'service/uploads/pictures/scenes/scene-park.png'))
  await button(page, 'Убрать снимок').waitFor()
  await button(page, 'Далее: доверие').last().click()
  await page.getByPlaceholder('Найти по имени').click()
  await button(page, 'Сохранить').click()
  const field = page.getByRole('textbox', { name: 'Место', exact: true })
  await field.and(page.locator('[value="Дача"]')).waitFor()

  const { body } = service.requests().find(({ method, path }) => method === 'POST' && path === '/me/places')!
  assert.match(JSON.stringify(body), /"floor":"2".*"photos":\["[^"]+"\]/)

  await field.fill('Кофемания')
  await button(page, /^Кофемания/).click()
  await button(page, 'Выбрать это место').waitFor()
  assert.equal(await button(page, /^Показать на карте/).count(), 0, 'the way to the map would close the form')
  await button(page, 'Выбрать это место').click()
  await field.and(page.locator('[value="Кофемания"]')).waitFor()
})

test('an editor saves nothing unread, and saved without a change leaves everything as it was', async () => {
  const [list, home] = [placeListId('coffee'), myPlaceId('home')]
  const app = await openApp({ path: `/list/${list}`, as: 'masha' })
  const { page, service, origin } = app
  const paths = [`/place-lists/${list}`, '/me/places', `/me/places/${home}/helpers`]
  const stored = () => Promise.all(paths.map(path => read(app, path)))
  const before = await stored()
  const refusal = { status: 403, times: 1 }

  await button(page, 'Правка списка').waitFor()
  service.refuse('GET /place-lists/*', refusal)
  await button(page, 'Правка списка').click()
  await button(page, 'Повторить').waitFor()
  assert.equal(await button(page, 'Сохранить').count(), 0)
  await button(page, 'Повторить').click()
  await button(page, 'Сохранить').click()
  await page.waitForURL(`**/list/${list}`)

  await page.goto(`${origin}/my-place?id=${home}`)
  await button(page, 'Редактировать').waitFor()
  service.refuse('GET /me/places', refusal)
  service.refuse('GET /me/places/*/helpers', refusal)
  await button(page, 'Редактировать').click()
  await button(page, 'Повторить').click()
  for (const step of ['как войти', 'приметы', 'доверие']) await button(page, `Далее: ${step}`).first().press('Enter')
  await shown(page, 'Не удалось загрузить помощников')
  await button(page, 'Сохранить').click()
  await button(page, 'Редактировать').waitFor()

  assert.deepEqual(await stored(), before)
})

test('an interest with signs that an address must encode opens under its own name', async () => {
  const { page } = await openApp({ path: '/interests', as: 'masha' })
  await button(page, 'Добавить новый интерес').click()
  await page.getByPlaceholder('Например: велосипед').fill('100% да/нет?')
  await page.keyboard.press('Enter')
  await button(page, '100% да/нет?').click()
  await shown(page, 'Пока пусто')
  await page.getByRole('heading', { name: '100% да/нет?' }).waitFor()
})
