/*
 * Drives the meeting screens in a browser, from search and joining to cancelling, and the feed
 * with and without its service. Each test opens the app for itself through openApp, as a named
 * sample person. Steps go by visible texts and roles, and for the cancelling the requests that the
 * service has received are looked at too. The three joining cases are rows of one table, run by
 * one loop.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { type MeetingKey, meetingId } from '@/service/activities/sample/meetings'

import { useBrowser, WIDE } from './browser'
import { pageOf } from './support/addresses'
import { untilStored } from './support/device'
import { button, press, see, seeHeading, textIn } from './support/steps'
import { until } from './support/time'

const openApp = useBrowser()

test('a meeting is found, joined, seen in the week and left', async () => {
  const { page, origin } = await openApp({ path: '/feed', as: 'masha' })
  await page.getByRole('button', { name: 'Поиск' }).click()
  await page.getByRole('textbox').fill('скетч')
  await page.getByRole('button', { name: /^Кофе и скетчбуки/ }).click()
  await press(page, 'Пойду')
  await seeHeading(page, /^Вы идёте/)
  await page.getByRole('button', { name: 'Готово' }).click()
  await page.getByRole('button', { name: 'Выйти из встречи' }).waitFor()

  // Going by address loads the app anew, so the joined meeting has to come from storage or the
  // service, not from the memory of the page.
  await page.goto(`${origin}/feed`)
  // The stored week comes first: there the meeting still stands among those of others.
  await page.getByTestId(`week-mine-${meetingId('sketch')}`).click()
  // That the meeting was left shows by the join button coming back in place of this one.
  await page.getByRole('button', { name: 'Выйти из встречи' }).click()
  await button(page, 'Пойду').waitFor()
})

test('beside the list, the page follows what the card does', async () => {
  const { page } = await openApp({ path: '/feed', as: 'masha', viewport: WIDE })
  await page.getByRole('button', { name: 'Поиск' }).click()
  await page.getByRole('textbox').first().fill('скетч')
  await page.getByRole('button', { name: /^Кофе и скетчбуки/ }).click()
  const join = button(page, 'Пойду')
  // In the wide layout the button stands both on the card and on the page beside it. nth counts
  // from zero, so this waits until the second is there too, before the first is pressed.
  await join.nth(1).waitFor()
  await join.first().click()
  await page.getByRole('button', { name: 'Выйти из встречи' }).waitFor()
})

/**
 * The outcomes are anchored at the start alone, so the text on the screen may go on after the
 * words given here.
 */
const JOINING: [what: string, who: string, meeting: MeetingKey, button: string, outcome: RegExp][] = [
  ['a full meeting leads into the queue', 'vadim', 'ispanski', 'Пойду, если освободится место', /^В очереди/],
  ['a meeting with approval takes a request', 'vadim', 'zavtrak', 'Подать заявку', /^Заявка отправлена/],
  ['a past meeting wants to be looked back on first', 'lev', 'sketch', 'Пойду', /^Сначала разбор/],
]

for (const [what, who, meeting, button, outcome] of JOINING) {
  test(what, async () => {
    const { page } = await openApp({ path: pageOf(meeting), as: who })
    // Without exact, a name matches as a part of the text: 'Пойду' would also be satisfied by
    // 'Пойду, если освободится место', and the row of the past meeting could press the button of a
    // full one.
    await page.getByRole('button', { name: button, exact: true }).click()
    await see(page, outcome)
  })
}

test('a meeting for invited people stays closed to others', async () => {
  const { page } = await openApp({ path: pageOf('imeniny'), as: 'vadim' })
  await see(page, 'Встреча закрыта или её больше нет')
})

test('the host cancels with a reason', async () => {
  // As much as the keyboard leaves of a small phone.
  const viewport = { width: 360, height: 230 }
  const { page, service } = await openApp({ path: pageOf('kofe'), as: 'masha', viewport })
  await page.getByRole('button', { name: 'Управление встречей' }).click()
  await page.getByText('Отменить встречу').click()
  await page.getByPlaceholder('Например: болею').fill('Закрыли кофейню')
  const cancel = button(page, 'Отменить и сообщить гостям')
  // A click scrolls to its target by itself and would hide a button that is out of reach, so the
  // place is measured first. y counts from the top of the viewport: a button 48 high passes at y
  // 182, as 230 is still inside, and fails at 183.
  await until(async () => {
    const { y, height } = (await cancel.boundingBox())!
    return y + height <= viewport.height
  }, 'the button is in reach')
  await cancel.click()
  await see(page, 'Мария: Закрыли кофейню')
  assert.ok(service.requests().some(({ path }) => path.endsWith('/cancel')))
})

test('the week is there without a service, and comes back with it', async () => {
  const { page, service } = await openApp({ path: '/feed', as: 'masha' })
  await see(page, 'Кофе и кроссворды')
  // The week must be on the device before the connection is cut, or the reload would have nothing
  // to show.
  await untilStored(page, 'Кофе и кроссворды')
  service.refuse('GET /activities', { cut: 'connection' })
  await page.reload()
  await see(page, 'Кофе и кроссворды')
  await see(page, /^Не удалось обновить/)
  service.calm()
  await page.getByRole('button', { name: 'Обновить' }).click()
  // The meeting was on the screen all along, from storage, so only the notice going away tells
  // that the service has answered again.
  await textIn(page, /^Не удалось обновить/).waitFor({ state: 'hidden' })
})
