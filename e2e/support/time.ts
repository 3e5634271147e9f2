/** Moving the clocks of a device and of its service, and waiting for what no screen shows. */
import assert from 'node:assert/strict'
import { setTimeout as delay } from 'node:timers/promises'
import type { Page } from 'playwright-core'

import type { OpenApp } from '../browser'

/** For `prepare`: the page's timers can then be paused and hurried. */
export const withClock = (page: Page): Promise<void> => page.clock.install()

/** While the app is open. Needs `withClock`. */
export async function letPass({ page, service }: OpenApp, ms: number): Promise<void> {
  service.moveClock(ms)
  await page.clock.fastForward(ms)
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
