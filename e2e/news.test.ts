import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import { useBrowser, WIDE } from './browser'

const openApp = useBrowser()

const VINYL = 'Винил снова обогнал компакт-диски'
const PARTNERS = 'Как кофейня нашла партнёров среди соседей'
const QUESTIONS = 'Пять вопросов вместо «чем занимаетесь?»'
const RATES = 'Аренда малых помещений: цифры квартала'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
const miniPlayer = (page: Page) => page.getByTestId('news-mini-player')
const playlist = (page: Page) => page.getByRole('dialog', { name: /^Плейлист/ })

async function openNews(opening?: Parameters<typeof openApp>[0]) {
  const app = await openApp({ as: 'masha', path: '/feed', ...opening })
  await app.page.getByRole('tab', { name: 'Новости' }).click()
  return app
}

async function play(page: Page, title: string, label = 'Прослушать'): Promise<void> {
  await button(page, `${label}: ${title}`).click()
  await button(page, `Пауза: ${title}`).waitFor()
}

/** The page's sound as its system controls show it. */
const nowPlaying = (page: Page) => page.evaluate(() => navigator.mediaSession.metadata?.title)

test('a post plays, the playlist is reordered, and after a seek to the end the next post begins', async () => {
  const { page } = await openNews()
  await play(page, VINYL)
  await miniPlayer(page)
    .getByText(/^0:0[1-9] из 1:40/)
    .waitFor()
  for (const title of [QUESTIONS, PARTNERS]) await button(page, `Прослушать: ${title}`).click()

  await button(page, 'Плейлист, материалов: 3').click()
  await button(page, 'Выше').last().click()
  await playlist(page).getByRole('listitem').nth(1).getByText(PARTNERS).waitFor()

  const bar = playlist(page).getByRole('slider')
  await bar.hover()
  const { x, y, width } = (await bar.boundingBox())!
  await page.mouse.down()
  await page.mouse.move(x + width * 0.995, y)
  await playlist(page).getByText('1:39').waitFor()
  await page.mouse.up()
  await playlist(page).getByText('Hi-Fi · Прослушано').waitFor()
  await playlist(page).getByText('Business Development · Звучит').waitFor()
  assert.equal(await nowPlaying(page), PARTNERS)

  await button(page, 'Остановить и очистить плейлист').click()
  await miniPlayer(page).waitFor({ state: 'detached' })
})

test('another device goes on where the first has stopped, and a sign-out silences it', async () => {
  const first = await openNews({ viewport: WIDE })
  await play(first.page, VINYL)
  for (let skips = 0; skips < 4; skips += 1) await miniPlayer(first.page).getByRole('slider').press('ArrowRight')
  const pushed = first.page.waitForResponse(
    answer => answer.url().endsWith('/listen') && answer.request().postDataJSON()?.position >= 60,
  )
  await button(first.page, 'Пауза').click()
  await pushed

  const { page } = await openNews({ beside: first })
  await page.getByText(/^Осталось 0:/).waitFor()
  await button(page, 'Продолжить').click()
  await button(page, 'Пауза').waitFor()
  await miniPlayer(page)
    .getByText(/^1:\d\d из 1:40/)
    .waitFor()

  await page.getByRole('tab', { name: 'Профиль' }).click()
  await button(page, 'Настройки').click()
  assert.equal(await nowPlaying(page), VINYL)
  await page.getByText('Выйти из аккаунта').click()
  await page.getByRole('button', { name: 'Выйти' }).last().click()
  await page.waitForURL('**/onboarding')
  assert.equal(await nowPlaying(page), undefined)
})

test('a failed job and a broken file each say what is wrong, and the file can be tried again', async () => {
  const { page } = await openNews()
  await button(page, `Прослушать: ${RATES}`).click()
  await page.getByText(/озвучить нечего/).waitFor()

  await page.route('**/sound.wav', route => route.fulfill({ contentType: 'audio/wav', body: 'no sound' }))
  await button(page, `Прослушать: ${VINYL}`).click()
  await page.getByText(/Запись не воспроизводится/).waitFor()
  await page.unrouteAll()
  await play(page, VINYL, 'Повторить')
})

test('a post opens to be read, and a report leads to the chat with the editors', async () => {
  const { page } = await openNews()
  const [material] = await Promise.all([
    page.context().waitForEvent('page'),
    button(page, `Прочитать: ${VINYL}`).click(),
  ])
  await material.getByRole('heading', { name: VINYL }).waitFor()
  await material.close()

  await button(page, `Сообщить о неточности: ${VINYL}`).click()
  await page.getByRole('textbox', { name: 'Текст замечания' }).fill('Это было в прошлом году')
  await button(page, 'Отправить').click()
  await page.getByText('Спасибо! Проверим и напишем сюда.').waitFor()
  await page.getByText('Редактор новостей').first().waitFor()
})
