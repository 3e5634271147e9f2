/** Two strangers, two phones, and nothing but presses: from the welcome to their second meeting. */
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import { HOUR_MS, MINUTE_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'

import { type OpenApp, useBrowser } from './browser'
import { read } from './support/pastTheApp'
import { signUp } from './support/session'
import { bubble, button, fill, openTab, pickScenes, press, see, seeHeading, sendMessage } from './support/steps'
import { comeBackAt } from './support/time'

/**
 * Called once for the file; the function that it gives opens both phones.
 */
const openApp = useBrowser()

/**
 * The address signs her up and is handed to read() later, when createsMeeting looks up the record
 * of her meeting.
 */
const ZHENYA = 'novichok@example.com'
/**
 * Goes unescaped into two regular expressions below, so a title with a question mark or brackets
 * would no longer match itself.
 */
const TEA = 'Чай на набережной'
/** A town where nobody else meets. */
const IN_YAROSLAVL = { permissions: ['geolocation'], geolocation: { latitude: 57.6225, longitude: 39.8992 } }

// One story in a fixed order: a step starts from the page where the last one left its phone, and
// from what both have done by then. The friendship near the end, for instance, rests on the
// invitation that the guest sends after his debrief.
test('a newcomer gathers a meeting, and a stranger who comes to it becomes a friend', async () => {
  const zhenya = await openApp(IN_YAROSLAVL)
  const fedya = await openApp({ ...IN_YAROSLAVL, beside: zhenya })

  await signsUpToGatherPeople(zhenya)
  // No step fills in a start, so the test asks which one the meeting got and counts both later
  // jumps of the clock from it.
  const start = await createsMeeting(zhenya)

  await signsUpToFindPeople(fedya)
  await findsItOnMapAndJoins(fedya.page)
  await theyChat(zhenya.page, fedya.page)

  // Both phones are moved before either goes on, for the next step goes back and forth between
  // them.
  for (const phone of [zhenya, fedya]) await comeBackAt(phone, start + 5 * MINUTE_MS)
  await theyMeet(zhenya.page, fedya.page)

  for (const phone of [zhenya, fedya]) await comeBackAt(phone, start + 4 * HOUR_MS)
  await theySplitBill(zhenya.page, fedya.page)
  await guestLooksBackAndAsksIntoCircle(fedya.page)
  await hostLooksBackAndRepeats(zhenya.page)
  await theyAreFriends(zhenya.page, fedya.page)
  await theyGoAgain(zhenya.page, fedya.page)
})

async function signsUpToGatherPeople(app: OpenApp): Promise<void> {
  await signUp(app, ZHENYA, 'Женя')
  await press(app.page, 'Дальше')
  await app.page.getByText('Хочу собрать встречу').click()
  await seeHeading(app.page, 'Новая встреча')
}

/** A newcomer too: as the days pass, anybody of the sample world comes to owe a debrief, which holds up a join. */
async function signsUpToFindPeople(app: OpenApp): Promise<void> {
  const { page } = app
  await signUp(app, 'prohozhiy@example.com', 'Фёдор')
  await press(page, 'Дальше')
  await page.getByText('Хочу найти, куда сходить').click()
  // The browser context already holds the permission from IN_YAROSLAVL, so no prompt of the
  // browser stands in the way.
  await press(page, 'Разрешить геолокацию')
  await page.getByText('Прогулки').click()
  await press(page, 'Дальше')
  await press(page, 'К неделе')
}

/** Answers when it starts. */
async function createsMeeting(app: OpenApp): Promise<number> {
  const { page } = app
  await page.getByTestId('phrase-title').click()
  await fill(page, 'Название', TEA)
  await press(page, 'Готово')
  await press(page, 'где?')
  await press(page, 'Точка на карте')
  // This is the latitude given to the phone above. Waiting for it keeps the test from choosing a
  // point before the position has come.
  await see(page, /^57\.6225/)
  await press(page, 'Выбрать эту точку')
  await press(page, 'Создать и скопировать ссылку')
  await press(page, 'Открыть встречу')
  await press(page, /^Доступ/)
  await press(page, 'Все')
  await press(page, 'Сохранить')
  // The label changes to the new choice, which tells that the meeting is open to all before a
  // stranger looks for it on his map.
  await button(page, /^Доступ Все/).waitFor()

  // The last segment of the address is the meeting's id: 42 for /activity/42.
  const id = page.url().split('/').at(-1)
  const { activity } = await read<{ activity: Activity }>(app, `/activities/${id}`, ZHENYA)
  return Date.parse(activity.startsAt)
}

async function findsItOnMapAndJoins(page: Page): Promise<void> {
  await openTab(page, 'Карта')
  // Looks only among the divs that follow the map's canvas, so a button with the same title
  // elsewhere on the page is not taken for the marker.
  await page.locator('canvas ~ div').getByRole('button', { name: TEA }).click()
  await seeHeading(page, TEA)
  await press(page, 'Пойду')
  await seeHeading(page, /^Вы идёте/)
  await press(page, 'Готово')
}

async function theyChat(host: Page, guest: Page): Promise<void> {
  // Within a day of the start a guest's page has no way to the chat.
  await openFromTab(guest, 'Чаты')
  await press(guest, 'Понятно')
  await sendMessage(guest, 'Привет! Взять с собой чашку?')

  await press(host, /^Чат/)
  await press(host, 'Понятно')
  await bubble(host, 'Привет! Взять с собой чашку?').waitFor()
  await sendMessage(host, 'Бери, а чай за мной')
  await bubble(guest, 'Бери, а чай за мной').waitFor()
  await goBack(host)
  await openFromTab(guest, 'Лента')
  // A press does not wait for the new address. The next step needs the guest on the meeting's
  // page, where he says that he is there.
  await guest.waitForURL('**/activity/*')
}

async function theyMeet(host: Page, guest: Page): Promise<void> {
  await press(guest, 'Я на месте')
  await button(guest, 'Фёдор, на месте').waitFor()
  await press(host, 'Закрыть')
  await press(host, 'Скан QR')
  // The two are the host and Фёдор, who has reported himself from his own phone: no code is
  // scanned here.
  await press(host, 'Готово — нас было 2')
  await button(host, 'Скан QR').waitFor()
}

async function theySplitBill(host: Page, guest: Page): Promise<void> {
  await press(host, /^Расходы/)
  await press(host, 'Добавить счёт')
  await press(host, 'Понятно')
  await fill(host, 'Название счёта', 'Чай и пряники')
  await fill(host, 'Сумма, ₽', '900')
  await pickScenes(host, 'Из галереи', 'receipt')
  await host.getByRole('button', { name: 'Ещё фото', disabled: false }).waitFor()
  await press(host, 'Создать счёт')
  await see(host, 'Кто переводит: Фёдор.')
  await goBack(host)

  // 900 ₽ shared by two makes 450 each, and as the host has paid, the guest owes just his half.
  await press(guest, /^Счёт: вы должны 450/)
  await press(guest, 'Оплачено')
  await see(guest, 'Вы отметили перевод')

  await press(host, /^Счёт:/)
  await press(host, 'Подтвердить перевод: Фёдор, 450 ₽')
  await see(host, 'Счета встречи закрыты.')
  // Both return to the meeting's page, where the two debriefs begin.
  await goBack(host, guest)
}

async function guestLooksBackAndAsksIntoCircle(page: Page): Promise<void> {
  await press(page, 'Разобрать встречу')
  await wouldGoAgain(page)
  await press(page, 'Отправить')
  await press(page, 'Добавить Женя в круг')
  // The new label tells that the invitation has gone out; the host accepts it in theyAreFriends.
  await button(page, 'Позвали').waitFor()
  await press(page, 'Не сейчас')
}

async function hostLooksBackAndRepeats(page: Page): Promise<void> {
  await press(page, 'Разобрать встречу')
  await see(page, 'Были 2 из 2')
  await press(page, 'Дальше')
  await wouldGoAgain(page)
  await press(page, 'Дальше')
  await seeHeading(page, 'Собрать этих же снова?')
  await press(page, /Взять$/)
  await press(page, /^Создать|^Опубликовать/)
  await press(page, 'Открыть встречу')
  await seeHeading(page, TEA)
}

async function theyAreFriends(host: Page, guest: Page): Promise<void> {
  await openCircle(host)
  await press(host, 'Понятно')
  await press(host, /^Принять/)
  await seeHeading(host, 'Круг · 1')
  await see(host, 'Фёдор')

  // The guest has nothing to accept: he did the asking, so the host's yes puts Женя into his
  // circle too.
  await openCircle(guest)
  await press(guest, 'Понятно')
  await seeHeading(guest, 'Круг · 1')
  await see(guest, 'Женя')
}

async function theyGoAgain(host: Page, guest: Page): Promise<void> {
  await backToTab(guest, 'Лента')
  await press(guest, /Уведомления/)
  await press(guest, new RegExp(`зовёт вас.*${TEA}`))
  await press(guest, 'Принять приглашение')
  await seeHeading(guest, /^Вы идёте/)

  await openFromTab(host, 'Лента')
  // Two again: the host and the guest who has just accepted, seen from the host's phone.
  await host.getByRole('link', { name: /^Кто идёт · 2/ }).waitFor()
}

/**
 * Without `exact`, a name matches by any part of it, so other answers that contain these letters
 * would fit as well.
 */
const wouldGoAgain = (page: Page) => page.getByRole('radio', { name: 'Да', exact: true }).click()

async function goBack(...pages: Page[]): Promise<void> {
  for (const page of pages) {
    // Remembers the address being left and waits until it differs. Otherwise backToTab could read
    // the old address and press once too often.
    const left = page.url()
    await press(page, 'Назад')
    await page.waitForURL(({ href }) => href !== left)
  }
}

async function backToTab(page: Page, tab: string): Promise<void> {
  // Goes back page by page until the address ends in the name of a tab, as in /feed, and only then
  // switches tabs.
  while (!/\/(feed|map|chat|profile)$/.test(page.url())) await goBack(page)
  await openTab(page, tab)
}

/** The meeting that is ahead, or its chat. */
async function openFromTab(page: Page, tab: 'Лента' | 'Чаты'): Promise<void> {
  await backToTab(page, tab)
  // The pattern matches a part of the name, since a card or a chat says more than the title.
  await press(page, new RegExp(TEA))
}

async function openCircle(page: Page): Promise<void> {
  await backToTab(page, 'Профиль')
  await press(page, /^Круг/)
}
