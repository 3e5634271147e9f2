/** The Map tab with a slow processor: laying out a thousand markers, and the frames while its sheet is dragged. */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { ModuleKind, ScriptTarget, transpile } from 'typescript'

import { openApp, PHONE } from '@/e2e/browser'
import type * as PinLayout from '@/features/discovery/map/pins/pinLayout'
import { regionAt } from '@/lib/geo/geometry'
import type { MapMarker } from '@/lib/records'
import { ROOT } from '@/scripts/setup.mjs'

import { framesPerSecond, slowDown } from './page'

const CENTER = { lat: 55.7558, lng: 37.6173 }
const CITY_DEGREES = 0.1
const STREET_DEGREES = 0.002
const LAYOUTS = 10

/** Evenly over the city: by steps that never repeat. */
const MARKERS = Array.from({ length: 1000 }, (_, index): MapMarker => ({
  id: `${index}`,
  type: 'coffee',
  title: '',
  startsAt: '',
  lat: CENTER.lat + (((index * 0.7549) % 1) - 0.5) * CITY_DEGREES,
  lng: CENTER.lng + (((index * 0.5698) % 1) - 0.5) * CITY_DEGREES,
}))

/** The built app doesn't show its modules, so the page gets a copy of this one. It imports only types. */
function layoutMs(page: Page, spanDegrees: number): Promise<number> {
  const source = readFileSync(join(ROOT, 'features/discovery/map/pins/pinLayout.ts'), 'utf8')
  const code = transpile(source, { module: ModuleKind.CommonJS, target: ScriptTarget.ES2022 })
  return page.evaluate(
    ({ code, markers, region, size, times }) => {
      const layout = {} as typeof PinLayout
      new Function('exports', code)(layout)
      const startedAt = performance.now()
      for (let time = 0; time < times; time += 1) layout.spreadActivityPins(markers, region, size)
      return (performance.now() - startedAt) / times
    },
    { code, markers: MARKERS, region: regionAt(CENTER, spanDegrees), size: PHONE, times: LAYOUTS },
  )
}

async function framesWhileDragging(page: Page): Promise<number> {
  await page.getByTestId('map-sheet-grabber').hover()
  await page.mouse.down()
  const frames = await framesPerSecond(page, async () => {
    for (const y of [700, 300, 700]) await page.mouse.move(195, y, { steps: 80 })
  })
  await page.mouse.up()
  // Otherwise nothing was dragged.
  await page.getByRole('button', { name: 'Открыть панель встреч' }).waitFor()
  return frames
}

export async function reportMap(): Promise<void> {
  const { page, close } = await openApp({ as: 'masha', path: '/map' })
  await page
    .getByRole('button', { name: /встреч рядом/ })
    .first()
    .waitFor()
  await page.getByTestId('map-nearest').waitFor()
  await slowDown(page)
  const frames = await framesWhileDragging(page)
  const cityMs = await layoutMs(page, CITY_DEGREES)
  const streetMs = await layoutMs(page, STREET_DEGREES)
  await close()
  console.log(`${cityMs.toFixed(1)} ms to lay out 1,000 markers, ${streetMs.toFixed(1)} ms zoomed in`)
  console.log(`${Math.round(frames)} frames a second while the map’s sheet is dragged`)
}
