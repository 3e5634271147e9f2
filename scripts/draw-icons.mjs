// Draws the app's icons from assets/mark.svg: node scripts/draw-icons.mjs
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { chromium } from 'playwright-core'

import { findChromium, ROOT } from './setup.mjs'

const ACCENT = '#E4FF1A'
/** Name, side in pixels, share of the side that the mark fills, ground, colour of the mark. */
const ICONS = [
  ['icon', 1024, 0.62, ACCENT, '#101010'],
  // Android cuts adaptive icons to any shape: the mark stays within the middle 66 %.
  ['adaptive-icon', 1024, 0.44, 'transparent', '#101010'],
  ['monochrome-icon', 1024, 0.44, 'transparent', '#101010'],
  ['notification-icon', 96, 0.9, 'transparent', '#FFFFFF'],
  ['splash', 512, 0.8, 'transparent', '#101010'],
  ['splash-dark', 512, 0.8, 'transparent', ACCENT],
  ['favicon', 64, 0.78, ACCENT, '#101010'],
]

const mark = await readFile(join(ROOT, 'assets/mark.svg'), 'utf8')
const browser = await chromium.launch({ executablePath: findChromium() })
const page = await browser.newPage()
for (const [name, side, share, ground, ink] of ICONS) {
  await page.setViewportSize({ width: side, height: side })
  await page.setContent(`
    <style>
      body { margin: 0; height: 100vh; display: grid; place-items: center; background: ${ground} }
      svg { width: ${share * 100}vw }
    </style>
    ${mark.replaceAll('#101010', ink)}`)
  await page.screenshot({ path: join(ROOT, `assets/${name}.png`), omitBackground: true })
}
await browser.close()
