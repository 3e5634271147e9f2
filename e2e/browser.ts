/** The built app in a real browser, each time with a local service and a world of its own. */
import { after } from 'node:test'
import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core'

import { findChromium, WEB_BUILD } from '@/scripts/setup.mjs'
import type { Controls } from '@/service/controls'
import { buildService } from '@/service/server'

export const PHONE = { width: 390, height: 844 }
export const WIDE = { width: 1280, height: 800 }

interface Opening extends Pick<BrowserContextOptions, 'viewport' | 'colorScheme' | 'geolocation' | 'permissions'> {
  path?: string
  /** Somebody of the world, by address or nickname: their session is already on the device. */
  as?: string
  webRoot?: string
  /** Runs before the page is opened. */
  prepare?: (page: Page) => Promise<void>
}

export interface OpenApp {
  page: Page
  service: Controls
  /** Where the app and its service are. */
  origin: string
  close: () => Promise<void>
}

let launching: Promise<Browser> | undefined

const browser = (): Promise<Browser> => (launching ??= chromium.launch({ executablePath: findChromium() }))

export const closeBrowser = async (): Promise<void> => (await launching)?.close()

export async function openApp(opening: Opening = {}): Promise<OpenApp> {
  const { path = '/', as, webRoot = WEB_BUILD, prepare, ...device } = opening
  const service = await buildService({ tests: true, webRoot })
  const origin = await service.listen({ port: 0, host: '127.0.0.1' })
  const session = as ? [{ name: 'vl_session_token', value: service.controls.tokenFor(as) }] : []
  const context = await (
    await browser()
  ).newContext({
    viewport: PHONE,
    locale: 'ru-RU',
    timezoneId: 'Europe/Moscow',
    ...device,
    storageState: { cookies: [], origins: [{ origin, localStorage: session }] },
  })
  const page = await context.newPage()
  page.setDefaultTimeout(30_000)
  await prepare?.(page)
  await page.goto(origin + path)
  return {
    page,
    service: service.controls,
    origin,
    close: async () => {
      await context.close()
      await service.close()
    },
  }
}

/** Opens apps for the tests of a file, and closes everything after them. */
export function useBrowser(): typeof openApp {
  const opened: OpenApp[] = []
  after(async () => {
    await Promise.all(opened.map(app => app.close()))
    await closeBrowser()
  })
  return async opening => {
    const app = await openApp(opening)
    opened.push(app)
    return app
  }
}
