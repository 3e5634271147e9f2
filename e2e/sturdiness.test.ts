/** What every screen relies on: odd answers, double taps and the browser's history do no harm. */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { DAY_MS } from '@/lib/durations'
import { meetingId } from '@/service/activities/sample/meetings'
import { threadId } from '@/service/chats/sample/chats'
import { personId } from '@/service/people/sample'

import { useBrowser, WIDE } from './browser'
import { pageOf } from './support/addresses'
import { untilStored } from './support/device'
import { askForCode, codeFor, typeCode } from './support/session'
import { bubble, button, fill, openTab, press, see, seeHeading } from './support/steps'
import { doubleTap, inNoTime, until, withClock } from './support/time'

const openApp = useBrowser()

const SKETCH = pageOf('sketch')
const FEED_CALL = /\/activities\?/
const IN_THE_WEEK = 'Кофе и кроссворды'

test('a page of HTML in place of the week and of the user overwrites neither', async () => {
  const { page } = await openApp({ path: '/feed', as: 'masha' })
  await see(page, IN_THE_WEEK)
  await untilStored(page, IN_THE_WEEK)
  await page.route(FEED_CALL, route => route.fulfill({ contentType: 'text/html', body: '<h1>Wi-Fi</h1>' }))
  await page.route('**/auth/me', route => route.fulfill({ json: {} }))
  for (let start = 0; start < 2; start += 1) {
    await page.reload()
    await see(page, /^Не удалось обновить/)
    await see(page, IN_THE_WEEK)
  }
})

test('a stored week that cannot be drawn is forgotten by the retry', async () => {
  const { page, faults } = await openApp({
    path: '/feed',
    as: 'masha',
    prepare: async page => {
      await page.route(FEED_CALL, async route => {
        const { items } = await (await route.fetch()).json()
        await route.fulfill({ json: { items: items.map((item: object) => ({ ...item, title: { odd: true } })) } })
      })
    },
  })
  await see(page, 'Не удалось показать экран')
  await untilStored(page, 'odd')
  await page.unrouteAll({ behavior: 'wait' })
  await page.reload()
  await see(page, 'Не удалось показать экран')
  await page.getByRole('tab', { name: 'Профиль' }).waitFor()
  await press(page, 'Повторить')
  await see(page, IN_THE_WEEK)
  // React tells of a drawing that failed here and worked at its second try.
  assert.deepEqual(
    faults.splice(0).filter(fault => !fault.includes('React error #520')),
    [],
  )
})

test('"Вы идёте" holds the focus, and a double tap on "Готово" keeps the seat', async () => {
  const { page, service } = await openApp({ path: SKETCH, as: 'masha', prepare: withClock })
  await press(page, 'Пойду')
  await page.locator('[role=dialog]:focus').waitFor()
  await page.locator('[inert] [aria-label="Выйти из встречи"]').waitFor({ state: 'attached' })

  await doubleTap(button(page, 'Готово'))
  await button(page, 'Выйти из встречи').click({ trial: true })
  assert.ok(!service.requests().some(({ path }) => path.endsWith('/leave')))
})

test('a double tap on "Пойду" in the week joins one meeting', async () => {
  const { page, service } = await openApp({ path: '/feed', as: 'masha', prepare: withClock })
  const testId = (await page
    .getByTestId(/^week-join-/)
    .first()
    .getAttribute('data-testid'))!
  await doubleTap(page.getByTestId(testId))
  await page.getByTestId(testId.replace('join', 'mine')).click({ trial: true })
  assert.equal(service.requests().filter(({ path }) => path.endsWith('/join')).length, 1)
  assert.match(page.url(), /\/feed$/)
})

test('no press on "Пойду" in the week joins a meeting that has just come there', async () => {
  const { page, service } = await openApp({ path: '/feed', as: 'masha', prepare: withClock })
  const join = page.getByTestId(/^week-join-/).first()
  await join.click({ trial: true })
  const { x, y } = (await join.boundingBox())!
  const testId = (await join.getAttribute('data-testid'))!
  await page.route(FEED_CALL, async route => {
    const week = await (await route.fetch()).text()
    const another = week.replaceAll(testId.replace('week-join-', ''), 'another')
    await route.fulfill({ contentType: 'application/json', body: another })
  })
  await inNoTime(page, async () => {
    for (const isOffline of [true, false]) await page.context().setOffline(isOffline)
    await page.getByTestId(testId).waitFor({ state: 'detached' })
    await page.mouse.click(x + 9, y + 9)
  })
  await press(page, /^Все встречи рядом/)
  assert.ok(!service.requests().some(({ path }) => path.endsWith('/join')))
})

test('a double tap neither answers the question that it raises nor falls through it, and Back drops it', async () => {
  const viewport = { width: 320, height: 640 }
  const { page, service } = await openApp({ path: '/lists', as: 'masha', viewport, prepare: withClock })
  const question = page.getByRole('dialog', { name: 'Убрать место?' })
  const cross = button(page, 'Убрать место').first()
  await press(page, /^Кофе в центре/)
  await cross.click({ trial: true })

  // At this size «Убрать» comes up over the left edge of the cross.
  await inNoTime(page, () => cross.dblclick({ position: { x: 1, y: 9 } }))
  await doubleTap(button(page, 'Отмена'))

  await cross.click()
  await question.waitFor()
  void page.goBack().catch(() => {})
  await question.waitFor({ state: 'detached' })
  await cross.click({ trial: true })
  assert.ok(!service.requests().some(({ method }) => method === 'DELETE'))
})

test('a double tap on the day leaves the time to be picked', async () => {
  const { page } = await openApp({ path: `${pageOf('kazan')}/leg`, as: 'aigul', prepare: withClock })
  await press(page, /^Когда отправление/)
  await doubleTap(page.getByRole('dialog', { name: 'Выберите дату' }).getByRole('button', { name: 'Готово' }))
  await page.getByRole('dialog', { name: 'Выберите время' }).getByRole('button', { name: 'Готово' }).click()
  await see(page, /^\d+ июня в \d\d:\d\d$/)
})

test('a menu that a held finger has opened stays once it is lifted', async () => {
  const { page } = await openApp({ path: `/thread/${threadId('masha', 'katya')}`, as: 'masha', hasTouch: true })
  // It comes last, and moves the messages.
  await see(page, /^вместе на/)
  const message = bubble(page, 'Вот за это')
  await message.click({ trial: true })
  const { x, y } = (await message.boundingBox())!
  const finger = await page.context().newCDPSession(page)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 20, y: y + 20 }] })
  await button(page, 'Ответить').waitFor()
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await press(page, 'Ответить')
  await button(page, 'Отменить ответ').waitFor()
})

test('no screen that stands open overnight still speaks of today', async () => {
  const screens = [
    ['/notifications', 'Сегодня'],
    [`/activity-chat/${meetingId('kofe')}`, 'Сегодня'],
    ['/profile', 'Прошла сегодня'],
    [`/user/${personId('anya')}`, 'Сегодня 12:30 · Нескучный сад'],
  ] as const
  for (const [path, text] of screens) {
    const { page } = await openApp({ path, as: 'masha', prepare: withClock })
    const label = page.getByText(text, { exact: true })
    await label.waitFor()
    await page.clock.fastForward(DAY_MS)
    await label.waitFor({ state: 'detached' })
  }
})

test('Back, Forward and a reload keep the screen and its query, and the app does not start anew', async () => {
  const { page, service, origin } = await openApp({ path: `${SKETCH}?guestRef=anya`, as: 'masha' })
  const atMeeting = async () => {
    await seeHeading(page, 'Кофе и скетчбуки')
    assert.equal(page.url(), `${origin}${SKETCH}?guestRef=anya`)
  }
  const atSettings = () => see(page, 'Выйти из аккаунта')
  const starts = () => service.requests().filter(({ path }) => path.endsWith('/auth/me')).length
  await atMeeting()
  await page.reload()
  await atMeeting()

  await page.goto(`${origin}/settings`)
  await page.getByText('Удалить аккаунт').click()
  const atDeletion = () => see(page, 'Что произойдёт')
  await atDeletion()
  const startsBefore = starts()
  await page.goBack()
  await atSettings()
  await page.goForward()
  await atDeletion()
  assert.equal(starts(), startsBefore)

  await page.reload()
  await atDeletion()
  await page.goBack()
  await atSettings()
  await page.goForward()
  await atDeletion()

  // Back while the app is still starting.
  await page.route('**/*.ttf', () => {})
  await page.reload({ waitUntil: 'domcontentloaded' })
  await page.waitForFunction(() => document.querySelector('#expo-generated-fonts'))
  await page.goBack({ waitUntil: 'commit' })
  await page.unrouteAll()
  await atSettings()
})

test('after the browser’s Back and Forward, the app’s own «Назад» leads to the screen beneath', async () => {
  const { page } = await openApp({ path: '/feed', as: 'masha' })
  await page.getByText(IN_THE_WEEK).click()
  await press(page, /^Организатор /)
  const atProfile = () => see(page, 'Редактировать профиль')
  await atProfile()
  await page.goBack()
  await seeHeading(page, IN_THE_WEEK)
  await page.goForward()
  await atProfile()
  await press(page, 'Назад')
  await seeHeading(page, IN_THE_WEEK)
  await press(page, 'Назад')
  await seeHeading(page, 'Ваша неделя')
})

test('after a reload «Назад» still leads to the page before', async () => {
  const { page } = await openApp({ path: '/settings', as: 'masha' })
  await page.getByText('Удалить аккаунт').click()
  await see(page, 'Что произойдёт')
  await page.reload()
  await see(page, 'Что произойдёт')
  await press(page, 'Назад')
  await see(page, 'Выйти из аккаунта')
})

test('the browser’s Back closes an open sheet before it leaves the page', async () => {
  const { page } = await openApp({ path: '/feed', as: 'masha' })
  await openTab(page, 'Профиль')
  await press(page, 'Ещё')
  await page.getByRole('dialog').waitFor()
  // It waits for a page that does not come.
  const back = page.goBack().catch(() => {})
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await button(page, 'Ещё').waitFor()
  await page.goBack()
  await seeHeading(page, 'Ваша неделя')
  await back
})

test('the browser’s Back in a form leads to its former step, with what was typed, and asks before it leaves', async () => {
  const { page } = await openApp({ path: '/communities', as: 'masha' })
  await press(page, 'Завести сообщество')
  await page.getByPlaceholder('Например, «Бег в Сокольниках»').fill('Моржи')
  await press(page, 'Далее: интересы')
  await see(page, /Интересы$/)
  const back = page.goBack().catch(() => {})
  await see(page, /О сообществе$/)
  assert.equal(await page.getByPlaceholder('Например, «Бег в Сокольниках»').inputValue(), 'Моржи')
  const out = page.goBack().catch(() => {})
  await press(page, 'Закрыть')
  await see(page, 'Ваши сообщества')
  await Promise.all([back, out])
})

test('the browser’s Back in a filled form closes what lies over it first, also without a touch between', async () => {
  const { page } = await openApp({ path: '/profile', as: 'masha', viewport: WIDE })
  await press(page, 'Создать встречу')
  await page.getByTestId('phrase-title').click()
  await fill(page, 'Название', 'Чай на крыше')

  // The page's own look-ups count as touches, after which it can stop Back once more.
  const onlooker = await page.context().newCDPSession(page)
  const countDialogs = async () => {
    const expression = 'document.querySelectorAll("dialog, [aria-modal]").length'
    return (await onlooker.send('Runtime.evaluate', { expression })).result.value
  }
  for (const open of [0, 1, 0]) {
    void page.goBack().catch(() => {})
    await until(async () => (await countDialogs()) === open, `${open} dialogs are open`)
  }
  await see(page, 'Чай на крыше')
})

test('the navigation beside a form takes nobody out of it who has typed something', async () => {
  const { page } = await openApp({ path: '/profile', as: 'masha', viewport: WIDE })
  await press(page, 'Создать встречу')
  await page.getByTestId('phrase-title').click()
  await fill(page, 'Название', 'Чай на крыше')
  await press(page, 'Готово')
  await press(page, /^Чаты/)
  await press(page, 'Остаться')
  await see(page, 'Чай на крыше')
  await press(page, 'Мой профиль')
  await press(page, 'Закрыть')
  await page.waitForURL('**/profile')
})

test('the browser asks before it drops what was typed or is being saved, but not after a sign-out elsewhere', async () => {
  const { page, origin, service } = await openApp({ path: '/create', as: 'masha' })
  await page.getByTestId('phrase-title').click()
  await fill(page, 'Название', 'Чай на крыше')
  let questions = 0
  page.on('dialog', question => {
    questions += 1
    void question.dismiss()
  })
  void page.reload().catch(() => {})
  await until(() => questions > 0, 'the browser asks')

  await press(page, 'Готово')
  service.hold('POST /activities')
  const sent = page.waitForRequest(request => request.method() === 'POST' && request.url().endsWith('/activities'))
  await press(page, 'Создать и скопировать ссылку')
  await sent
  void page.reload().catch(() => {})
  await until(() => questions > 1, 'the browser asks again')

  const other = await page.context().newPage()
  await other.goto(origin)
  await other.evaluate('localStorage.clear()')
  await page.getByTestId('phrase-title').waitFor({ state: 'detached' })
  assert.equal(questions, 2)
})

test('Back leads from a tab that was opened over another screen to the tab before', async () => {
  const { page } = await openApp({ path: '/feed', as: 'masha', viewport: WIDE })
  await press(page, 'Сообщества')
  await see(page, 'Ваши сообщества')
  await press(page, /^Чаты/)
  await page.waitForURL('**/chat')
  await page.goBack()
  await seeHeading(page, 'Ваша неделя')
})

test('a list keeps its place while another screen covers it', async () => {
  const { page } = await openApp({ path: '/feed', as: 'masha' })
  await page.getByTestId('feed-all-nearby').click()
  const list = page.getByRole('main').locator('div:has([style*="reading-order"])')
  const place = () => list.evaluateAll(views => Math.max(...views.map(view => view.scrollTop)))
  await page.locator('[style*="reading-order"]').first().waitFor()
  await list.evaluateAll(views => views.forEach(view => (view.scrollTop = 1200)))
  assert.equal(await place(), 1200)

  await page.getByRole('button', { name: /Уведомления/ }).click()
  await seeHeading(page, 'Уведомления')
  await see(page, 'Как всё прошло?')
  await page.goBack()
  await seeHeading(page, 'Ваша неделя')
  assert.equal(await place(), 1200)
})

test('after a sign-in, history works as after any start', async () => {
  const { page, service } = await openApp({ path: '/login' })
  await askForCode(page, 'masha@example.com')
  await typeCode(page, codeFor(service, 'masha@example.com'))
  await page.getByText(IN_THE_WEEK).click()
  const atMeeting = () => seeHeading(page, IN_THE_WEEK)
  await atMeeting()
  await page.goBack()
  await see(page, 'Ваша неделя')
  await page.goForward()
  await atMeeting()
})
