/** Links that open a stored file without a session. */
import { HOUR_MS } from '@/lib/durations'

import type { World } from '../world'

const LINK_LIFE = HOUR_MS

export const signature = (world: World, name: string, until: number): string =>
  world.seals.sign(`${name} until ${until}`)

/** It works for an hour. */
export function signedLink(world: World, name: string): string {
  const until = world.clock.now() + LINK_LIFE
  return `/uploads/${name}?until=${until}&signature=${signature(world, name, until)}`
}
