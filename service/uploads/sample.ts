/** The drawn faces and scenes that the sample world shows. */
import { readdirSync, readFileSync } from 'node:fs'
import { basename, join } from 'node:path'

import type { World } from '../world'
import type { StoredFile } from './records'

const FOLDER = join(__dirname, 'pictures')

/**
 * Only the base name is kept, so `faces/face-masha.png` becomes `face-masha.png`. Names must
 * differ across folders, or the later file replaces the earlier.
 */
const readPictures = (): [string, StoredFile][] =>
  readdirSync(FOLDER, { recursive: true, encoding: 'utf8' })
    .filter(path => path.endsWith('.png'))
    .map(path => [basename(path), { type: 'image/png', bytes: readFileSync(join(FOLDER, path)) }])

/**
 * Filled by the first call, so later worlds share the same buffers without reading the disk.
 */
let pictures: [string, StoredFile][] | undefined

export function addPictures(world: World): void {
  pictures ??= readPictures()
  for (const [name, file] of pictures) world.files.set(name, file)
}
