/*
 * Takes communities through their life in a real browser: founding, joining, posts and comments,
 * editing, and paging through long lists. People who must meet in the same community are opened
 * `beside` the first app, and steps of one are awaited on the page of another. Results are read
 * partly from the page and partly from the service, through `read` and its record of requests and
 * pushes, so that a right-looking screen with wrong data does not pass. Bulk posts and comments
 * are put straight into the service, before the list that shows them is opened.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Locator } from 'playwright-core'

import { communityId } from '@/service/communities/sample'
import { postId } from '@/service/communities/samplePosts'

import { useBrowser, WIDE } from './browser'
import { read } from './support/pastTheApp'
import { fill, frontButton, pickScenes, press, see } from './support/steps'
import { doubleTap, withClock } from './support/time'

const openApp = useBrowser()
/** For journeys that wait in a loop of their own. */
const LIMITED = { timeout: 180_000 }

const GAMES = communityId('nastolki')

/**
 * A right click opens the same dialog of actions that the tests look for next, without having to
 * time a long press.
 */
const hold = (target: Locator) => target.click({ button: 'right' })

/** Until all of it lies in the part of the list that can be seen. */
async function inSight(target: Locator): Promise<void> {
  await target.evaluate(
    element =>
      new Promise(resolve => {
        // The observer reports the present state at once and then each crossing of the threshold,
        // and `evaluate` waits for the promise. A ratio of 1 needs the whole element in view, so
        // one that is larger than the visible part would wait until the test's limit.
        new IntersectionObserver(([seen]) => seen?.intersectionRatio === 1 && resolve(0), { threshold: 1 }).observe(
          element,
        )
      }),
  )
}

test('a community is founded with a cover and a helper, and somebody gets in by its link', async () => {
  const owner = await openApp({ path: '/communities', as: 'masha' })
  const { page } = owner
  await press(page, 'Завести сообщество')
  await fill(page, 'Название', 'Моржи')
  await pickScenes(page, 'Добавить обложку', 'pond')
  await press(page, 'Далее: интересы')
  await page.getByText('спорт', { exact: true }).click()
  // With approval by hand a guest who opens the link can only apply, which the second half of the
  // test depends on.
  await page.getByRole('switch', { name: 'Одобрять заявки вручную' }).click()
  await press(page, 'Далее: доверие')
  await fill(page, 'Найти по имени', 'Тимур')
  await press(page, /^Тимур/)
  await press(page, /^Админ/)
  await press(page, 'Сохранить')
  // The founder and the chosen helper already make two.
  await frontButton(page, '2 участника').waitFor()
  const id = page.url().split('/').at(-1)
  const { community } = await read<{ community: { coverUrl: string } }>(owner, `/communities/${id}`)
  // Read from the service and not from the page, which could also show a picture that never left
  // the browser.
  assert.match(community.coverUrl, /\/uploads\//)

  const guest = await openApp({ path: `/c/${id}`, as: 'artem', beside: owner })
  await press(guest.page, 'Подать заявку')
  await frontButton(guest.page, 'Заявка на рассмотрении').waitFor()

  // The anchored end keeps the applicant apart from the members: there are still two, with one
  // application waiting.
  await press(page, /^2 участника.*заявок: 1$/)
  await frontButton(page, /^Тимур.*, Админ$/).waitFor()
  await press(page, /^Принять заявку: Арт/)
  await frontButton(page, /^Убрать Арт/).waitFor()
  // The guest's page was loaded before the approval; opened afresh, it must offer the chat.
  await guest.page.reload()
  await press(guest.page, 'Чат')
  await guest.page.getByRole('textbox', { name: 'Сообщение' }).waitFor()
})

test(
  'a post with photos and a link is published, pinned and discussed; an outsider only reads it',
  LIMITED,
  async () => {
    const writer = await openApp({ path: `/community/${GAMES}`, as: 'katya' })
    const { page } = writer
    await press(page, 'Публикации')
    // The link ends a sentence, so a full stop follows it directly, and the card must still
    // appear.
    await fill(page, 'Написать в сообщество', 'Идём играть сюда: https://ges-2.org/igry.')
    await frontButton(page, 'Убрать карточку ссылки').waitFor()
    await press(page, 'Добавить фото')
    await pickScenes(page, 'Галерея', 'games', 'table')
    await press(page, 'Опубликовать')
    const post = page.getByRole('article').filter({ hasText: 'Идём играть сюда' })
    await post.getByRole('button', { name: 'Фото 2 из 2' }).waitFor()
    await inSight(post.getByRole('link', { name: 'Дом культуры на Болотной набережной' }))
    // Its buttons name her, too.
    const author = post.getByText('Екатерина').first()
    await hold(author)
    await page.getByRole('dialog').getByText('Закрепить наверху').click()
    await post.getByText('Закреплено').waitFor()

    // The push for the newest event must lead to the post, so the way in for the others is taken
    // from it and not put together by hand.
    const { deepLink } = writer.service.pushes().at(-1)!.data
    const path = deepLink!.replace('vl-app:/', '')
    const member = await openApp({ path, as: 'artem', beside: writer })
    await fill(member.page, 'Ответить', 'Я с вами')
    await press(member.page, 'Отправить комментарий')
    await see(member.page, '1 комментарий')

    await author.click()
    await hold(page.getByRole('article', { name: /Я с вами$/ }))
    await page.getByRole('dialog').getByText('Ответить').click()
    await fill(page, 'Ответить', 'Ждём')
    await press(page, 'Отправить комментарий')
    // The search is inside the answer's own article, so it finds the quoted text there and not the
    // comment that it came from.
    await page.getByRole('article', { name: /Ждём$/ }).getByText('Я с вами').waitFor()

    const outsider = await openApp({ path, as: 'vera', beside: writer })
    await see(outsider.page, '2 комментария — видны участникам сообщества')
    await press(outsider.page, 'К сообществу ›')
    await press(outsider.page, 'Публикации')
    await frontButton(outsider.page, '2 комментария').waitFor()
    // Fields for a post and for a comment are both textboxes, so none at all means reading only.
    // The count does not wait, hence the wait for a loaded post just before it.
    assert.equal(await outsider.page.getByRole('textbox').count(), 0)
  },
)

test('a meeting is called in the name of a community that was chosen beside the list', async () => {
  const app = await openApp({ path: '/feed', as: 'masha', viewport: WIDE })
  const { page } = app
  await page.getByRole('navigation').getByText('Сообщества').click()
  await press(page, 'Дворы и переулки')
  await press(page, 'Созвать встречу')
  await page.getByTestId('phrase-title').click()
  await fill(page, 'Название', 'Арбатские дворы')
  await press(page, 'Готово')
  await press(page, 'Создать и скопировать ссылку')
  await page.waitForURL('**/created/*')
  await page.goto(`${app.origin}/community/${communityId('dvory')}`)
  // The meeting must be listed with the community, which shows that the choice made beside the
  // list went through to the published meeting.
  await frontButton(page, /^Арбатские дворы/).waitFor()
})

test('the list follows when a community is left and joined in the pane beside it', async () => {
  const { page } = await openApp({ path: '/communities', as: 'masha', viewport: WIDE })
  await press(page, 'Бег без героизма')
  await press(page, 'Выйти из сообщества')
  await press(page, 'Выйти')
  // The leaving happens in the pane, yet the row has to vanish from the list, and joining must
  // bring it back without a reload.
  await frontButton(page, 'Бег без героизма').waitFor({ state: 'detached' })
  await press(page, 'Вступить')
  await frontButton(page, 'Бег без героизма').waitFor()
})

test('the editor saved without a change changes nothing', async () => {
  const app = await openApp({ path: `/community/${GAMES}`, as: 'masha', prepare: withClock })
  const { page, service } = app
  // Takes the community together with its helpers and members, since the editor's steps deal with
  // all three.
  const stored = () => Promise.all(['', '/helpers', '/members'].map(part => read(app, `/communities/${GAMES}${part}`)))
  const before = await stored()
  for (const name of ['Правка сообщества', 'Далее: интересы']) await press(page, name)
  // Its second half must not land on «Сохранить».
  await doubleTap(frontButton(page, 'Далее: доверие'))
  await page.getByText('Организатор', { exact: true }).waitFor()
  await press(page, 'Сохранить')
  await page.waitForURL(`**/community/${GAMES}`)

  assert.deepEqual(await stored(), before)
  const writes = service.requests().filter(({ method, path }) => method !== 'GET' && path.startsWith('/communities'))
  // Exactly one write: the save itself is sent, but no separate requests for helpers or members
  // who have not changed.
  assert.equal(writes.length, 1)
})

test('a long discussion opens at its end, takes older comments in front, and shows a sent one', LIMITED, async () => {
  const app = await openApp({ path: '/communities', as: 'masha' })
  app.service.addComments(postId('turnir'), 25)
  const { page } = app
  await page.goto(`${app.origin}/community-post/${postId('turnir')}`)
  // Nothing has scrolled yet, so the last of the 25 added comments being fully in view means that
  // the discussion opened at its end.
  await inSight(page.getByText('Отзыв 25', { exact: true }))
  const older = page.getByRole('button', { name: 'Показать более ранние' })
  await older.press('Enter')
  // The button goes once nothing older is left to load.
  await older.waitFor({ state: 'detached' })
  await see(page, 'Требую реванша')

  await fill(page, 'Ответить', 'Дочитала')
  await press(page, 'Отправить комментарий')
  // A sent comment has to be scrolled to, not merely added below the edge.
  await inSight(page.getByRole('article', { name: /Дочитала$/ }))
})

test(
  '500 posts page to their end, each once and in order, and only those near the screen are drawn',
  LIMITED,
  async () => {
    const { page, service } = await openApp({
      path: `/community/${communityId('yazyki')}`,
      as: 'masha',
      viewport: { width: 390, height: 2400 },
    })
    service.addPosts(communityId('yazyki'), 500)
    await press(page, 'Публикации')
    await see(page, 'Запись 500')

    // The highest number that has not been seen yet. Posts count down from 500, and 0 means that
    // the last one was reached.
    let next = 500
    while (next > 0) {
      // Just after a scroll the rows are still being placed; with a post missing or doubled they never fall in line.
      const inLine = await page.waitForFunction(wanted => {
        const list = document.querySelector('[data-testid=posts]')!
        const frame = list.getBoundingClientRect()
        const rows = [...list.querySelectorAll<HTMLElement>('[role=article]')]
        // Rows may stand in the document in another order than on the screen, so the visible ones
        // are sorted by their top edge.
        const visible = rows
          .map(row => ({ box: row.getBoundingClientRect(), number: Number(/Запись\s(\d+)/.exec(row.innerText)?.[1]) }))
          .filter(({ box }) => box.bottom > frame.top && box.top < frame.bottom)
          .sort((a, b) => a.box.top - b.box.top)
        const [first, last] = [visible[0], visible.at(-1)]
        // Numbers must fall by one from row to row: below 500 at the top, the fourth row has to be
        // 497. A row whose number cannot be read gives NaN, which equals nothing, and is waited
        // for as well.
        if (!first || !last || visible.some(({ number }, place) => number !== first.number - place)) return null
        // Rows move up a little once they are measured, so a long step can overshoot.
        list.scrollBy(0, first.number < wanted ? -frame.height / 2 : last.box.top - frame.top)
        return { drawn: rows.length, first: first.number, last: last.number }
      }, next)
      const { drawn, first, last } = (await inLine.jsonValue())!
      // Counts all rows in the document, also those out of view, so a list that draws every loaded
      // post fails.
      assert.ok(drawn < 80, `${drawn} posts are drawn`)
      // Moves on only if the view joined up with what was seen. With 500 to 490 in view, `next`
      // becomes 489 and 490 is scrolled to the top. Should the following view begin at 488, `next`
      // stays, and the list has gone back by half a screen to look for 489.
      if (first >= next) next = Math.min(next, last - 1)
    }
  },
)
