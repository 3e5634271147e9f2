/** Who was at the meeting: what is said under a face, and which marks go to the service. */
import { whoCount } from '@/lib/activities/roster'
import type { ActivityMember, AttendanceEntry } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'

/** Who was there, as the user says it, by their ids. */
export type Marks = Record<string, boolean>

/** Everybody's marks. While the host is unknown only the user's own go: the host reads as absent then, and would be saved so. */
export function entriesToSave(roster: ActivityMember[], hostId: string | undefined, marks: Marks): AttendanceEntry[] {
  const { on } = whoCount(roster, hostId, marks)
  const members = hostId ? roster : roster.filter(({ id }) => id in marks)
  return members.map(({ id }) => ({ userId: id, attended: on.includes(id) }))
}

interface Ties {
  viewerId?: string
  hostId?: string
  circleIds: ReadonlySet<string>
}

/** Of somebody who was there; empty when there is nothing to say. */
export function faceCaption({ id, firstTimer }: ActivityMember, { viewerId, hostId, circleIds }: Ties): string {
  const leads = id === hostId && 'ведёт'
  return id === viewerId
    ? dotted(leads, 'это вы')
    : dotted(leads, circleIds.has(id) && 'ваш круг', firstTimer && 'впервые')
}
