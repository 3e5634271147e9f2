/** What the measurements do to a page: make its processor as slow as a cheap phone's, and note when a text appears. */
import type { CDPSession, Page } from 'playwright-core'

const PROCESSOR_SLOWDOWN = 4

export async function slowDown(page: Page): Promise<CDPSession> {
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: PROCESSOR_SLOWDOWN })
  return session
}

/** Milliseconds from the request for the page, which `open` makes, until the text stands in it. */
export async function timeUntil(page: Page, text: string, open: () => Promise<unknown>): Promise<number> {
  await page.addInitScript(wanted => {
    const observer = new MutationObserver(() => {
      if (!document.body?.textContent?.includes(wanted)) return
      observer.disconnect()
      requestAnimationFrame(() => Reflect.set(window, 'shownAt', performance.now()))
    })
    observer.observe(document, { childList: true, subtree: true, characterData: true })
  }, text)
  await open()
  const shownAt = await page.waitForFunction(() => Reflect.get(window, 'shownAt') as number | undefined)
  return (await shownAt.jsonValue())!
}
