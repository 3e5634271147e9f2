/** How people are named where a promise is written down. */
import type { PromiseGroup } from '@/lib/activities/after/debriefs'

/** Катя С. */
export function nameWithInitial(name: string): string {
  const [first, second] = name.trim().split(/\s+/)
  return second ? `${first} ${Array.from(second)[0]}.` : first || name
}

/** вы → Катя Соколова, Илья Громов */
export function peopleLine({ mine, counterparts }: PromiseGroup): string {
  const names = counterparts.map(({ name }) => name).join(', ')
  return mine === 'given' ? `вы → ${names}` : `${names} → вам`
}
