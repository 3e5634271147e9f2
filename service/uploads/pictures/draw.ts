/** Draws the pictures of the sample world anew: npx tsx service/uploads/pictures/draw.ts */
import { join } from 'node:path'
import { chromium } from 'playwright-core'

import { findChromium } from '@/scripts/setup.mjs'

import { PERSON_KEYS } from '../../people/sample'
import { face } from './drawFace'
import { scene, SCENE_NAMES } from './drawScene'

async function draw(): Promise<void> {
  const browser = await chromium.launch({ executablePath: findChromium() })
  const page = await browser.newPage()
  // The SVG fills the viewport, so the viewport size is the picture size. The ratios agree with
  // the view boxes, 86 by 86 for 256 by 256 and 300 by 200 for 768 by 512, so no empty bands
  // appear.
  const save = async (name: string, svg: string, width: number, height: number) => {
    await page.setViewportSize({ width, height })
    await page.setContent(`<style>body { margin: 0 } svg { display: block; width: 100vw; height: 100vh }</style>${svg}`)
    await page.screenshot({ path: join(__dirname, `${name}.png`) })
  }
  // One page serves all the pictures, so each save must end before the next begins.
  for (const person of PERSON_KEYS) await save(`faces/face-${person}`, face(person), 256, 256)
  for (const name of SCENE_NAMES) await save(`scenes/scene-${name}`, scene(name), 768, 512)
  await browser.close()
}

void draw()
