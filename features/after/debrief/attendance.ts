/** Who was at the meeting: what is said under a face, and which marks go to the service. */
import { whoCount } from '@/lib/activities/roster'
import type { ActivityMember, AttendanceEntry } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'

/** The faces toggled in this visit. */
export type Overrides = Record<string, boolean>

/**
 * Everybody's marks, once any face has been toggled. While the host is unknown only the toggled ones go: the host
 * reads as absent then, and would be saved so.
 */
export function entriesToSave(
  roster: ActivityMember[],
  hostId: string | undefined,
  overrides: Overrides,
): AttendanceEntry[] {
  const toggled = roster.filter(({ id }) => id in overrides)
  const { on } = whoCount(roster, hostId, overrides)
  const members = hostId && toggled.length > 0 ? roster : toggled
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
