/** Where a promise stands in the list, and what the viewer may do with it. */
import { groupPromises, type PromiseGroup } from '@/lib/activities/after/debriefs'
import type { MeetingPromise } from '@/lib/records'

/** Only who wrote a promise down may remove it. */
export const wroteDown = ({ mine, attributed }: PromiseGroup): boolean => attributed === (mine === 'received')

/** The other side says that the viewer has promised it. */
export const mayDecline = ({ mine, attributed }: PromiseGroup): boolean => attributed && mine === 'given'

const SECTIONS = { given: 'Вы обещали', received: 'Вам обещали', closed: 'Закрытые' }

const sectionOf = ({ status, mine }: PromiseGroup) => (status === 'pending' ? mine : 'closed')

/** The sections that hold something. */
export function promiseSections(promises: MeetingPromise[]): { key: string; title: string; data: PromiseGroup[] }[] {
  const groups = groupPromises(promises)
  return Object.entries(SECTIONS)
    .map(([key, title]) => ({ key, title, data: groups.filter(group => sectionOf(group) === key) }))
    .filter(({ data }) => data.length > 0)
}
