/** The drawn faces and scenes that the sample world shows. */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

import type { StoredFile, World } from './world'

const FOLDER = join(__dirname, '../pictures')

const readPictures = (): [string, StoredFile][] =>
  readdirSync(FOLDER)
    .filter(name => name.endsWith('.png'))
    .map(name => [name, { type: 'image/png', bytes: readFileSync(join(FOLDER, name)) }])

let pictures: [string, StoredFile][] | undefined

export function addPictures(world: World): void {
  pictures ??= readPictures()
  for (const [name, file] of pictures) world.files.set(name, file)
}
