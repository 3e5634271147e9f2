/*
 * Takes meetings through their day, from the confirmation on the eve to the check-in at the door,
 * the round, the look back and a kept promise. Times are counted from the start that the service
 * gives; `comeBackAt` brings a page to a given moment, while `letPass` and `fastForward` let time
 * run on an open one. Several tests cut off news from the service, so that what changes on the
 * page must come from its own sense of time. The last ones deal with the door when a code, an
 * answer or the camera fails.
 */
import assert from 'node:assert/strict'
import { describe, test } from 'node:test'
import type { Page } from 'playwright-core'

import { HOUR_MS, MINUTE_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { meetingId } from '@/service/activities/sample/meetings'

import { useBrowser } from './browser'
import { pageOf } from './support/addresses'
import { read } from './support/pastTheApp'
import { button, press, see, seeHeading } from './support/steps'
import { comeBackAt, letPass, withClock } from './support/time'

const openApp = useBrowser()

/**
 * One pattern for both `refuse` and `hold`, which have to meet the same request for their order to
 * work.
 */
const SCAN = 'POST /activities/*/checkins/scan'

test('a meeting from its eve to its trophy', async () => {
  const id = meetingId('kofe')
  const guest = await openApp({ path: `/activity/${id}`, as: 'dasha' })
  const { activity } = await read<{ activity: Activity }>(guest, `/activities/${id}`, 'dasha')
  const start = Date.parse(activity.startsAt)

  // The eve.
  await see(guest.page, /подтвердили 3$/)
  await press(guest.page, 'Приду')
  await see(guest.page, /^Вы подтвердили — вас ждут/)
  // Three had confirmed before; the guest's own answer makes it four.
  await see(guest.page, /подтвердили 4$/)

  // It has begun.
  await comeBackAt(guest, start + 5 * MINUTE_MS)
  await see(guest.page, 'пока никто не отметился')
  await press(guest.page, 'Я в пути')
  await see(guest.page, 'Написали')

  // At the door.
  const { token } = await read<{ token: string }>(guest, '/me/qr-token', 'dasha')
  // The code is read as Dasha and handed to the host's browser as what its camera sees, so the
  // scan goes the whole way without a real camera.
  const host = await openApp({ path: `/checkin/${id}`, as: 'masha', beside: guest, camera: token })
  const { page } = host
  await comeBackAt(host, start + 10 * MINUTE_MS)
  await see(page, 'На месте 1 из 6')
  // The code stays before the camera, and the answer to its second reading takes the place of the first.
  // An empty trouble lets the first reading through; the second waits.
  host.service.refuse(SCAN, { times: 1 })
  const release = host.service.hold(SCAN)
  await press(page, 'Сканировать QR')
  await see(page, 'Дарья на месте')
  release()
  await see(page, 'Приход уже отмечен')
  // One person was there before the scan and Dasha is the second; the repeated reading must not
  // make it three.
  await press(page, 'Готово — нас было 2')

  // The round.
  await see(page, 'Кто здесь · 2 человека')
  await press(page, 'Начать круг')
  await page.getByRole('timer').waitFor()
  await press(page, 'Дальше')
  await press(page, 'Закончить круг')
  await comeBackAt(host, start + 110 * MINUTE_MS)
  await see(page, 'Что каждый забирает с собой?')

  // Afterwards: who came, and a promise.
  await comeBackAt(host, start + 3 * HOUR_MS)
  await press(page, 'Кто был · 2 из 6')
  // The label carries the state, so this finds Oleg only while he is unmarked. Marking him raises
  // the count from 2 to 3.
  await page.getByRole('switch', { name: 'Олег: без отметки' }).click()
  await press(page, 'Готово — нас было 3')
  await see(page, /нас было 3$/)
  await press(page, 'Разобрать встречу')
  await press(page, 'Дальше')
  await press(page, /^Ещё/)
  await press(page, 'Далее: мысли')
  await press(page, 'Далее: обещания')
  await page.getByRole('textbox', { name: 'Обещание' }).fill('Пришлю кроссворд')
  await press(page, 'Записать обещание')
  await see(page, /^вы → Дарья/)
  await press(page, 'Готово')
  await see(page, 'Спасибо, разбор готов')

  // The guest's page is brought forward separately, after the host has finished. The 3 that it
  // then shows includes Oleg, who was marked afterwards.
  await comeBackAt(guest, start + 3 * HOUR_MS)
  await press(guest.page, 'Картинка для чата')
  await seeHeading(guest.page, 'Нас было 3')
  await guest.page.goto(`${guest.origin}/promises`)
  await see(guest.page, 'Пришлю кроссворд')
  // The promise was written by the host to Dasha, and here it is she who closes it from her own
  // list.
  await press(guest.page, 'Выполнено')
  await seeHeading(guest.page, 'Закрытые')
})

test('the chat and the map notice that a meeting begins', async () => {
  const id = meetingId('kofe')
  const chat = await openApp({ path: `/activity-chat/${id}`, as: 'masha', prepare: withClock })
  const { activity } = await read<{ activity: Activity }>(chat, `/activities/${id}`, 'masha')
  // `fastForward` takes a length of time, not a moment. With two hours left to the start it is 125
  // minutes; the five extra ones put the page well past the beginning.
  const untilItRuns = Date.parse(activity.startsAt) + 5 * MINUTE_MS - chat.service.now()
  await see(chat.page, 'Опоздаю на 5')
  // Only the browser's clock moves here. The page has to notice the beginning by its own timers,
  // without being opened anew.
  await chat.page.clock.fastForward(untilItRuns)
  await see(chat.page, 'Поделить счёт')

  const { page } = await openApp({ path: '/map', as: 'masha', prepare: withClock })
  await page.getByTestId('map-nearest').waitFor()
  // The filter is chosen before the meeting begins, so the title can turn up only once the map has
  // noticed the change.
  await page.getByTestId('map-seg-now').click()
  await page.clock.fastForward(untilItRuns)
  await see(page, activity.title)
})

test('while the service can’t be reached, the page of a meeting still knows how long it runs', async () => {
  const guest = await openApp({ path: pageOf('sad'), as: 'masha', prepare: withClock })
  // The file's clock has been running since its first test.
  await see(guest.page, /СЕЙЧАС · идёт 3\d мин/)
  guest.service.refuse('GET /activities/*', { status: 503 })
  // Refusing requests leaves open sockets alone, so both ways to the service are shut before the
  // hour passes.
  guest.service.closeSockets()
  await letPass(guest, HOUR_MS)
  // An hour on top of, say, 34 minutes gives 1 h 34. The last digit is left open because the tests
  // before this one take time too.
  await see(guest.page, /СЕЙЧАС · идёт 1 ч 3\d мин/)
})

describe('a page that stays open, though nobody tells it of anything', () => {
  const prepare = async (page: Page) => {
    await withClock(page)
    // A socket that comes back would have the page loaded again.
    await page.addInitScript(() => {
      // This socket never opens, speaks or reports a loss, so the page gets no news and no reason
      // to connect again. The script is added before the page's own code runs, which would
      // otherwise take the real class.
      window.WebSocket = class extends EventTarget {
        close() {}
      } as never
    })
  }

  test('tells how long the meeting runs, and that it is over', async () => {
    const guest = await openApp({ path: pageOf('sad'), as: 'masha', prepare })
    await see(guest.page, /СЕЙЧАС · идёт 3\d мин/)
    await see(guest.page, 'на месте 4')
    await letPass(guest, 20 * MINUTE_MS)
    // Twenty minutes on top of 30 to 39 give 50 to 59, so the pattern holds for each start that
    // the first one lets through.
    await see(guest.page, /СЕЙЧАС · идёт 5\d мин/)
    await letPass(guest, 3 * HOUR_MS)
    await see(guest.page, /^ПРОШЛА · сегодня/)
  })

  test('leaves the host the topic that they are typing', async () => {
    const host = await openApp({ path: pageOf('sad'), as: 'anya', prepare })
    await press(host.page, 'Закрыть')
    await press(host.page, '+ Тема')
    const topic = host.page.getByRole('textbox', { name: 'Тема' })
    await topic.fill('Утки')
    await letPass(host, 3 * HOUR_MS)
    // A key press after the three hours shows that the field is still there and takes input, not
    // just that its text was kept.
    await topic.press('End')
    assert.equal(await topic.inputValue(), 'Утки')
    // While the field has the focus, the change is put off. Leaving it lets the page catch up, and
    // the next minute shows the meeting as over.
    await topic.blur()
    await letPass(host, MINUTE_MS)
    await see(host.page, /^ПРОШЛА · сегодня/)
  })
})

test('a foreign code is named as such', async () => {
  const { page } = await openApp({ path: `/checkin/${meetingId('sad')}`, as: 'anya', camera: 'https://example.com' })
  await press(page, 'Сканировать QR')
  await see(page, /^Код неверный или истёк/)
})

test('the door learns of its meeting, though the first try has failed', async () => {
  const id = meetingId('sad')
  const host = await openApp({ path: `/checkin/${id}`, as: 'anya', prepare: withClock })
  await see(host.page, 'На месте 5 из 6')
  // Only the meeting itself is refused. The count of 4, one short of the 5 seen before, shows that
  // the failed try is on the page.
  host.service.refuse(`GET /activities/${id}`, { status: 503 })
  await host.page.reload()
  await see(host.page, 'На месте 4 из 6')
  // The service has to recover before time passes, or the next try would be refused as well. The 5
  // must then come without a reload.
  host.service.calm()
  await letPass(host, 10_000)
  await see(host.page, 'На месте 5 из 6')
})

test('the browser’s Back leads from the door to the meeting', async () => {
  const path = pageOf('sad')
  const { page, origin } = await openApp({ path, as: 'anya' })
  await press(page, 'Закрыть')
  await press(page, 'Скан QR')
  await see(page, /^На месте/)
  // The step back is started but not awaited, because the address is what tells that it has
  // happened. `catch` keeps a wait of its own that fails from ending the test, and the last line
  // sees that it is over before the page closes.
  const back = page.goBack().catch(() => {})
  await page.waitForURL(origin + path)
  // The address can change before the page does, so the button must also be there and uncovered.
  await button(page, 'Скан QR').click({ trial: true })
  await back
})

test('without the camera the host marks faces, and comes back to the meeting', async () => {
  const path = pageOf('sad')
  // No camera is given to this browser, which is what brings up the request for access further
  // down.
  const { page } = await openApp({ path, as: 'anya' })
  await press(page, 'Закрыть')
  await press(page, 'Скан QR')
  await press(page, 'Сканировать QR')
  await see(page, 'Нужен доступ к камере для QR')
  await press(page, 'Разрешить')
  await see(page, /^Разрешения сайта меняет браузер/)
  await press(page, 'Отмечать по лицам')
  await page.getByRole('switch', { name: 'Константин: без отметки' }).click()
  await press(page, 'Готово — нас было 6')
  // The button belongs to the meeting's page. Waiting for it keeps the address from being read
  // while the door is still open.
  await page.getByRole('button', { name: 'Скан QR' }).waitFor()
  assert.equal(new URL(page.url()).pathname, path)
})
