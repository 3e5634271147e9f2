/** How smoothly a thousand meetings scroll at phone size with a slow processor, and whether that takes up memory. */
import type { CDPSession, ElementHandle } from 'playwright-core'

import { openApp } from '@/e2e/browser'
import { delay } from '@/lib/async/waiting'

import { slowDown } from './page'

const MEETINGS = 1000
/** Pixels a second: a good flick, and a mad one. */
const SPEED = 4000
const TOP_SPEED = 20_000
/** A frame that comes later than this has missed its turn; there are 60 a second. */
const LATE_MS = 25

export interface Scrolling {
  /** The part of the frames that the browser drew in time. */
  smoothShare: number
  /** The memory in use after the second way through the list, by that after the first. */
  memoryGrowth: number
}

export async function measureScrolling(webRoot?: string): Promise<Scrolling> {
  const { page, service, close } = await openApp({ as: 'masha', webRoot })
  service.addMeetings(MEETINGS)
  await page.reload()
  await page.getByTestId('feed-all-nearby').click()
  const list = await page.getByLabel('Фильтр: Все').evaluateHandle(chip => {
    let parent = chip.parentElement!
    while (getComputedStyle(parent).overflowY !== 'auto') parent = parent.parentElement!
    return parent
  })
  await loadAll(list)

  const session = await slowDown(page)
  const smoothShare = await shareInTime(session, () => scrollBy(session, 10 * SPEED, SPEED))

  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  const memoryAfterPass = async () => {
    await list.evaluate(element => element.scrollTo(0, 0))
    await scrollBy(session, await list.evaluate(({ scrollHeight }) => scrollHeight), TOP_SPEED)
    await session.send('HeapProfiler.collectGarbage')
    return (await session.send('Runtime.getHeapUsage')).usedSize
  }
  const first = await memoryAfterPass()
  const second = await memoryAfterPass()
  await close()
  return { smoothShare, memoryGrowth: second / first }
}

/** Goes to the end until no page comes any more. */
async function loadAll(list: ElementHandle<HTMLElement>): Promise<void> {
  for (let idle = 0; idle < 5; idle += 1) {
    const height = await list.evaluate(element => {
      element.scrollTo(0, element.scrollHeight)
      return element.scrollHeight
    })
    await delay(200)
    if ((await list.evaluate(({ scrollHeight }) => scrollHeight)) > height) idle = 0
  }
  await list.evaluate(element => element.scrollTo(0, 0))
}

const scrollBy = (session: CDPSession, distance: number, speed: number) =>
  session.send('Input.synthesizeScrollGesture', {
    x: 195,
    y: 500,
    yDistance: -distance,
    speed,
    preventFling: true,
    gestureSourceType: 'mouse',
  })

/** Watches the frames on their way to the screen: the page may be at work while they go on. */
async function shareInTime(session: CDPSession, work: () => Promise<unknown>): Promise<number> {
  const drawnAt: number[] = []
  session.on('Tracing.dataCollected', ({ value }) => {
    for (const { name, ts } of value) if (name === 'DrawFrame') drawnAt.push(Number(ts) / 1000)
  })
  const complete = new Promise(resolve => session.once('Tracing.tracingComplete', resolve))
  await session.send('Tracing.start', { categories: 'disabled-by-default-devtools.timeline.frame' })
  await work()
  await session.send('Tracing.end')
  await complete
  drawnAt.sort((a, b) => a - b)
  const late = drawnAt.filter((time, index) => index > 0 && time - drawnAt[index - 1]! > LATE_MS)
  return 1 - late.length / drawnAt.length
}
