/*
 * Covers places from all sides: the page of a place, lists shared with others, own places made in
 * the wizard, editing, deleting, and interests with difficult names. Several tests set up a
 * refusal of the service just before the step that has to meet it, and the order matters, as most
 * refusals are good for one request. What was stored is then read past the app or from the
 * requests, so that a screen that merely looks right is not enough.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { placeListId } from '@/service/places/sample/lists'
import { myPlaceId } from '@/service/places/sample/myPlaces'
import { placeId } from '@/service/places/sample/places'

import { useBrowser } from './browser'
import { pageOf } from './support/addresses'
import { read } from './support/pastTheApp'
import { button, goToSteps, pickScenes, press, see, seeHeading } from './support/steps'

const openApp = useBrowser()

test('from a meeting to its place, the way there, a review and a vote', async () => {
  const { page } = await openApp({
    path: pageOf('kofe'),
    as: 'katya',
    geolocation: { latitude: 55.7511, longitude: 37.6497 },
    permissions: ['geolocation'],
  })
  await page.getByRole('link', { name: 'Кооператив «Чёрный»' }).click()
  await see(page, 'Ежедневно 09:00–22:00')
  await press(page, 'Маршрут')
  await button(page, 'Пешком, около 16 минут').waitFor()
  await page.goBack()

  await page.getByPlaceholder('Как вам здесь?').fill('Снова хорошо')
  await press(page, 'Оставить отзыв')
  await see(page, 'Екатерина Морозова')
  await button(page, 'Полезный отзыв').first().click()
  await see(page, '👍 3')
})

test('the week of hours unfolds, and a meeting is created at the place', async () => {
  const { page, origin } = await openApp({ path: `/poi/${placeId('glina')}`, as: 'masha' })
  await press(page, /^Часы работы: Сегодня/)
  await see(page, /^Воскресенье: /)
  await press(page, 'Собрать встречу здесь')
  await press(page, 'Создать и скопировать ссылку')
  await page.waitForURL('**/created/**')

  await page.goto(`${origin}/poi/${placeId('glina')}`)
  await see(page, 'Вы зовёте')
})

test('a list is made and filled, saved by its link, and written in by a collaborator', async () => {
  const masha = await openApp({ path: '/lists', as: 'masha', permissions: ['clipboard-read', 'clipboard-write'] })
  const { page, origin } = masha
  await press(page, 'Новый список')
  await page.getByLabel('Название', { exact: true }).fill('Чай')
  await page.getByRole('radio', { name: 'По ссылке' }).click()
  await press(page, 'Сохранить')
  await see(page, 'Ваш список · По ссылке · 0 мест')
  await press(page, 'Поделиться списком')
  await see(page, 'Скопировано')
  // The copied text has the link on its second line, so the first is skipped.
  const [, link] = (await page.evaluate(() => navigator.clipboard.readText())).split('\n')
  // The path and the query are kept apart because they are used apart: a collaborator opens the
  // bare path, while somebody else comes with the query too.
  const { pathname: path, search } = new URL(link!)

  await press(page, 'Правка списка')
  await page.getByPlaceholder('Найти по имени').fill('katya')
  // Leaving the page before the invitation is answered could cut it off, and Katya could not write
  // in the list then.
  const inviting = page.waitForResponse(
    answer => answer.request().method() === 'POST' && /collaborators/.test(answer.url()),
  )
  await press(page, /^Екатерина Морозова/)
  await inviting

  await page.goto(`${origin}/poi/${placeId('chai')}`)
  await press(page, 'В списках · 1')
  await press(page, 'Чай')
  // The count going from 1 to 2 shows that the place is in the new list as well as in the one it
  // was in.
  await button(page, 'В списках · 2').waitFor()

  // Without the query: that Katya may write here has to come from her being a collaborator, not
  // from the link.
  const katya = await openApp({ path, as: 'katya', beside: masha })
  await press(katya.page, '+ Заметка')
  const note = katya.page.getByPlaceholder('Что тут стоит взять')
  await note.fill('Улун')
  // Leaving the field turns the note into a button with its text, and Enter on that button opens
  // the field again.
  await katya.page.keyboard.press('Tab')
  await button(katya.page, 'Улун').press('Enter')
  // Waits until the field is there and has the focus. The keyboard types into whatever is focused,
  // so letters sent earlier would be lost. They are added at the end, which makes 'Улун со льдом'.
  await note.and(katya.page.locator(':focus')).waitFor()
  await katya.page.keyboard.type(' со льдом')
  // Waits for the answer to the request that carries the new words. Requests without a body give
  // null, hence the empty text in its place.
  const writing = katya.page.waitForResponse(answer => /со льдом/.test(answer.request().postData() ?? ''))
  await katya.page.keyboard.press('Tab')
  await writing

  const lev = await openApp({ path: path + search, as: 'lev', beside: masha })
  await see(lev.page, 'Улун со льдом')
  await press(lev.page, 'Сохранить список')
  await button(lev.page, 'Убрать из сохранённых').waitFor()
})

test('an own place is made with a point and a photo, and picked in the wizard, as one of the directory is', async () => {
  const { page, service } = await openApp({ path: '/create', as: 'masha' })
  await page.getByRole('link', { name: 'Все настройки по шагам ›' }).click()
  await page.getByRole('textbox', { name: 'Название встречи' }).fill('Шашлыки')
  await goToSteps(page, 'о чём', 'время', 'место')
  await press(page, 'Своё место')
  await press(page, 'Завести место')
  await page.getByLabel('Название', { exact: true }).fill('Дача')
  await press(page, 'Указать точку на карте')
  await press(page, 'Выбрать эту точку')
  await press(page, 'Далее: как войти')
  await page.getByLabel('Этаж').fill('2')
  await press(page, 'Далее: приметы')
  await pickScenes(page, 'Добавить фото', 'park')
  // The photo can be removed, so it is in the form by now. Going on earlier could save the place
  // without it.
  await button(page, 'Убрать снимок').waitFor()
  await press(page, 'Далее: доверие')
  await page.getByPlaceholder('Найти по имени').click()
  await press(page, 'Сохранить')
  const place = page.getByRole('textbox', { name: 'Место', exact: true })
  // The same field has to carry the value, and the locator waits for that, while reading the value
  // once could come too early.
  await place.and(page.locator('[value="Дача"]')).waitFor()

  const { body } = service.requests().find(({ method, path }) => method === 'POST' && path === '/me/places')!
  // Relies on the floor standing before the photos in the body. The list must hold exactly one
  // entry, and that not empty: ["a"] passes, while [] and ["a","b"] fail.
  assert.match(JSON.stringify(body), /"floor":"2".*"photos":\["[^"]+"\]/)

  await place.fill('Кофемания')
  await press(page, /^Кофемания/)
  await button(page, 'Выбрать это место').waitFor()
  // count does not wait, so it is asked only after the button above has come. On a page still
  // empty it would be 0 and prove nothing.
  assert.equal(await button(page, /^Показать на карте/).count(), 0, 'the way to the map would close the form')
  await press(page, 'Выбрать это место')
  await place.and(page.locator('[value="Кофемания"]')).waitFor()
})

test('an editor saves nothing unread, and saved without a change leaves everything as it was', async () => {
  const [list, home] = [placeListId('coffee'), myPlaceId('home')]
  const app = await openApp({ path: `/list/${list}`, as: 'masha' })
  const { page, service, origin } = app
  const paths = [`/place-lists/${list}`, '/me/places', `/me/places/${home}/helpers`]
  // Reads the three records past the app, so a later comparison shows what the service really
  // holds.
  const stored = () => Promise.all(paths.map(path => read(app, path)))
  const before = await stored()
  const refusal = { status: 403, times: 1 }

  // The page of the list must have done its own reading first, or it could use up the single
  // refusal that is meant for the editor.
  await button(page, 'Правка списка').waitFor()
  service.refuse('GET /place-lists/*', refusal)
  await press(page, 'Правка списка')
  await button(page, 'Повторить').waitFor()
  // An editor that has not read the list must not offer to save it, as that would put an empty
  // form over what is stored.
  assert.equal(await button(page, 'Сохранить').count(), 0)
  await press(page, 'Повторить')
  await press(page, 'Сохранить')
  await page.waitForURL(`**/list/${list}`)

  await page.goto(`${origin}/my-place?id=${home}`)
  await button(page, 'Редактировать').waitFor()
  service.refuse('GET /me/places', refusal)
  // The place and its helpers are refused separately, so that the place can be read on the second
  // try while the helpers' failure is still to be met at their own step.
  service.refuse('GET /me/places/*/helpers', refusal)
  await press(page, 'Редактировать')
  await press(page, 'Повторить')
  await goToSteps(page, 'как войти', 'приметы', 'доверие')
  await see(page, 'Не удалось загрузить помощников')
  // Saved with the helpers unread: they have to stay as they were, and the comparison at the end
  // includes them.
  await press(page, 'Сохранить')
  await button(page, 'Редактировать').waitFor()

  assert.deepEqual(await stored(), before)
})

test('a place shows its photo, and itself on the Map tab', async () => {
  const { page } = await openApp({ path: `/poi/${placeId('pleshcheyevo')}`, as: 'masha' })
  await press(page, 'Открыть фото')
  await press(page, 'Закрыть')
  await press(page, 'Показать на карте: Плещеево озеро')
  await page.waitForURL('**/map')
  await see(page, 'Вокруг Плещеева озера пешком')
})

test('a list is deleted after a refusal, and an own place at once', async () => {
  const { page, service, origin } = await openApp({ path: '/lists', as: 'masha' })
  // Asks for the deletion and then confirms it. After a refusal both are done again, as if from
  // the start.
  const remove = async (what: string) => {
    await press(page, what)
    await press(page, 'Удалить')
  }
  await press(page, /^Кофе в центре/)
  await press(page, 'Правка списка')
  service.refuse('DELETE /place-lists/*', { status: 403, times: 1 })
  await remove('Удалить список')
  await see(page, 'Не получилось')
  await remove('Удалить список')
  // The other list comes first, as it shows that the lists are loaded. On a page still loading,
  // the deleted one would be missing in any case.
  await button(page, /^Когда-нибудь/).waitFor()
  await button(page, /^Кофе в центре/).waitFor({ state: 'detached' })

  await page.goto(`${origin}/my-places`)
  await press(page, /^У Маши дома/)
  await remove('Удалить место')
  await see(page, 'Пока ни одного')
})

test('an interest with signs that an address must encode opens under its own name', async () => {
  const { page } = await openApp({ path: '/interests', as: 'masha' })
  await press(page, 'Добавить новый интерес')
  // Signs that mean something in an address: unencoded, the slash would begin another part of the
  // path, the question mark a query, and a percent sign followed by a space cannot be decoded.
  await page.getByPlaceholder('Например: велосипед').fill('100% да/нет? 🎲')
  await page.keyboard.press('Enter')
  await press(page, '100% да/нет? 🎲')
  await see(page, 'Пока пусто')
  await seeHeading(page, '100% да/нет? 🎲')
})
