import type { ActivityMember } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'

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
