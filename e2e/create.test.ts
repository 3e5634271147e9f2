/*
 * Creates and edits meetings and trips through the form, in its short phrase and in its steps, and
 * compares the outcome with what the service has stored. A test fills in fields, goes through the
 * steps in their order and publishes; the id is then taken from the address and used to read the
 * records back. Failures are set up with `service.refuse` just before the press that has to meet
 * them. The tests at the end run one check over several kinds of meeting, since each fills the
 * form's steps differently.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import type { Activity, ActivityTeam, ActivityTopic, Series, TripLeg, TripStay } from '@/lib/records'
import { meetingId } from '@/service/activities/sample/meetings'

import { type OpenApp, useBrowser, WIDE } from './browser'
import { read } from './support/pastTheApp'
import { fill, goToSteps, press, see } from './support/steps'

const openApp = useBrowser()

/** Answers the browser's own dialog for a date or a time. */
async function answerPicker(page: Page, title: string, value?: string): Promise<void> {
  if (value) await page.locator(`input[aria-label="${title}"]`).fill(value)
  await press(page, 'Готово')
}

/**
 * Waits for the address first, because the id exists only after the publishing. It is the last
 * part of the path: `/created/abc` gives `abc`.
 */
async function publishedId(page: Page): Promise<string> {
  await page.waitForURL('**/created/**')
  return new URL(page.url()).pathname.split('/').at(-1)!
}

/**
 * `who` is the person for whom the record is read. It matters for fields that depend on the
 * reader, such as `myRole`.
 */
const readActivity = async (app: OpenApp, id: string, who?: string) =>
  (await read<{ activity: Activity }>(app, `/activities/${id}`, who)).activity

test('a phrase published in one tap is joined by somebody else', async () => {
  const host = await openApp({ path: '/feed', as: 'masha' })
  await press(host.page, 'Создать встречу')
  await see(host.page, 'Заполнили за вас: вечер, 4 места — можно не менять')
  await press(host.page, 'Создать и скопировать ссылку')
  const id = await publishedId(host.page)

  const { page } = await openApp({ path: `/a/${id}`, as: 'anya', beside: host })
  await see(page, 'Место уточним в чате')
  // Set up before the press, or a quick answer could be missed. The count is read only after this
  // answer, when the join has been stored.
  const joined = page.waitForResponse('**/join')
  await press(page, /^Пойду/)
  await joined
  // The host counts too, so one guest makes two.
  assert.equal((await readActivity(host, id)).goingCount, 2)
})

test('a point from the map stays through a failed publish, and goes out with the next', async () => {
  const app = await openApp({
    path: '/create',
    as: 'masha',
    permissions: ['geolocation'],
    geolocation: { latitude: 10, longitude: 20 },
  })
  const { page, service } = app
  await page.getByTestId('phrase-title').click()
  await fill(page, 'Название', 'Чай в пустыне')
  await press(page, 'Готово')
  await press(page, 'где?')
  await press(page, 'Точка на карте')
  await see(page, '10.00000, 20.00000')
  await press(page, 'Выбрать эту точку')

  // Refuses a single time, so the same press fails first and the second try goes through with the
  // untouched phrase.
  service.refuse('POST /activities', { status: 429, message: 'Сервис отдыхает', times: 1 })
  await press(page, 'Создать и скопировать ссылку')
  await see(page, 'Фраза на месте, ничего не потеряно. Сервис отдыхает')
  await press(page, 'Попробовать ещё раз')

  const { title, place, lat, lng, placeTbd } = await readActivity(app, await publishedId(page))
  assert.deepEqual([title, place, placeTbd], ['Чай в пустыне', '10.00000, 20.00000', false])
  // The point chosen on the map may be off by a tiny fraction, so it is compared in whole degrees.
  assert.deepEqual([lat, lng].map(Math.round), [10, 20])
})

test('the browser’s Forward leads from a later step to the map again, and the form stays at that step', async () => {
  const { page } = await openApp({ path: '/create', as: 'masha' })
  await page.getByRole('link', { name: 'Все настройки по шагам ›' }).click()
  await fill(page, 'Название встречи', 'Чай на берегу')
  await goToSteps(page, 'о чём', 'время', 'место')
  await press(page, 'Выбрать точку на карте')
  await page.waitForURL('**/pick-point')
  await page.goBack()
  // The title is the first step, and three more were walked through, so the place is the fourth.
  // Coming back from the map must not start the form again from the first.
  await see(page, /^4 из 6/)
  await page.goForward()
  await page.waitForURL('**/pick-point')
  await page.goBack()
  await see(page, /^4 из 6/)
})

test('a browser that is slow to go back from the map leaves the form as it was', async () => {
  const { page } = await openApp({ path: '/feed', as: 'masha' })
  await press(page, 'Создать встречу')
  await page.getByRole('link', { name: 'Все настройки по шагам ›' }).click()
  await fill(page, 'Название встречи', 'Чай на берегу')
  await goToSteps(page, 'о чём', 'время', 'место')
  await press(page, 'Выбрать точку на карте')
  await page.waitForURL('**/pick-point')
  // Delays the page's own `history.go` by 400 ms, so the form has to cope with a return that comes
  // late. The flag set on `popstate` tells the test when it has really happened.
  await page.evaluate(`const go = history.go.bind(history)
    history.go = steps => setTimeout(go, 400, steps)
    addEventListener('popstate', () => (window.isBack = true))`)
  await press(page, 'Выбрать эту точку')
  await page.waitForFunction('window.isBack')
  // Only after the late return is the form moved on. If the return had reset the form, the next
  // step would not be the fifth.
  await goToSteps(page, 'кто идёт')
  await see(page, /^5 из 6/)
})

test('a weekly meeting gets its guest, its helper and its topics', async () => {
  const app = await openApp({ path: '/create', as: 'masha' })
  const { page } = app
  await page.getByRole('link', { name: 'Все настройки по шагам ›' }).click()
  await fill(page, 'Название встречи', 'Шахматы по средам')
  await goToSteps(page, 'о чём')
  await fill(page, 'Тема', 'Дебюты')
  await press(page, 'Добавить тему')
  await fill(page, 'Тема', 'Эндшпили')
  // The second topic was typed but not added with the button. Leaving the step has to keep it, as
  // the stored topics show at the end.
  await goToSteps(page, 'время')
  await page.getByRole('switch', { name: 'Каждую неделю' }).click()
  await goToSteps(page, 'место')
  await fill(page, 'Место', 'Парк Горького')
  await goToSteps(page, 'кто идёт')
  await fill(page, 'Имя пользователя', 'anya')
  await page.keyboard.press('Enter')
  // The button to remove the guest appears once the name has been accepted.
  await page.getByRole('button', { name: /— убрать$/ }).waitFor()
  await fill(page, 'Найти по имени', 'katya')
  await press(page, /^Катя|^Екатерина/)
  await press(page, /^Помощник/)
  await goToSteps(page, 'доступ')
  await press(page, 'Опубликовать и пригласить 1')

  const id = await publishedId(page)
  const { series } = await read<{ series: Series }>(app, `/activities/${id}/series`)
  const { organizers } = await read<ActivityTeam>(app, `/activities/${id}/organizers`)
  const { topics } = await read<{ topics: ActivityTopic[] }>(app, `/activities/${id}/topics`)
  assert.equal(series.active, true)
  // Read as the guest, because `myRole` tells the role of the one who asks.
  assert.equal((await readActivity(app, id, 'anya')).myRole, 'invited')
  assert.deepEqual(
    organizers.map(({ activityRole }) => activityRole),
    ['organizer'],
  )
  assert.deepEqual(
    topics.map(({ text }) => text),
    ['Дебюты', 'Эндшпили'],
  )
})

test('a trip gets its flight and its stay, and stands although its invitation is lost', async () => {
  const app = await openApp({ path: '/create?type=trip', as: 'masha', viewport: WIDE })
  const { page, service } = app
  await fill(page, 'Название поездки', 'В Ереван')
  await goToSteps(page, 'время')
  await press(page, 'В субботу')
  await press(page, 'Утро · 09:00')
  await press(page, 'Выбрать дату возвращения')
  await answerPicker(page, 'Выберите дату')
  // The proposed return was accepted unchanged, and leaving and returning on the same day counts
  // as one day.
  await see(page, 'Поездка на 1 день')
  await goToSteps(page, 'место')
  await fill(page, 'Место', 'Парк Горького')
  await goToSteps(page, 'маршрут')
  await press(page, 'Добавить отрезок')
  await fill(page, 'Номер рейса или брони', 'SU 1860')
  // The number alone must bring up the airline, the route and the departure time.
  await see(page, 'Аэрофлот · SVO → EVN · вылет 09:55')
  await press(page, 'Дата отправления')
  await answerPicker(page, 'Выберите дату')
  await press(page, 'Добавить')
  await goToSteps(page, 'жильё')
  await press(page, 'Добавить жильё')
  await fill(page, 'Жильё', 'У Арама')
  await press(page, 'Добавить')
  await goToSteps(page, 'кто идёт')
  await fill(page, 'Имя пользователя', 'anya')
  await page.keyboard.press('Enter')
  await goToSteps(page, 'доступ')
  // Only the invitations fail; the star stands for the id, which is not known before the
  // publishing. The trip itself must be stored, with its parts.
  service.refuse('POST /activities/*/invitations', { status: 503 })
  await press(page, 'Опубликовать и пригласить 1')
  await see(page, 'Приглашения не ушли — позовите людей на экране поездки.')

  const id = await publishedId(page)
  const { legs } = await read<{ legs: TripLeg[] }>(app, `/activities/${id}/legs`)
  const { stays } = await read<{ stays: TripStay[] }>(app, `/activities/${id}/stays`)
  // Characters 11 to 15 of the stored time are hours and minutes. It is kept in UTC, so a
  // departure at 09:55 in Moscow, three hours ahead, reads 06:55.
  assert.deepEqual(
    legs.map(({ toTitle, departAt }) => [toTitle, departAt.slice(11, 16)]),
    [['Ереван', '06:55']],
  )
  assert.deepEqual(
    stays.map(({ title }) => title),
    ['У Арама'],
  )
})

test('a reload opens the edited meeting again, also after an own place was picked for it', async () => {
  const { page } = await openApp({ path: `/create?editId=${meetingId('nastolki')}`, as: 'masha' })
  await goToSteps(page, 'время', 'место')
  await press(page, 'Своё место')
  await press(page, /^У Маши дома/)
  // The place is the third of five steps here: an edit has no step for topics. Picking the own
  // place must lead back to it.
  await see(page, /^3 из 5/)
  assert.equal(await page.getByRole('textbox', { name: 'Место' }).inputValue(), 'У Маши дома')
  // After a reload the heading must still be that of an edit, not of a new meeting.
  await page.reload()
  await see(page, 'Правка встречи')
})

/**
 * Steps after the first, in the order in which the form shows them.
 */
const MEETING_STEPS = ['время', 'место', 'кто идёт', 'доступ']

for (const [kind, name, host, steps] of [
  ['a trip', 'kazan', 'aigul', MEETING_STEPS.toSpliced(2, 0, 'маршрут', 'жильё')],
  ['a meeting without a limit', 'beg', 'timur', MEETING_STEPS],
  ['a meeting whose place is to be agreed', 'uzhin', 'lena', MEETING_STEPS],
  ['a meeting at an own place', 'pasta', 'masha', MEETING_STEPS],
] as const) {
  test(`a new title changes nothing else of ${kind}`, async () => {
    const id = meetingId(name)
    const app = await openApp({ path: `/create?editId=${id}`, as: host })
    const { page, service } = app
    const before = await readActivity(app, id, host)
    await page.getByRole('textbox', { name: /^Название/ }).fill('Под новым именем')
    // Each step is opened on the way, so one that fills in a default of its own where the meeting
    // has nothing set would show up in the comparison.
    await goToSteps(page, ...steps)
    await press(page, 'Сохранить')
    await page.waitForURL('**/feed')

    // The whole record is compared, read as the host both times, so any field but the title that
    // differs fails the test.
    assert.deepEqual(await readActivity(app, id, host), { ...before, title: 'Под новым именем' })
    const writes = service.requests().filter(({ method, path }) => method !== 'GET' && path.startsWith('/activities'))
    // One request carries the new title, with no further writes for parts that stayed the same.
    assert.equal(writes.length, 1)
  })
}
