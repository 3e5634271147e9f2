/** A camera for Chromium that looks at one QR code. */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { create } from 'qrcode'

const WIDTH = 640
const HEIGHT = 480
const DOT = 6

/** A film of one frame: the brightness of each point, then two quarter-size planes of no colour. */
function filmOf(text: string): Buffer {
  const { modules } = create(text)
  const left = (WIDTH - modules.size * DOT) / 2
  const top = (HEIGHT - modules.size * DOT) / 2
  const brightness = Buffer.alloc(WIDTH * HEIGHT, 235)
  for (let y = 0; y < modules.size * DOT; y += 1) {
    for (let x = 0; x < modules.size * DOT; x += 1) {
      if (modules.get(Math.floor(y / DOT), Math.floor(x / DOT))) brightness[(top + y) * WIDTH + left + x] = 16
    }
  }
  const head = Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F5:1 Ip A1:1 C420jpeg\nFRAME\n`)
  return Buffer.concat([head, brightness, Buffer.alloc((WIDTH * HEIGHT) / 2, 128)])
}

/** The arguments to start the browser with. It allows the camera without asking. */
export function cameraShowing(text: string): string[] {
  const folder = mkdtempSync(join(tmpdir(), 'camera-'))
  process.once('exit', () => rmSync(folder, { recursive: true }))
  const film = join(folder, 'code.y4m')
  writeFileSync(film, filmOf(text))
  return [
    '--use-fake-device-for-media-stream',
    '--use-fake-ui-for-media-stream',
    `--use-file-for-fake-video-capture=${film}`,
  ]
}
