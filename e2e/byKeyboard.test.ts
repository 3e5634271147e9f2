/** Ways through the app by keyboard alone: what was opened is near, Back leads to where one was, and all focus is seen. */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { ElementHandle, Locator, Page } from 'playwright-core'

import { meetingId } from '@/service/activities/sample/meetings'
import { threadId } from '@/service/chats/sample/chats'

import { useBrowser, WIDE } from './browser'
import { pageOf } from './support/addresses'
import { button, field, goToSteps, hasFocus, see, seeHeading, tabTo } from './support/steps'

const openApp = useBrowser()

/**
 * Playwright answers the page's request for a position with these coordinates only when the
 * permission is granted too, so the two go together.
 */
const ON_MAP = {
  as: 'masha',
  path: '/map',
  permissions: ['geolocation'],
  geolocation: { latitude: 55.7558, longitude: 37.6173 },
}

/**
 * Enter on the last match in document order. `press` focuses the button first, so no mouse is
 * involved and the focus afterwards is the app's doing.
 */
const back = (page: Page) => button(page, 'Назад').last().press('Enter')

test('in a wide window Enter leads into the meeting that it opens, Escape back to the list, and Back to where one was', async () => {
  const { page } = await openApp({ as: 'masha', path: '/feed', viewport: WIDE })
  const card = button(page, /^Прогулка по Нескучному саду, /)
  const pane = page.getByRole('region', { name: 'Рядом со списком' })
  await card.press('Enter')
  await hasFocus(pane)
  await page.keyboard.press('Escape')
  await hasFocus(card)
  // Goes to whatever has the focus, not to a named element, so the meeting opens again only if
  // Escape has really put the focus back on the card.
  await page.keyboard.press('Enter')
  await hasFocus(pane)
  // A single Tab from the pane must reach its share button, which shows that the focus stands at
  // the pane's start and not somewhere in the list.
  await page.keyboard.press('Tab')
  await hasFocus(button(page, 'Поделиться встречей'))

  const bills = pane.getByRole('button', { name: 'Поделить счёт' })
  await bills.press('Enter')
  await seeHeading(page, 'Счёт встречи')
  // This is the browser's own history. The focus has to return to the very button that opened the
  // bill, not to the pane as a whole.
  await page.goBack()
  await hasFocus(bills)
})

test('after a join the keyboard goes on from its place, though the button that was pressed has gone', async () => {
  const { page } = await openApp({ as: 'masha', path: pageOf('sketch') })
  await button(page, 'Пойду').press('Enter')
  await button(page, 'Готово').press('Enter')
  // `has` looks for a focused element with the leave button inside it: the pressed button is gone,
  // and what surrounded it has taken the focus.
  await page.locator(':focus', { has: button(page, 'Выйти из встречи') }).waitFor()
  await page.keyboard.press('Tab')
  await hasFocus(button(page, 'Чат'))
  await button(page, 'Выйти из встречи').press('Enter')
  await hasFocus(button(page, 'Пойду'))
})

test('the keyboard goes on from the place of what has gone: an answer, a field that Enter closes, a deleted bill', async () => {
  const { page, origin } = await openApp({ as: 'masha', path: '/notifications' })
  await button(page, 'Пойду').first().press('Enter')
  // The answer replaces its button by a plain text, and that text must hold the focus, or the next
  // Tab would start from the top of the page.
  await hasFocus(page.getByText('Вы идёте', { exact: true }))

  await page.goto(`${origin}/create`)
  await page.getByRole('link', { name: 'Все настройки по шагам ›' }).press('Enter')
  await button(page, 'Добавить свой интерес').press('Enter')
  // The newline is typed as Enter, which closes the field. The focus then belongs on the button
  // that had opened it.
  await page.keyboard.type('винил\n')
  await hasFocus(button(page, 'Добавить свой интерес'))

  const payer = await openApp({ as: 'yulia', path: `/bills/${meetingId('obed')}`, viewport: WIDE })
  await button(payer.page, /^Манго-ласси на всех/).press('Enter')
  await button(payer.page, 'Правка расхода').press('Enter')
  await button(payer.page, 'Удалить счёт').press('Enter')
  await button(payer.page, 'Удалить').press('Enter')
  // In the wide window the pane stays after its bill is deleted and shows this text, which takes
  // over the focus from the confirming button.
  await hasFocus(payer.page.getByText('Выберите счёт слева'))
})

test('a field that Enter empties into a list takes the next entry', async () => {
  const { page } = await openApp({ as: 'masha', path: '/create' })
  await page.getByRole('link', { name: 'Все настройки по шагам ›' }).press('Enter')
  await field(page, 'Название встречи').fill('Шахматы')
  await goToSteps(page, 'о чём')
  await page.keyboard.press('Tab')
  await hasFocus(field(page, 'Тема'))
  // Each newline is an Enter. The second word goes to the focused element, so it becomes a topic
  // only if the first Enter has left the focus in the emptied field.
  await page.keyboard.type('Дебюты\nЭндшпили\n')
  for (const topic of ['Дебюты', 'Эндшпили']) await button(page, `Убрать тему «${topic}»`).waitFor()
})

test('the keyboard goes on from its place after a form, and after a question that a menu has asked', async () => {
  const { page, origin } = await openApp({ as: 'masha', path: '/profile' })
  await button(page, /^Мария Соколова/).press('Enter')
  await field(page, 'Имя').fill('Маша')
  await button(page, 'Сохранить').press('Enter')
  // The button shows the person's name, so after the save it has to be looked up by the new one.
  await hasFocus(button(page, /^Маша/))

  await page.goto(`${origin}/thread/${threadId('masha', 'katya')}`)
  const message = page.getByRole('article', { name: /^Вы: / }).last()
  await message.press('Enter')
  await button(page, 'Удалить').press('Enter')
  // The question opens with the focus on the harmless answer, so a second Enter in a row cancels
  // and deletes nothing.
  await hasFocus(button(page, 'Отмена'))
  await page.keyboard.press('Enter')
  await hasFocus(message)
  await page.keyboard.press('Enter')
  await button(page, 'Удалить').press('Enter')
  await hasFocus(button(page, 'Отмена'))
  await button(page, 'Удалить').press('Enter')
  // `message` is a locator and is looked up anew at each use, so after the deletion it would mean
  // another of her messages. The one that must receive the focus is therefore named by its text.
  await hasFocus(page.getByRole('article', { name: /И грибы, и тыква$/ }))
})

test('no button of a tab that was left can be pressed', async () => {
  const { page } = await openApp({ as: 'masha', path: '/feed' })
  // A handle keeps this very node. A locator would search again after the change of tab and could
  // not tell whether the old button still takes the focus.
  const join = (await button(page, /^Пойду/)
    .first()
    .elementHandle()) as ElementHandle<HTMLElement>
  await page.getByRole('tab', { name: 'Профиль' }).press('Enter')
  await button(page, /^Мария Соколова/).waitFor()
  // An element that is inert or hidden ignores `focus()` without an error, so the result has to be
  // read from `document.activeElement`.
  await join.focus()
  assert.equal(await join.evaluate(element => element === document.activeElement), false)
})

test('no posts, pins or messages lie between the keyboard and what stands over them', async () => {
  const { page, service, origin } = await openApp(ON_MAP)
  await page.getByTestId('map-nearest').waitFor()
  // Pins must be there before the stops are counted; on an empty map the count would be low
  // whatever the order.
  await page.locator('canvas ~ div button').first().waitFor()
  // Fewer than ten presses must be enough. The locator is printed as the message, since several
  // controls go through the same check.
  const isNear = async (control: Locator) => assert.ok((await tabTo(control)) < 10, `${control}`)
  await isNear(page.getByRole('tab', { name: 'Профиль' }))
  await isNear(field(page, 'Искать место или встречу'))
  await isNear(page.getByTestId('map-nearest').getByRole('button').first())

  const chat = { threadId: threadId('masha', 'katya') }
  service.fillChat(chat, 50)
  await page.goto(`${origin}/thread/${chat.threadId}`)
  const newest = page.getByRole('article', { name: /Сообщение 50\b/ })
  // The wheel acts where the pointer is, so the pointer is put over the messages before the loop
  // scrolls up to bring out the button.
  await newest.hover()
  const toNewest = button(page, 'К последнему сообщению')
  while (!(await toNewest.count())) await page.mouse.wheel(0, -400)
  await isNear(toNewest)
  await page.keyboard.press('Enter')
  await hasFocus(newest)
})

test('on the map the sheet gives way to the pins that the keyboard reaches, and comes back for its own rows', async () => {
  const { page } = await openApp(ON_MAP)
  const pin = page.locator('canvas ~ div').getByRole('button', { name: /^Прогулка по Нескучному саду/ })
  const sheetTop = async () => (await page.getByTestId('map-sheet-grabber').boundingBox())!.y
  await page.getByTestId('map-nearest').waitFor()
  await pin.waitFor()
  const restingTop = await sheetTop()
  // y grows downwards, so the pin starts beneath the resting sheet. Without this the test could
  // pass with a pin that was never covered.
  assert.ok((await pin.boundingBox())!.y > restingTop)

  await pin.focus()
  // This button exists while the sheet is out of the way, so its appearance tells that the sheet
  // has made room, and its removal below that the sheet is back.
  await button(page, 'Открыть панель встреч').waitFor()
  await pin.press('Enter')
  await see(page, 'Как нас узнать')
  await back(page)
  await hasFocus(pin)
  await tabTo(page.getByTestId('map-nearest').getByRole('button').first())
  await button(page, 'Открыть панель встреч').waitFor({ state: 'detached' })
})

test('the keyboard goes on from a found place that is shown on the map, and Escape ends the search from its list too', async () => {
  const { page } = await openApp(ON_MAP)
  await page.getByTestId('map-nearest').waitFor()
  await field(page, 'Искать место или встречу').fill('глина')
  await page.keyboard.press('Enter')
  const found = button(page, /^Мастерская «Глина»/)
  await found.press('Enter')
  await button(page, /^Показать на карте/).press('Enter')
  const pin = button(page, 'Место: Мастерская «Глина»')
  await page.locator(':focus', { has: pin }).waitFor()
  assert.ok((await tabTo(pin)) < 10)
  // A trial click does all the checks of a click without clicking: it fails if something covers
  // the pin's centre.
  await pin.click({ trial: true })

  // `press` focuses the row first, so Escape comes from the list of results and not from the
  // search field.
  await found.press('Escape')
  await found.waitFor({ state: 'detached' })
})

test('in a wide window the keyboard passes by the pins beneath the docked sheet', async () => {
  const { page } = await openApp({ ...ON_MAP, viewport: WIDE })
  const map = page.getByRole('application', { name: 'Карта' })
  const onMap = page.locator('canvas:focus, canvas ~ div :focus')
  await page.getByTestId('map-nearest').waitFor()
  // Covered pins lie in an `inert` layer. Waiting for one makes sure that there is something for
  // Tab to pass by.
  await page.locator('canvas ~ div[inert] button').first().waitFor({ state: 'attached' })
  await map.focus()
  let reached = 0
  // Tabs on for as long as the focus is on the canvas or in a layer beside it, and stops once it
  // has left the map.
  for (; await onMap.count(); reached += 1) {
    // Its centre would be covered.
    await onMap.click({ trial: true, timeout: 5000 })
    await page.keyboard.press('Tab')
  }
  // The stop where the loop began counts too, so at least two more must have followed; a loop that
  // ended at once proves nothing.
  assert.ok(reached > 2)
})
