/** What a role allows: the same at a meeting, in a community and at somebody's own place. */
import type { ActivityRole, CommunityRole } from '../records'

type Role = ActivityRole | CommunityRole

/** Whoever may edit may host as well. */
const RIGHTS: Record<Role, 'edit' | 'host' | null> = {
  owner: 'edit',
  admin: 'edit',
  organizer: 'host',
  guest: null,
  invited: null,
  member: null,
  none: null,
}

/** May change everything about it, and decides who is in. */
export const canEdit = (role?: Role): boolean => !!role && RIGHTS[role] === 'edit'

/** May bring people together in its name: invite them, mark who came, call a meeting, publish a post. */
export const canHost = (role?: Role): boolean => !!role && !!RIGHTS[role]
