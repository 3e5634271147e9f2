/** The people whom the user has met at meetings, and the words that recall where. */
import type { Activity, PersonBasics } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { counted } from '@/lib/text/format'
import { quoted } from '@/lib/text/quotes'

interface MetPerson extends PersonBasics {
  /** Of meetings together. */
  count: number
  lastAt: string
  lastTitle?: string
  hostsLast: boolean
}

export const sharedLine = (title: string | undefined, count: number): string =>
  dotted(title ? `вместе на ${quoted(title)}` : 'вместе на встречах', count > 1 && counted(count, 'раз', 'раза', 'раз'))

export function metLine({ count, lastTitle, hostsLast }: MetPerson): string {
  if (!lastTitle) return 'Из ваших встреч'
  return hostsLast && count <= 1 ? `ведёт ${quoted(lastTitle)}` : sharedLine(lastTitle, count)
}

/** Those met last come first. */
export function circleFrom(activities: Activity[], userId?: string): MetPerson[] {
  const met = new Map<string, MetPerson>()
  for (const { host, people = [], startsAt = '', title } of activities) {
    // The host may be listed among the people, too.
    const present = new Map([host, ...people].filter(Boolean).map(person => [person.id, person]))
    for (const [id, person] of present) {
      if (id === userId) continue
      const known = met.get(id)
      const here = { ...person, lastAt: startsAt, lastTitle: title, hostsLast: host?.id === id }
      met.set(id, { ...(known && known.lastAt >= startsAt ? known : here), count: (known?.count ?? 0) + 1 })
    }
  }
  return [...met.values()].sort((a, b) => Number(a.lastAt < b.lastAt) - Number(a.lastAt > b.lastAt))
}
