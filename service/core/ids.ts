/** Ids and tokens: the same ones for the same sample world, unguessable ones for everything else. */
import { createHash, createHmac, randomBytes, randomInt, randomUUID } from 'node:crypto'

/** A lasting UUID for a name, so that links to the sample world survive a restart. */
export function idFor(name: string): string {
  const hex = createHash('sha256').update(name).digest('hex')
  return `${hex.slice(0, 8)}-${hex.slice(8, 12)}-4${hex.slice(13, 16)}-8${hex.slice(17, 20)}-${hex.slice(20, 32)}`
}

interface Chance {
  id(): string
  /** A sign-in code of six digits. */
  code(): string
}

export const realChance: Chance = {
  id: randomUUID,
  code: () => String(randomInt(1_000_000)).padStart(6, '0'),
}

/** Gives the same ids and codes in the same order each time, for tests. */
export function repeatableChance(): Chance {
  let made = 0
  return {
    id: () => idFor(`made ${(made += 1)}`),
    code: () => String(parseInt(idFor(`code ${(made += 1)}`).slice(0, 8), 16) % 1_000_000).padStart(6, '0'),
  }
}

export type Seals = ReturnType<typeof createSeals>

/** Session tokens and link signatures. With a key that outlives the process, sessions do so, too. */
export function createSeals(key: Buffer = randomBytes(32)) {
  const ended = new Set<string>()
  const sign = (text: string): string => createHmac('sha256', key).update(text).digest('base64url')
  return {
    sign,
    openSession(userId: string): string {
      const session = `${userId}.${randomBytes(12).toString('base64url')}`
      return `${session}.${sign(session)}`
    },
    /** The user behind a living token. */
    sessionUser(token: string): string | undefined {
      const session = token.slice(0, token.lastIndexOf('.'))
      return !ended.has(token) && token === `${session}.${sign(session)}` ? session.split('.')[0] : undefined
    },
    endSession: (token: string): void => void ended.add(token),
  }
}
