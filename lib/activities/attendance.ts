/** Who was at a meeting, as its organisers say it. */
import { ifAnswered } from '../client/whatBecameOf'
import type { ActivityMember } from '../records'
import { saveAttendance } from './api'
import { loadRoster, wasThere } from './roster'

/** By their ids; only those whom the user has marked. */
export type Marks = Record<string, boolean>

/** Everybody's profile counts the meetings that they missed. */
export const MARKING_NOTE = 'Нажмите на лицо, чтобы отметить. Остальным запишется пропуск.'

/** Whether a roster tells who was there: somebody has `attended` then, if only as null. */
export const carriesMarks = (roster: ActivityMember[]): boolean => roster.some(({ attended }) => attended !== undefined)

/**
 * Saves what the screen shows, but for the marks that others have made by now. While the roster or the host is unknown only
 * the user's own go: others would be saved as absent.
 */
export async function saveMarks(
  activityId: string,
  roster: ActivityMember[] | undefined,
  hostId: string | undefined,
  marks: Marks,
): Promise<void> {
  let entries = Object.entries(marks).map(([userId, attended]) => ({ userId, attended }))
  if (roster && hostId) {
    const current = await ifAnswered(loadRoster(activityId))
    entries = roster
      .map(shown => current?.find(({ id }) => id === shown.id) ?? shown)
      .filter(({ id, attended }) => id in marks || attended == null)
      .map(person => ({ userId: person.id, attended: marks[person.id] ?? wasThere(person, hostId) }))
  }
  // Closing now would pass for a success.
  if (entries.length === 0 && !roster) throw new Error('There are no marks to save')
  await saveAttendance(activityId, entries)
}
