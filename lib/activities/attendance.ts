/** Who was at a meeting, as its organisers say it. */
import { SECOND_TRY_MS } from '../client/api'
import { unlessSilent } from '../client/whatBecameOf'
import type { ActivityMember, AttendanceEntry } from '../records'
import { saveAttendance } from './api'
import { loadRoster, whoCount } from './roster'

/** By their ids; only those whom the user has marked. */
export type Marks = Record<string, boolean>

/**
 * The user's own marks, and what the screen says of those whom nobody has marked yet. While the host is unknown only the
 * former go: the host reads as absent then, and would be saved so.
 */
function entriesToSave(roster: ActivityMember[], hostId: string | undefined, marks: Marks): AttendanceEntry[] {
  const { on } = whoCount(roster, hostId, marks)
  return roster
    .filter(({ id, attended }) => id in marks || (hostId && attended == null))
    .map(({ id }) => ({ userId: id, attended: on.includes(id) }))
}

/** Leaves the marks that another organiser has made as they are. */
export async function saveMarks(activityId: string, hostId: string | undefined, marks: Marks): Promise<void> {
  const entries = await unlessSilent(loadRoster(activityId), SECOND_TRY_MS).then(
    roster => entriesToSave(roster, hostId, marks),
    // Without the roster everybody else would be saved as absent.
    () => Object.entries(marks).map(([userId, attended]) => ({ userId, attended })),
  )
  await saveAttendance(activityId, entries)
}
