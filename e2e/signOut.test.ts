/** A phone changes hands. The page is never loaded anew here: that would empty its memory for it. */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page, WebSocket } from 'playwright-core'

import { DAY_MS, MINUTE_MS } from '@/lib/durations'

import { type OpenApp, useBrowser } from './browser'
import { pageOf } from './support/addresses'
import { nowPlaying, rowsIn, storedOn } from './support/device'
import { openSettings, signIn, signOut } from './support/session'
import { button, fill, openTab, press, see, sendMessage } from './support/steps'
import { letPass, until, withClock } from './support/time'

const openApp = useBrowser()

/**
 * This text and the post's title are looked for in storage before the sign-out and must not be
 * found after it.
 */
const UNSENT = 'Код от подъезда 4711'
const POST = 'Винил снова обогнал компакт-диски'

/** The browser's notifications show nothing: their titles stand in `window.notified` until they are closed. */
const NOTE_NOTIFICATIONS = `window.notified = []
  window.Notification = class {
    static permission = 'granted'
    constructor(title) { notified.push((this.title = title)) }
    close() { notified = notified.filter(title => title !== this.title) }
  }`

async function openMashasPhone(path: string): Promise<OpenApp & { sockets: WebSocket[] }> {
  const sockets: WebSocket[] = []
  const app = await openApp({
    path,
    as: 'masha',
    permissions: ['geolocation'],
    geolocation: { latitude: 55.7558, longitude: 37.6173 },
    // All of this has to stand before the app's own code runs, so that the first socket is noted
    // and the app finds the replaced notifications and the clock. The array that is returned is
    // the same one and goes on filling.
    prepare: async page => {
      page.on('websocket', socket => sockets.push(socket))
      await page.addInitScript(NOTE_NOTIFICATIONS)
      await withClock(page)
    },
  })
  return { ...app, sockets }
}

/**
 * Expects the live map to be open. The points are refused with 503 until the service is calmed, so
 * they pile up on the device instead of being sent.
 */
async function sharePosition({ page, service }: OpenApp): Promise<void> {
  service.refuse('POST /activities/*/location/points', { status: 503 })
  await page.getByRole('switch', { name: 'Показывать меня участникам' }).click()
  await until(() => rowsIn(page, 'location_queue'), 'a point waits')
  await press(page, 'Назад')
}

/** It starts within two days, but not within two hours: the host's device sets itself a reminder of it. */
async function publishMeeting(page: Page): Promise<void> {
  await press(page, 'Создать встречу')
  await press(page, 'Создать и скопировать ссылку')
}

/**
 * The connection is cut at the sending, so the message stays on the device as not sent, and a
 * later retry would give it away.
 */
async function leaveUnsentMessage({ page, service }: OpenApp): Promise<void> {
  service.refuse('POST /messages', { cut: 'connection' })
  await openTab(page, 'Чаты')
  await fill(page, 'Искать чат или сообщение', 'Анна Белова')
  await press(page, /^Анна Белова/)
  await sendMessage(page, UNSENT)
  await see(page, /не отправлено/)
  await press(page, 'Назад')
}

async function listenToNews(page: Page): Promise<void> {
  await openTab(page, 'Лента')
  await openTab(page, 'Новости')
  await press(page, `Прослушать: ${POST}`)
  await button(page, `Пауза: ${POST}`).waitFor()
}

/** Lets the days go by in which any timer or reminder would fall due. */
async function assertNothingIsLeft(app: OpenApp): Promise<void> {
  const { page, service } = app
  // Requests made so far belong to the time before. Those after this count must be none.
  const callsBefore = service.requests().length
  // 0.0022 degrees to the north of where the phone was, about 245 metres, so a watch on the
  // position that is still running would have something to report.
  await page.context().setGeolocation({ latitude: 55.758, longitude: 37.6173 })
  // Short spans come first and long ones after, so that a retry due in a minute is met as well as
  // a reminder due in days.
  for (const ms of [MINUTE_MS, 5 * MINUTE_MS, 14 * DAY_MS]) await letPass(app, ms)

  // The one entry that may stay is the cached user, and it has to be null.
  assert.deepEqual(await storedOn(page), ['cache: me = "null"'])
  assert.deepEqual(await page.evaluate('notified'), [])
  assert.deepEqual(service.requests().slice(callsBefore), [])
}

test('nothing of a busy user is left or running, and the next one sees nothing of them', async () => {
  const app = await openMashasPhone(`${pageOf('sad')}/live-map`)
  const { page, service, sockets } = app
  await sharePosition(app)
  await leaveUnsentMessage(app)
  await listenToNews(page)
  await openSettings(page)
  const stored = String(await storedOn(page))
  // Proof that the traces are there to begin with. Otherwise their absence later would say
  // nothing.
  for (const trace of ['token', UNSENT, POST, 'location_queue', 'location_state'])
    assert.ok(stored.includes(trace), trace)
  // every is true for an empty array, so without a socket the check for closed ones below would
  // pass by itself.
  assert.ok(sockets.length > 0)

  await signOut(page)
  // Lifts the refusals only after the sign-out: a point or message that was left behind could now
  // get through.
  service.calm()
  assert.equal(await nowPlaying(page), undefined)
  await until(() => sockets.every(socket => socket.isClosed()), 'the socket is closed')
  await assertNothingIsLeft(app)

  const callsBefore = service.requests().length
  await signIn(app, 'fedya@example.com')
  await openTab(page, 'Чаты')
  await openTab(page, 'Профиль')
  await see(page, 'Фёдор Шубин')
  await letPass(app, 5 * MINUTE_MS)

  const calls = service.requests().slice(callsBefore)
  // One pattern of all traces, used on the screen, on the storage and on the calls made since
  // Fedya began to sign in.
  const traces = new RegExp([UNSENT, POST, 'masha@', 'Анна Белова', '/location/'].join('|'))
  assert.doesNotMatch((await page.locator('#root').textContent())!, traces)
  assert.doesNotMatch(String(await storedOn(page)), traces)
  assert.doesNotMatch(JSON.stringify(calls), traces)
})

test('reminders leave with their user: one that has come, and one that is still to come', async () => {
  const app = await openMashasPhone('/profile')
  const { page } = app
  // Ends on the page where it began, so that it can be used twice in a row.
  const setReminder = async () => {
    await publishMeeting(page)
    await page.waitForURL('**/created/*')
    await page.goBack()
  }
  await setReminder()
  // The meeting starts within two days, so its reminder has come by now, and exactly one.
  await letPass(app, 2 * DAY_MS)
  assert.deepEqual(await page.evaluate('notified'), ['Встреча через час'])

  // The second reminder is still to come at the sign-out, while the first is already shown. Both
  // have to go: the shown one is closed, and the other must not fire in the days that pass below.
  await setReminder()
  await openSettings(page)
  await signOut(page)
  await assertNothingIsLeft(app)
})

test('answers that come after the sign-out bring nothing back', async () => {
  const app = await openMashasPhone('/profile')
  const { page } = app
  let letAnswersThrough = () => {}
  // The function given to a Promise runs at once, so letAnswersThrough is already the real one
  // when the routes are set up.
  const signedOut = new Promise<void>(resolve => (letAnswersThrough = resolve))
  // Holds the lists and not what lies below them: /activities and /activities?x match,
  // /activities/5/join does not. The answer is fetched at once, while Masha is still signed in,
  // and handed over only after she has left.
  await page.route(/\/(activities|threads)(\?|$)/, async route => {
    const response = await route.fetch()
    await signedOut
    await route.fulfill({ response })
  })
  for (const tab of ['Лента', 'Чаты']) await openTab(page, tab)
  await publishMeeting(page)
  await page.goBack()
  await openSettings(page)
  await signOut(page)

  letAnswersThrough()
  // Waits until the held answers have been handed to the page. Checking sooner could pass before
  // they had a chance to be stored.
  await page.unrouteAll({ behavior: 'wait' })
  await assertNothingIsLeft(app)
})
