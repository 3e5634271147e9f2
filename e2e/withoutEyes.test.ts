/** The app without a screen, a finger or a mouse: by what the accessibility tree says, and by the keyboard alone. */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import { meetingId } from '@/service/activities/sample/meetings'
import { threadId } from '@/service/chats/sample/chats'
import { communityId } from '@/service/communities/sample'
import { postId } from '@/service/communities/samplePosts'
import { placeId } from '@/service/places/sample/places'

import { useBrowser } from './browser'
import { pageOf } from './support/addresses'
import { button, field, fill, hasFocus, pickScenes, press, seeHeading, sendMessage } from './support/steps'

const openApp = useBrowser()

/** Said by itself, wherever the user is on the page. */
const heard = (page: Page, text: string) => page.locator('[aria-live=polite]', { hasText: text }).waitFor()

// press() of a locator focuses its element first, so these lines show that a key works there, not
// that Tab leads there. Where the app itself has to move the focus, hasFocus checks it.
test('a conversation tells who writes, says what comes, and is answered, marked, selected and voted in by keyboard', async () => {
  const path = `/thread/${threadId('masha', 'olya')}`
  const app = await openApp({ as: 'masha', path })
  const { page: olya } = await openApp({ as: 'olya', path, beside: app })
  // The empty thread has to be on the screen first, so that the message arrives as news and is
  // announced.
  await olya.getByText('Сообщений пока нет').waitFor()

  await sendMessage(app.page, 'Идём в кино?')
  await heard(olya, 'Мария Соколова: Идём в кино?')
  // A message is named by its writer and its text; one's own begins with «Вы», as the answer below
  // does.
  const question = olya.getByRole('article', { name: 'Мария Соколова: Идём в кино?' })
  await question.press('Enter')
  await button(olya, 'Ответить').press('Enter')
  // The typing that follows goes to whatever holds the focus, so the field must have it by then.
  await hasFocus(field(olya, 'Сообщение'))
  await olya.keyboard.type('Да!')
  await button(olya, 'Отправить сообщение').press('Enter')
  await olya.getByRole('article', { name: 'Вы: Да!' }).waitFor()
  await question.press('Enter')
  await button(olya, 'Реакция 🔥').press('Enter')
  // Looked for on the other phone: the reaction has to travel there, and be counted as one.
  await button(app.page, 'Реакция 🔥, 1').waitFor()
  await question.press('Enter')
  await button(olya, 'Выбрать').press('Enter')
  // While messages are being selected, the same message is a checkbox instead of an article. Space
  // unticks the only one, which ends the selection and brings the article back with the focus on
  // it.
  await hasFocus(olya.getByRole('checkbox', { name: 'Мария Соколова: Идём в кино?', checked: true }))
  await olya.keyboard.press('Space')
  await hasFocus(question)

  await button(olya, 'Прикрепить фото').press('Enter')
  await button(olya, 'Голосование').press('Enter')
  await fill(olya, 'Вопрос', 'Когда?')
  await fill(olya, 'Ответ 1', 'В пятницу')
  await fill(olya, 'Ответ 2', 'В субботу')
  await button(olya, 'Создать голосование').press('Enter')
  const answer = (name: string) => app.page.getByRole('radio', { name })
  await answer('В пятницу').press('ArrowDown')
  await hasFocus(answer('В субботу'))
  // An arrow moves between the answers without voting, unlike in a plain radio group, where it
  // also chooses. The vote goes out with the Enter below.
  assert.equal(app.service.requests().filter(({ path: asked }) => asked.endsWith('/votes')).length, 0)
  await app.page.keyboard.press('Enter')
  // One vote out of one makes 100 %.
  await answer('В субботу: 100 %, 1 голос').waitFor()
})

test('the keyboard opens the menus of chats and comments, and stays in a field that it empties', async () => {
  const { page, origin } = await openApp({ as: 'masha', path: '/chat' })
  const search = field(page, 'Искать чат или сообщение')
  await search.fill('Кофе')
  await button(page, 'Очистить поле').press('Enter')
  // The pressed button was the one that emptied the field; the focus must return to the field for
  // the typing to go on.
  await hasFocus(search)
  await page.keyboard.type('кроссворды')

  const chat = button(page, /Кофе и кроссворды/)
  // With Control, Enter opens the chat's menu, in which the next line finds its item.
  await chat.press('Control+Enter')
  await button(page, 'Закрепить').press('Enter')
  await chat.getByLabel('закреплён').waitFor()
  // Once the menu has closed, the focus is back on the chat from which it was opened.
  await hasFocus(chat)

  await page.goto(`${origin}/community-post/${postId('turnir')}`)
  await page.getByRole('article', { name: /Требую реванша$/ }).press('Enter')
  await button(page, 'Ответить').press('Enter')
  // The button and the field share a name, so the field is looked up by its own helper.
  await hasFocus(field(page, 'Ответить'))
})

test('in the round of introductions one hears whose turn it is', async () => {
  const { page } = await openApp({ as: 'anya', path: pageOf('sad') })
  await button(page, 'Начать круг').press('Enter')
  // Enter is pressed without naming a button, so the round goes on only while the focus rests on
  // what passes the turn. Each name is awaited before the next press.
  for (const name of ['Анна', 'Мария']) {
    await heard(page, name)
    await page.keyboard.press('Enter')
  }
})

test('who listens hears of a meeting what others see: when, with whom, and who has confirmed', async () => {
  const { page } = await openApp({ as: 'masha', path: '/feed' })
  // The name says what the button is, the description adds the rest. The page is a parameter
  // because the guest below has one of her own.
  const reads = (of: Page, name: string, description: RegExp) => of.getByRole('button', { name, description }).waitFor()
  // Bound at both ends, the pattern allows nothing before or after these parts, and fixes their
  // order; the next one leaves its end open.
  await reads(page, 'Сырники против блинов', /^Вс · 12:30 · идут 3 из 6 · из вашего круга Екатерина Морозова$/)
  await reads(page, 'Кофе и кроссворды, Сб · 19:30', /^Вы ведёте · СЕГОДНЯ 19:30 · Кооператив «Чёрный» · идут/)

  const guest = await openApp({ as: 'dasha', path: pageOf('kofe') })
  await reads(guest.page, 'Мария, ведёт', /^участие подтверждено$/)
  await reads(guest.page, 'Дарья', /^без подтверждения$/)
})

test('who listens hears how far photos have come, and what did not get away', async () => {
  const { page, service, origin } = await openApp({ as: 'masha', path: `/bill-new/${meetingId('obed')}` })
  // Holds back the upload until release() is called, so that the announcement of loading has time
  // to be heard. It must be set before the photo is picked.
  const release = service.hold('POST /uploads/direct')
  await seeHeading(page, 'Кто делит')
  await pickScenes(page, 'Из галереи', 'receipt')
  await heard(page, 'Фото загружается')
  release()
  await heard(page, 'Фото: 1')

  await page.goto(`${origin}/thread/${threadId('masha', 'katya')}`)
  await press(page, 'Прикрепить фото')
  await pickScenes(page, 'Файл', 'cups')
  await heard(page, 'Вы: Фото')
  // Set only after the photo has been heard as sent, for the refusal is meant for the text that
  // follows.
  service.refuse('POST /messages', { cut: 'connection' })
  await sendMessage(page, 'Уже бегу')
  await heard(page, 'Не отправлено')
})

test('who listens hears what a press has done, and what a question is about', async () => {
  const { page, origin } = await openApp({ as: 'katya', path: '/people-search' })
  await fill(page, 'Имя, ник или почта', 'Полина')
  await press(page, 'Добавить')
  await heard(page, 'Отправлено')

  await page.goto(`${origin}/poi/${placeId('cherny')}`)
  await fill(page, 'Ваш отзыв', 'Снова хорошо')
  await press(page, 'Оставить отзыв')
  await heard(page, 'Отзыв сохранён')

  await page.goto(`${origin}/community/${communityId('nastolki')}/posts`)
  await fill(page, 'Написать в сообщество', 'Играем в семь')
  await press(page, 'Опубликовать')
  await heard(page, 'Опубликовано: Играем в семь')

  await page.goto(`${origin}/settings`)
  await press(page, 'Выйти из аккаунта')
  // The pattern runs from the question into the warning, so the dialog's spoken name must hold
  // both.
  await page.getByRole('dialog', { name: /^Выйти из аккаунта\?.+будет завершена/ }).waitFor()
  await press(page, 'Выйти')
  // The title is what a screen reader says of a new page, so it is awaited in place of a heading.
  await page.waitForFunction(() => document.title.startsWith('Добро пожаловать'))
})
