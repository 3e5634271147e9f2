/** Moving the clocks of a device and of its service, and waiting for what no screen shows. */
import assert from 'node:assert/strict'
import { setTimeout as delay } from 'node:timers/promises'
import type { Locator, Page } from 'playwright-core'

import type { OpenApp } from '../browser'

/** For `prepare`: the page's timers can then be paused and hurried. */
export const withClock = (page: Page): Promise<void> => page.clock.install()

/** While the app is open. Needs `withClock`. */
export async function letPass({ page, service }: OpenApp, ms: number): Promise<void> {
  service.moveClock(ms)
  await page.clock.fastForward(ms)
}

/** However busy the machine is, no time passes for the page meanwhile. Needs `withClock`. */
export async function inNoTime(page: Page, work: () => Promise<void>): Promise<void> {
  // The clock stops only at a moment that is still ahead.
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000)
  await work()
  await page.clock.resume()
}

/** The second tap comes as soon as the control has left the spot. Needs `withClock`. */
export async function doubleTap(control: Locator): Promise<void> {
  await control.click({ trial: true })
  const { x, y, width, height } = (await control.boundingBox())!
  const page = control.page()
  const tap = () => page.mouse.click(x + width / 2, y + height / 2)
  await inNoTime(page, async () => {
    await tap()
    await control.waitFor({ state: 'detached' })
    await tap()
  })
}

/** The app is closed, and opened again at that time on the same screen. */
export async function comeBackAt({ page, service }: OpenApp, time: number): Promise<void> {
  service.moveClock(Math.max(0, time - service.now()))
  await page.clock.setSystemTime(service.now())
  await page.reload()
}

export async function until(isDone: () => unknown, what: string): Promise<void> {
  for (let tries = 0; !(await isDone()); tries += 1) {
    assert.ok(tries < 300, `Waited in vain until ${what}`)
    await delay(100)
  }
}
