/**
 * npm run bench: how fast the app starts and how large it is, each as a ratio to an empty page built the same way in
 * the same run, and how smoothly it scrolls. Seconds differ from machine to machine, ratios hardly do.
 */
import { readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'

import { closeBrowser, openApp } from '@/e2e/browser'
import { buildWeb, installChromium, installPackages, ROOT, run, stop } from '@/scripts/setup.mjs'

import { reportChat } from './chat'
import { reportMap } from './map'
import { reportNews } from './news'
import { activityMs, phraseMs } from './opening'
import { slowDown, timeUntil } from './page'
import { reportScrolling } from './scrolling'

const RUNS = 5
const EMPTY_PAGE = join(ROOT, 'bench/empty')
const BUILDS = join(ROOT, '.cache/bench')

interface Start {
  /** Makes the first screen useful. */
  text: string
  as?: string
  webRoot?: string
  /** The service keeps silent: only what the device stores can show. */
  isAlone?: boolean
}

async function exportApp(folder: string, platform: 'web' | 'android', name: string): Promise<string> {
  const output = join(BUILDS, name)
  const args = ['expo', 'export', '--platform', platform, '--output-dir', output]
  const { code, output: printed } = await run('npx', args, { cwd: folder, env: { CI: '1' } })
  if (code !== 0) stop(`${name} could not be built.\n\n${printed}`)
  return output
}

/** Starts before the measured one: by then the browser keeps the files and their compiled code, as on most starts. */
const EARLIER_STARTS = 3

/** The device also has what the earlier starts stored. */
async function startMs({ text, as, webRoot, isAlone }: Start): Promise<number> {
  const { page, service, close } = await openApp({ as, webRoot })
  for (let start = 1; start <= EARLIER_STARTS; start += 1) {
    if (start > 1) await page.reload()
    await page.getByText(text).first().waitFor()
    // Storing comes after showing.
    await page.waitForTimeout(1000)
  }
  if (isAlone) service.refuse('GET /activities', { delayMs: 60_000 })
  await slowDown(page)
  const ms = await timeUntil(page, text, () => page.reload())
  await close()
  return ms
}

const median = (values: number[]): number => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]!

const bundleBytes = (build: string): number => {
  const folder = join(build, '_expo/static/js/android')
  return readdirSync(folder).reduce((total, file) => total + statSync(join(folder, file)).size, 0)
}

const print = (name: string, value: number, base: number, unit: string): void => {
  const ratio = (value / base).toFixed(2)
  console.log(`${ratio} × the empty page: ${name} (${Math.round(value)} to ${Math.round(base)} ${unit})`)
}

const timed = (name: string, measure: () => Promise<number>) => ({ name, measure, times: [] as number[] })

async function bench(): Promise<void> {
  await installPackages()
  await installChromium()
  await buildWeb()
  const webRoot = await exportApp(EMPTY_PAGE, 'web', 'empty-web')
  const empty = timed('the empty page', () => startMs({ text: 'Пустая страница', webRoot }))
  const others = [
    timed('a newcomer’s start to the welcome', () => startMs({ text: 'Пример встречи рядом' })),
    timed('a signed-in user’s start to the first tab', () => startMs({ text: 'Лента', as: 'masha' })),
    timed('their start to the first card from the store', () =>
      startMs({ text: 'Кофе и кроссворды', as: 'masha', isAlone: true }),
    ),
    timed('opening a meeting from its card', activityMs),
    timed('from «Создать встречу» to the phrase', phraseMs),
  ]

  // In turns, so that a busy moment of the machine hits all alike.
  for (let round = 0; round < RUNS; round += 1) {
    for (const { measure, times } of [empty, ...others]) times.push(await measure())
  }
  for (const { name, times } of others) print(name, median(times), median(empty.times), 'ms')

  await reportScrolling()
  await reportMap()
  await reportChat()
  await reportNews()
  await closeBrowser()

  const app = await exportApp(ROOT, 'android', 'android')
  const emptyApp = await exportApp(EMPTY_PAGE, 'android', 'empty-android')
  print('the Android bundle', bundleBytes(app) / 1024, bundleBytes(emptyApp) / 1024, 'KiB')
}

void bench()
