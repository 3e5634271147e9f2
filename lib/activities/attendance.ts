/** Who was at a meeting, as its organisers say it. */
import type { ActivityMember } from '../records'
import { saveAttendance } from './api'
import { wasThere } from './roster'

/** By their ids; only those whom the user has marked. */
export type Marks = Record<string, boolean>

/** The service sends `attended`, if only as null, with the roster of those who may mark people. */
export const carriesMarks = (roster: ActivityMember[]): boolean => roster.some(({ attended }) => attended !== undefined)

/**
 * Saves what the screen shows, but for the marks that were there when its people were read. While the host is unknown
 * only the user's own go: the host reads as absent then, and would be saved so.
 */
export async function saveMarks(
  activityId: string,
  people: ActivityMember[],
  hostId: string | undefined,
  marks: Marks,
): Promise<void> {
  const entries = people
    .filter(({ id, attended }) => id in marks || (hostId && attended === null))
    .map(person => ({ userId: person.id, attended: marks[person.id] ?? wasThere(person, hostId) }))
  // The roster has not been read yet, and nobody was marked here: closing now would pass for a success.
  if (entries.length === 0 && !carriesMarks(people)) throw new Error('There are no marks to save')
  await saveAttendance(activityId, entries)
}
