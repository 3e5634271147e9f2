/** How people are named where a promise is written down. */
import type { PromiseGroup } from '@/lib/activities/after/debriefs'
import type { PersonBasics } from '@/lib/records'

/** Катя С. */
export function nameWithInitial(name: string): string {
  const [first, second] = name.trim().split(/\s+/)
  return second ? `${first} ${Array.from(second)[0]}.` : first || name
}

/** вы → Катя Соколова, Илья Громов */
export function peopleLine({ items }: PromiseGroup, people: PersonBasics[], viewerId?: string): string {
  const nameOf = (id: string) =>
    id === viewerId ? 'вы' : (people.find(person => person.id === id)?.name ?? 'участник')
  const names = items.map(({ fromUserId, toUserId }) => nameOf(fromUserId === viewerId ? toUserId : fromUserId))
  return items[0]?.fromUserId === viewerId ? `вы → ${names.join(', ')}` : `${names.join(', ')} → вам`
}
