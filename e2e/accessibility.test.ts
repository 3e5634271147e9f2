/** The main screens as axe sees them, and what it can't see: where the keyboard's focus goes. */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type Axe from 'axe-core'
import type { Page } from 'playwright-core'

import { meetingId } from '@/service/activities/sample/meetings'
import { threadId } from '@/service/chats/sample/chats'
import { communityId } from '@/service/communities/sample'
import { postId } from '@/service/communities/samplePosts'
import { personId } from '@/service/people/sample'
import { placeId } from '@/service/places/sample/places'

import { PHONE, useBrowser, WIDE } from './browser'
import { pageOf } from './support/addresses'
import { button, fill, goToSteps, hasFocus, see, tabTo } from './support/steps'

/**
 * A global of the page, not a value in Node: the import above brings in the type alone, and
 * `withAxe` puts the script into the page. Code outside `page.evaluate` that used it would throw a
 * ReferenceError.
 */
declare const axe: typeof Axe

const openApp = useBrowser()

const CHAT = `/thread/${threadId('masha', 'katya')}`

/** Each with a text that comes only when it has loaded. */
const SCREENS = [
  ['/feed', 'Кофе и кроссворды'],
  [pageOf('nastolki'), 'Поздний чай'],
  ['/create', 'Создать и скопировать ссылку'],
  ['/chat', 'Сворачиваем к беседке, догоняйте'],
  [CHAT, 'Вот за это я тебя и люблю'],
  [`/bills/${meetingId('obed')}`, 'Манго-ласси на всех'],
  ['/profile', 'Круг · 8'],
  ['/settings', 'Публичный профиль'],
  [`/user/${personId('katya')}`, 'Пеку хлеб по выходным'],
  [`/poi/${placeId('cherny')}`, 'Лучший фильтр в округе'],
  [`/community/${communityId('nastolki')}`, 'Играем каждую неделю'],
  [`/community-post/${postId('turnir')}`, 'Требую реванша'],
] as const

/** All screens share their colours and the side bar, so a few are enough for those. */
const LOOKS = [
  ['light, on a phone', { colorScheme: 'light', viewport: PHONE }, SCREENS],
  ['dark, in a wide window', { colorScheme: 'dark', viewport: WIDE }, SCREENS.slice(0, 4)],
] as const

/**
 * Runs in the page and brings back plain strings, since DOM nodes can't cross to Node. A serious
 * rule broken by two buttons gives two entries, each the rule's id and the button's HTML; a
 * moderate one gives none.
 */
const graveFindings = (page: Page): Promise<string[]> =>
  page.evaluate(async () => {
    const { violations } = await axe.run({
      resultTypes: ['violations'],
      // Many controls are spoken otherwise than written on purpose: «Позвать ›» is «Позвать на встречу».
      rules: { 'label-content-name-mismatch': { enabled: false } },
    })
    return violations
      .filter(({ impact }) => impact === 'critical' || impact === 'serious')
      .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
  })

async function withAxe(page: Page): Promise<void> {
  // An init script runs again in each new document, before the page's own scripts. Injected once
  // after opening, axe would be gone at the next `goto` of the loop over the screens.
  await page.addInitScript({ path: require.resolve('axe-core/axe.min.js') })
  // A text that is still fading in would count as too pale.
  await page.emulateMedia({ reducedMotion: 'reduce' })
}

for (const [look, device, screens] of LOOKS) {
  test(`axe finds nothing grave on the main screens: ${look}`, async () => {
    const { page, origin } = await openApp({ ...device, as: 'masha', path: '/settings', prepare: withAxe })
    for (const [path, text] of screens) {
      await page.goto(origin + path)
      await see(page, text)
      // The path is a key on both sides so that a failure's diff names the screen. The first
      // screen with a finding ends the test, and those after it go unchecked.
      assert.deepEqual({ [path]: await graveFindings(page) }, { [path]: [] })
    }
  })
}

test('a sheet that was opened from another sheet gives the focus back to the page', async () => {
  const { page } = await openApp({ as: 'masha', path: CHAT })

  await button(page, 'Прикрепить фото').press('Enter')
  await button(page, 'Голосование').press('Enter')
  await hasFocus(button(page, 'Отменить'))
  await page.keyboard.press('Escape')
  // «Голосование» was itself in a sheet, so the focus can't simply return to what opened the last
  // one: it has to go back to the button on the page.
  await hasFocus(button(page, 'Прикрепить фото'))
})

test('the keyboard reaches nothing under the bar that floats over a meeting', async () => {
  const { page } = await openApp({ as: 'masha', path: pageOf('nastolki') })
  const calendar = button(page, 'В календарь')
  await calendar.waitFor()
  await tabTo(calendar)
  // Both calls measure from the window's corner, so scrolling needs no correction: a button at x
  // 20 and 100 wide is probed at 70. An icon inside the button counts as the button; a bar above
  // it gives false, and so does a point outside the window, where nothing is found.
  const isOnTop = await calendar.evaluate(control => {
    const { x, y, width, height } = control.getBoundingClientRect()
    return control.contains(document.elementFromPoint(x + width / 2, y + height / 2))
  })
  assert.ok(isOnTop)
})

test('the keyboard keeps its place on the last step of a form, and on a button while it saves', async () => {
  const { page, service } = await openApp({ as: 'masha', path: `/create?editId=${meetingId('pasta')}` })
  await fill(page, 'Название встречи', 'Паста и вино')
  await goToSteps(page, 'время', 'место', 'кто идёт', 'доступ')
  const save = button(page, 'Сохранить')
  await save.waitFor()
  await page.keyboard.press('Tab')
  await hasFocus(page.getByRole('radio', { name: 'Все в приложении' }))

  const release = service.hold('PATCH /activities/*')
  await save.press('Enter')
  // The button is marked busy by `aria-disabled` alone: `:enabled` demands that the native
  // `disabled` is absent, since a button with that can't take the focus. The call is still held
  // here, so the next Enter falls into the saving.
  await save.and(page.locator(':focus[aria-disabled]:enabled')).waitFor()
  await page.keyboard.press('Enter')
  release()
  await page.waitForURL('**/feed')
  assert.equal(service.requests().filter(({ method }) => method === 'PATCH').length, 1)
})

test('the keyboard goes on from the new button in the place of the pressed one, but not from a neighbour', async () => {
  const { page } = await openApp({ as: 'vadim', path: pageOf('zavtrak') })
  await button(page, 'Подать заявку').press('Enter')
  await hasFocus(button(page, 'Отозвать заявку'))
  // Goes to whatever has the focus, where `press` on a locator would focus its button first and
  // hide a lost focus.
  await page.keyboard.press('Enter')
  await hasFocus(button(page, 'Подать заявку'))

  const eve = await openApp({ as: 'dasha', path: pageOf('kofe') })
  await button(eve.page, 'Приду').press('Enter')
  await see(eve.page, /^Вы подтвердили/)
  assert.equal(
    await button(eve.page, /^Не смогу/)
      .and(eve.page.locator(':focus'))
      .count(),
    0,
  )
})

test('the keyboard keeps its place, too, where the button is replaced while a call runs and after it', async () => {
  const { page, service } = await openApp({ as: 'aigul', path: pageOf('kazan') })
  const refuse = service.hold('PATCH /activities/*/legs-mode', { status: 422 })
  const handOver = button(page, 'Отдать маршрут участникам')
  await handOver.press('Enter')
  await hasFocus(button(page, 'Заполнять маршрут за всех'))
  refuse()
  // The locator looks its name up anew each time, so it finds the button that comes back after the
  // refusal, even if that is another element than the pressed one.
  await hasFocus(handOver)
})

test('the keyboard stays where «Оплачено» was, and a question begins with the answer that changes nothing', async () => {
  const { page } = await openApp({ as: 'lena', path: `/bills/${meetingId('obed')}` })
  await button(page, 'Оплачено').press('Enter')
  const undo = button(page, /^Отменить отметку о переводе/)
  await undo.waitFor()
  // `has` looks among descendants, so the focus is on something around «Добавить расход», not on
  // that button.
  await page.locator(':focus', { has: button(page, 'Добавить расход') }).waitFor()
  await undo.press('Enter')
  await hasFocus(button(page, 'Отмена'))
  await page.keyboard.press('Enter')
  await hasFocus(undo)
})

test('a held Enter presses a button once', async () => {
  const { page } = await openApp({ as: 'aigul', path: pageOf('kazan') })
  await button(page, 'Отдать маршрут участникам').focus()
  // Without an `up` between them, the second `down` carries `repeat`, as from a held key. Taken
  // for a press, it would hit the new button, which has the focus by then.
  for (let times = 0; times < 2; times += 1) await page.keyboard.down('Enter')
  await hasFocus(button(page, 'Заполнять маршрут за всех'))
})

test('a button that kept the focus works again, though one that was disabled with it stays so', async () => {
  const { page, service } = await openApp({ as: 'masha', path: '/delete-account' })
  await button(page, 'Получить код на почту').press('Enter')
  await fill(page, 'Код подтверждения', '000000')
  const resend = button(page, 'Отправить код ещё раз')

  const release = service.hold('POST /me/deletion/request')
  await resend.press('Enter')
  await resend.and(page.locator('[aria-disabled]')).waitFor()
  await fill(page, 'Код подтверждения', '')
  release()
  await resend.and(page.locator(':not([aria-disabled])')).waitFor()
  // The wait starts before the press, or a quick answer could slip past it. It ends only if the
  // button sends its call again.
  await Promise.all([page.waitForResponse('**/me/deletion/request'), resend.press('Enter')])
})
