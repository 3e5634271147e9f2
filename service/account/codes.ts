/** Codes sent to an address: to sign in, and to confirm that an account may go. */
import { MINUTE_MS } from '@/lib/durations'

import { Refusal } from '../core/refusals'
import type { World } from '../world'

const CODE_LIFE = 10 * MINUTE_MS
const CODES_PER_LIFE = 5
const WRONG_TRIES = 5

/** Makes the address's only valid code and shows it to the developer. */
export function sendCode(world: World, email: string): void {
  const now = world.clock.now()
  const recent = (world.codesSent.get(email) ?? []).filter(sentAt => sentAt > now - CODE_LIFE)
  if (recent.length >= CODES_PER_LIFE) {
    throw new Refusal(429, 'RATE_LIMITED', 'Слишком много кодов подряд. Попробуйте через 10 минут')
  }
  world.codesSent.set(email, [...recent, now])
  const code = world.chance.code()
  world.signInCodes.set(email, { code, expiresAt: now + CODE_LIFE, wrongTries: 0 })
  world.log(`Code for ${email}: ${code}   vl-app://auth/open?email=${encodeURIComponent(email)}&code=${code}`)
}

type CodeProblem = 'wrong' | 'expired'

/** What is wrong with a typed code, if anything. A right one stays valid until it is forgotten. */
export function codeProblem(world: World, email: string, code: string): CodeProblem | undefined {
  const stored = world.signInCodes.get(email)
  if (!stored) return 'wrong'
  if (world.clock.now() >= stored.expiresAt || stored.wrongTries >= WRONG_TRIES) return 'expired'
  if (stored.code === code) return undefined
  stored.wrongTries += 1
  return 'wrong'
}
