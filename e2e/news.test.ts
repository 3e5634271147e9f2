/*
 * Plays news posts aloud in a browser and follows the sound through the mini player, the playlist,
 * a second device and a sign-out. Tests start from openNews, which opens the app and goes to the
 * news tab, and mostly begin playing through play, which returns once the post can be paused. The
 * screen is checked against nowPlaying, which tells the title from the device's side. Waits for
 * answers and new pages are set up before the press that causes them.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import { useBrowser, WIDE } from './browser'
import { nowPlaying } from './support/device'
import { openSettings, signOut } from './support/session'
import { button, openTab, press, see, seeHeading, textIn } from './support/steps'

const openApp = useBrowser()

const VINYL = 'Винил снова обогнал компакт-диски'
const PARTNERS = 'Как кофейня нашла партнёров среди соседей'
const QUESTIONS = 'Пять вопросов вместо «чем занимаетесь?»'
const RATES = 'Аренда малых помещений: цифры квартала'

const miniPlayer = (page: Page) => page.getByTestId('news-mini-player')
const playlist = (page: Page) => page.getByRole('dialog', { name: /^Плейлист/ })

/**
 * The given opening is spread last, so it can replace the person and the path as well as add to
 * them. The whole app is returned, because a second device is opened beside it.
 */
async function openNews(opening?: Parameters<typeof openApp>[0]) {
  const app = await openApp({ as: 'masha', path: '/feed', ...opening })
  await openTab(app.page, 'Новости')
  return app
}

/**
 * Waiting for the pause button of the same title means that a caller goes on only once this post
 * is the one playing. The label differs for a post that has failed before.
 */
async function play(page: Page, title: string, label = 'Прослушать'): Promise<void> {
  await press(page, `${label}: ${title}`)
  await button(page, `Пауза: ${title}`).waitFor()
}

test('a post plays, the playlist is reordered, and after a seek to the end the next post begins', async () => {
  const { page } = await openNews()
  await play(page, VINYL)
  // 0:00 does not match, so the position must have moved: the sound runs and is not merely
  // announced.
  await textIn(miniPlayer(page), /^0:0[1-9] из 1:40/).waitFor()
  // The second half of a double tap would play them at once.
  for (const title of [QUESTIONS, PARTNERS]) await button(page, `Прослушать: ${title}`).dblclick()

  // One post that plays and two that were queued make three. A second tap that counted as a tap of
  // its own would have broken this number or the order.
  await press(page, 'Плейлист, материалов: 3')
  await press(page, 'Выше')
  // The queue was VINYL, QUESTIONS, PARTNERS. After the move PARTNERS has to stand at index 1,
  // right behind the post that plays.
  await playlist(page)
    .getByRole('listitem')
    .nth(1)
    .getByRole('button', { name: `Воспроизвести: ${PARTNERS}` })
    .waitFor()

  const bar = playlist(page).getByRole('slider')
  await bar.hover()
  const { x, y, width } = (await bar.boundingBox())!
  await page.mouse.down()
  // The post lasts 1:40, which is 100 seconds, so 0.995 of the bar is 99.5 and shows as 1:39. Just
  // short of the end, the post still finishes by itself after the release.
  await page.mouse.move(x + width * 0.995, y)
  await playlist(page).getByText('1:39').waitFor()
  await page.mouse.up()
  // PARTNERS plays next and not QUESTIONS, so the new order counts for the playing too and not
  // just for the list.
  for (const description of ['Hi-Fi · Прослушано', 'Business Development · Звучит']) {
    await playlist(page).getByRole('button', { description }).waitFor()
  }
  assert.equal(await nowPlaying(page), PARTNERS)

  await press(page, 'Остановить и очистить плейлист')
  await miniPlayer(page).waitFor({ state: 'detached' })
})

test('another device goes on where the first has stopped, and a sign-out silences it', async () => {
  const first = await openNews({ viewport: WIDE })
  await play(first.page, VINYL)
  // Four steps have to carry the position to 60 seconds or beyond, as the wait below accepts no
  // less.
  for (let skips = 0; skips < 4; skips += 1) await miniPlayer(first.page).getByRole('slider').press('ArrowRight')
  // Listening starts before the pause, or a quick answer would be missed. Reports with an earlier
  // position are passed over, and a request without a body gives null, hence the question mark.
  const pushed = first.page.waitForResponse(
    answer => answer.url().endsWith('/listen') && answer.request().postDataJSON()?.position >= 60,
  )
  await press(first.page, 'Пауза')
  await pushed

  // Opened only after the position has been answered for, so that the second device can read it.
  // With 60 of 100 seconds gone, at most 40 are left, which the text 0: agrees with.
  const { page } = await openNews({ beside: first })
  await see(page, /^Осталось 0:/)
  await press(page, 'Продолжить')
  await button(page, 'Пауза').waitFor()
  // A post begun anew would show 0: here, so the minute proves that it goes on from the stored
  // place.
  await textIn(miniPlayer(page), /^1:\d\d из 1:40/).waitFor()

  await openSettings(page)
  // Without this, the undefined after the sign-out could just mean that nothing had been playing.
  assert.equal(await nowPlaying(page), VINYL)
  await signOut(page)
  assert.equal(await nowPlaying(page), undefined)
})

test('a failed job and a broken file each say what is wrong, and the file can be tried again', async () => {
  const { page } = await openNews()
  await press(page, `Прослушать: ${RATES}`)
  await see(page, /озвучить нечего/)

  // The answer succeeds and calls itself audio, but its body cannot be decoded, so the failure
  // comes from the player and not from the network.
  await page.route('**/sound.wav', route => route.fulfill({ contentType: 'audio/wav', body: 'no sound' }))
  await press(page, `Прослушать: ${VINYL}`)
  await see(page, /Запись не загрузилась/)
  await page.unrouteAll()
  await play(page, VINYL, 'Повторить')
})

test('a post opens to be read, and a report leads to the chat with the editors', async () => {
  const { page } = await openNews()
  // The wait for the new page stands first in the list and so is already listening when the press
  // opens it.
  const [material] = await Promise.all([page.context().waitForEvent('page'), press(page, `Прочитать: ${VINYL}`)])
  await seeHeading(material, VINYL)
  await material.close()

  await press(page, `Сообщить о неточности: ${VINYL}`)
  await page.getByRole('textbox', { name: 'Текст замечания' }).fill('Это было в прошлом году')
  await press(page, 'Отправить')
  await see(page, 'Спасибо! Проверим и напишем сюда.')
  await see(page, 'Редактор новостей')
})
