/** A thousand meetings with a slow processor: how smoothly they scroll, whether their rows keep up, and the memory. */
import type { CDPSession, ElementHandle, Page } from 'playwright-core'

import { openApp } from '@/e2e/browser'

import { framesPerSecond, scrollBy, slowDown } from './page'

/** A quarter of them are not for this user's feed. */
const MEETINGS = 1400
const DISTANCE = 20_000
/** No page for this long: the list has ended. */
const PATIENCE_MS = 2000

type List = ElementHandle<HTMLElement>

async function heapBytes(session: CDPSession): Promise<number> {
  await session.send('HeapProfiler.collectGarbage')
  return (await session.send('Runtime.getHeapUsage')).usedSize
}

/** Goes to the end until no page comes any more, and counts the meetings that came. */
async function loadAll(page: Page, list: List): Promise<number> {
  const grows = (height: number) =>
    page.waitForFunction(
      ({ list, height }) => {
        list.scrollTop = list.scrollHeight
        return list.scrollHeight > height + list.clientHeight
      },
      { list, height },
      { timeout: PATIENCE_MS },
    )
  while (await grows(await list.evaluate(({ scrollHeight }) => scrollHeight)).catch(() => null));
  return list.evaluate(element => {
    const rows = [...element.querySelectorAll<HTMLElement>('[style*="reading-order"]')]
    return 1 + Math.max(...rows.map(row => Number(row.style.getPropertyValue('reading-order'))))
  })
}

/** Counts the steps of scrolling at which the drawn rows end above the list's lower edge. */
const watchGaps = (list: List) =>
  list.evaluateHandle(element => {
    const counted = { steps: 0, gaps: 0 }
    element.addEventListener('scroll', () => {
      const rows = [...element.querySelectorAll('[style*="reading-order"]')]
      const { bottom } = element.getBoundingClientRect()
      counted.steps += 1
      if (!rows.some(row => row.getBoundingClientRect().bottom >= bottom)) counted.gaps += 1
    })
    return counted
  })

export async function reportScrolling(): Promise<void> {
  const { page, service, close } = await openApp({ as: 'masha' })
  service.addMeetings(MEETINGS)
  await page.reload()
  await page.getByTestId('feed-all-nearby').click()
  const list = await page.getByLabel('Фильтр: Все').evaluateHandle(chip => {
    let parent = chip.parentElement!
    while (getComputedStyle(parent).overflowY !== 'auto') parent = parent.parentElement!
    return parent
  })
  const memory = await page.context().newCDPSession(page)
  const firstPageBytes = await heapBytes(memory)
  const loaded = await loadAll(page, list)
  await list.evaluate(element => void (element.scrollTop = 0))

  const session = await slowDown(page)
  const frames = await framesPerSecond(page, () => scrollBy(session, DISTANCE))
  // On a stretch of its own: looking at the rows would cost frames.
  const watching = await watchGaps(list)
  await scrollBy(session, DISTANCE / 2)
  const { steps, gaps } = await watching.jsonValue()
  const growth = (await heapBytes(memory)) / firstPageBytes
  await close()

  console.log(`${Math.round(frames)} frames a second while scrolling ${loaded} loaded meetings`)
  console.log(`${gaps} of ${steps} steps of scrolling with empty rows`)
  console.log(`${growth.toFixed(2)} × the memory of the first page, with all of them loaded`)
}
