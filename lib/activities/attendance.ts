/** Who was at a meeting, as its organisers say it. */
import type { ActivityMember, AttendanceEntry } from '../records'
import { saveAttendance } from './api'
import { loadRoster, whoCount } from './roster'

/** By their ids; only those whom the user has marked. */
export type Marks = Record<string, boolean>

/** Everybody's marks. While the host is unknown only the user's own go: the host reads as absent then, and would be saved so. */
function entriesToSave(roster: ActivityMember[], hostId: string | undefined, marks: Marks): AttendanceEntry[] {
  const { on } = whoCount(roster, hostId, marks)
  const members = hostId ? roster : roster.filter(({ id }) => id in marks)
  return members.map(({ id }) => ({ userId: id, attended: on.includes(id) }))
}

/** Lays the user's own marks over those that the service holds by now: another organiser may have marked people, too. */
export async function saveMarks(activityId: string, hostId: string | undefined, marks: Marks): Promise<void> {
  const entries = await loadRoster(activityId).then(
    roster => entriesToSave(roster, hostId, marks),
    // Without the roster everybody else would be saved as absent.
    () => Object.entries(marks).map(([userId, attended]) => ({ userId, attended })),
  )
  if (entries.length > 0) await saveAttendance(activityId, entries)
}
