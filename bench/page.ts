/** What all measurements share: a processor as slow as a cheap phone's, and times and frames taken inside the page. */
import type { CDPSession, Locator, Page } from 'playwright-core'

import { PHONE } from '@/e2e/browser'
import { typesetWords } from '@/lib/text/typesetWords'

const PROCESSOR_SLOWDOWN = 4

export async function slowDown(page: Page): Promise<CDPSession> {
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: PROCESSOR_SLOWDOWN })
  return session
}

/**
 * Milliseconds from the request for the page, which `open` makes, until the text stands in it. The page tells them by
 * its console: to be asked, it would first have to run the driver's own scripts, in the middle of its start.
 */
export async function timeUntil(page: Page, text: string, open: () => Promise<unknown>): Promise<number> {
  await page.addInitScript(wanted => {
    const observer = new MutationObserver(() => {
      if (!document.body?.textContent?.includes(wanted)) return
      observer.disconnect()
      requestAnimationFrame(() => console.debug('shown at', performance.now()))
    })
    observer.observe(document, { childList: true, subtree: true, characterData: true })
  }, typesetWords(text))
  const telling = page.waitForEvent('console', message => message.text().startsWith('shown at'))
  const [message] = await Promise.all([telling, open()])
  return Number(message.text().split(' ').at(-1))
}

/** Milliseconds from the click on `button` until a frame shows `selector` with `text`, by the page's own clock. */
export async function timeAfterPress(button: Locator, selector: string, text = ''): Promise<number> {
  const watching = await button.page().evaluateHandle(
    ({ selector, text }) => ({
      ms: (async () => {
        const click = await new Promise<Event>(resolve => addEventListener('click', resolve, { capture: true }))
        do await new Promise(requestAnimationFrame)
        while (![...document.querySelectorAll(selector)].some(({ textContent }) => textContent?.includes(text)))
        // The first task once that frame is drawn. A timer would also wait for the answers that have come meanwhile.
        await Reflect.get(window, 'scheduler').postTask(() => {}, { priority: 'user-blocking' })
        return performance.now() - click.timeStamp
      })(),
    }),
    { selector, text: typesetWords(text) },
  )
  await button.click()
  return watching.evaluate(({ ms }) => ms)
}

/** Frames that the page itself gets through during `work`. The browser's own go on even when the page is frozen. */
export async function framesPerSecond(page: Page, work: () => Promise<unknown>): Promise<number> {
  const counter = await page.evaluateHandle(() => {
    const counted = { frames: 0, since: performance.now(), isOver: false }
    void (async () => {
      for (; !counted.isOver; counted.frames += 1) await new Promise(requestAnimationFrame)
    })()
    return counted
  })
  await work()
  return counter.evaluate(counted => {
    counted.isOver = true
    return (counted.frames * 1000) / (performance.now() - counted.since)
  })
}

/** Points a second: a brisk look through a list. */
const SPEED = 2000

/** Scrolls what lies in the middle of the window; a negative distance goes up. */
export const scrollBy = (session: CDPSession, distance: number, speed = SPEED) =>
  session.send('Input.synthesizeScrollGesture', {
    x: PHONE.width / 2,
    y: PHONE.height / 2,
    yDistance: -distance,
    speed,
    preventFling: true,
    gestureSourceType: 'mouse',
  })
