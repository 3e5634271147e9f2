/** The built app in a real browser, each time with a local service and a world of its own. */
import assert from 'node:assert/strict'
import { after, afterEach } from 'node:test'
import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core'

import { findChromium, WEB_BUILD } from '@/scripts/setup.mjs'
import type { Controls } from '@/service/controls'
import { buildService } from '@/service/server'
import { shiftClock, TESTS_AT } from '@/test/clock'

import { cameraShowing } from './support/camera'

export const PHONE = { width: 390, height: 844 }
export const WIDE = { width: 1280, height: 800 }

type Device = 'viewport' | 'hasTouch' | 'colorScheme' | 'geolocation' | 'permissions'

interface Opening extends Pick<BrowserContextOptions, Device> {
  path?: string
  /** Somebody of the world, by address or nickname: their session is already on the device. */
  as?: string
  /** Another device on the service of an app that is already open. */
  beside?: OpenApp
  /** The text of a QR code that is held before the device's camera. */
  camera?: string
  webRoot?: string
  /** Runs before the page is opened. */
  prepare?: (page: Page) => Promise<void>
}

export interface OpenApp {
  page: Page
  service: Controls
  /** Where the app and its service are. */
  origin: string
  /** Uncaught errors, and requests that tried to leave the machine. */
  faults: string[]
  close: () => Promise<void>
}

let launching: Promise<Browser> | undefined

/** The browser finds no host but this machine, so that tests see the same with a network and without one. */
const CUT_OFF = ['--no-proxy-server', '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1']

const launch = (...args: string[]): Promise<Browser> =>
  chromium.launch({ executablePath: findChromium(), args: [...CUT_OFF, ...args] })

const browser = (): Promise<Browser> => (launching ??= launch())

export const closeBrowser = async (): Promise<void> => (await launching)?.close()

async function startService(webRoot: string): Promise<Omit<OpenApp, 'page' | 'faults'>> {
  const server = await buildService({ tests: true, webRoot })
  const origin = await server.listen({ port: 0, host: '127.0.0.1' })
  return { service: server.controls, origin, close: () => server.close() }
}

/** A map asks for its base map in vain, and keeps its plain ground. */
const EXPECTED_HOSTS = ['127.0.0.1', 'tiles.openfreemap.org']

const leavesMachine = ({ protocol, hostname }: URL): boolean =>
  protocol.startsWith('http') && !EXPECTED_HOSTS.includes(hostname)

export async function openApp(opening: Opening = {}): Promise<OpenApp> {
  const { path = '/', as, beside, camera, webRoot = WEB_BUILD, prepare, ...device } = opening
  const { service, origin, close } = beside ?? (await startService(webRoot))
  const session = as ? [{ name: 'vl_session_token', value: service.tokenFor(as) }] : []
  // What the camera sees is set when a browser starts.
  const ownBrowser = camera ? await launch(...cameraShowing(camera)) : undefined
  const context = await (ownBrowser ?? (await browser())).newContext({
    viewport: PHONE,
    locale: 'ru-RU',
    timezoneId: 'Europe/Moscow',
    ...device,
    storageState: { cookies: [], origins: [{ origin, localStorage: session }] },
  })
  const faults: string[] = []
  context.on('weberror', uncaught => faults.push(`Uncaught: ${uncaught.error().stack}`))
  const page = await context.newPage()
  page.on('request', request => {
    if (leavesMachine(new URL(request.url()))) faults.push(`Left the machine: ${request.url()}`)
  })
  page.setDefaultTimeout(30_000)
  await prepare?.(page)
  await page.goto(origin + path)
  return {
    page,
    service,
    origin,
    faults,
    close: async () => {
      await context.close()
      await ownBrowser?.close()
      if (!beside) await close()
    },
  }
}

/**
 * Opens apps for the tests of a file, with their clocks and the service's at the tests' own moment. After each test they
 * are closed, and a fault in any of them fails it.
 */
export function useBrowser(): typeof openApp {
  const shiftMs = TESTS_AT - Date.now()
  shiftClock(shiftMs)
  const opened: OpenApp[] = []
  afterEach(async () => {
    const apps = opened.splice(0)
    const faults = apps.flatMap(app => app.faults)
    await Promise.all(apps.map(app => app.close()))
    assert.deepEqual(faults, [])
  })
  after(closeBrowser)
  return async opening => {
    const prepare = async (page: Page) => {
      await page.context().addInitScript(shiftClock, shiftMs)
      await opening?.prepare?.(page)
    }
    const app = await openApp({ ...opening, prepare })
    opened.push(app)
    return app
  }
}
