/** A conversation with a slow processor: opening a long one, scrolling back through it, typing and sending. */
import type { Page } from 'playwright-core'

import { openApp } from '@/e2e/browser'
import { threadId } from '@/service/chats/sample/chats'

import { framesPerSecond, scrollBy, slowDown, timeUntil } from './page'

const CHAT = { threadId: threadId('masha', 'katya') }
const OPENINGS = 3
/** Through most of the 2,000 messages, but short of the top: frames at rest would flatter. */
const DISTANCE = 180_000

/** The device has no copy of the chat yet. */
async function openChat(messages: number) {
  const app = await openApp({ as: 'masha', path: '/new-message' })
  app.service.fillChat(CHAT, messages)
  await app.page.getByText('Недавние').waitFor()
  const session = await slowDown(app.page)
  const open = () => app.page.goto(`${app.origin}/thread/${CHAT.threadId}`)
  return { ...app, session, openingMs: await timeUntil(app.page, `Сообщение ${messages}`, open) }
}

async function fastestOpeningMs(messages: number): Promise<number> {
  const times = []
  for (let round = 0; round < OPENINGS; round += 1) {
    const { openingMs, close } = await openChat(messages)
    times.push(openingMs)
    await close()
  }
  return Math.min(...times)
}

/** From the event that `act` causes to the end of the next frame, and how many things changed in the list by then. */
async function answerTo(page: Page, eventType: 'keydown' | 'click', act: () => Promise<void>) {
  const watching = await page.getByTestId('messages').evaluateHandle(
    (list, type) => ({
      answer: new Promise<{ ms: number; changes: number }>(resolve => {
        let changes = 0
        const everything = { subtree: true, childList: true, attributes: true, characterData: true }
        new MutationObserver(records => (changes += records.length)).observe(list, everything)
        addEventListener(
          type,
          ({ timeStamp }) =>
            requestAnimationFrame(() => setTimeout(() => resolve({ ms: performance.now() - timeStamp, changes }))),
          { once: true, capture: true },
        )
      }),
    }),
    eventType,
  )
  await act()
  return watching.evaluate(({ answer }) => answer)
}

export async function reportChat(): Promise<void> {
  const ratio = (await fastestOpeningMs(10_000)) / (await fastestOpeningMs(60))
  console.log(`${ratio.toFixed(2)} × a chat of 60 messages: opening one of 10,000`)

  const { page, session, close } = await openChat(2000)
  await page.getByRole('textbox').pressSequentially('Hell', { delay: 200 })
  const key = await answerTo(page, 'keydown', () => page.keyboard.press('o'))
  console.log(`${Math.round(key.ms)} ms from a key to its letter, with ${key.changes} changes in the list`)
  const send = await answerTo(page, 'click', () => page.getByRole('button', { name: 'Отправить сообщение' }).click())
  console.log(`${Math.round(send.ms)} ms from "send" to the bubble`)
  await page.getByText(/доставлено/).waitFor()

  const frames = await framesPerSecond(page, () => scrollBy(session, -DISTANCE))
  const rows = await page.getByRole('article').allTextContents()
  const passed = 2000 - Math.min(...rows.map(row => Number(/Сообщение (\d+)/.exec(row)?.[1] ?? 2000)))
  console.log(`${Math.round(frames)} frames a second while scrolling back through ${passed} messages`)
  await close()
}
