/** New meetings and memberships with nothing decided but what is given. */
import type { World } from '../world'
import type { Membership, StoredActivity } from './records'

/**
 * A status of null with no inviter means that nothing has been asked or promised. Given fields
 * come last and win, and an explicit undefined would overwrite its default, too.
 */
export const newMembership = (fields?: Partial<Membership>): Membership => ({
  status: null,
  since: 0,
  role: null,
  invitedById: null,
  checkedInAt: null,
  scanned: false,
  attended: null,
  ...fields,
})

export type NewActivity = Pick<StoredActivity, 'hostId' | 'type' | 'title' | 'startsAt' | 'place' | 'lat' | 'lng'> &
  Partial<StoredActivity>

/** Its host is inside from the beginning. */
export function addActivity(world: World, fields: NewActivity): StoredActivity {
  // The lists and maps are made anew in each call, so two meetings don't share their members or
  // photos by default.
  const activity: StoredActivity = {
    id: world.chance.id(),
    description: null,
    purpose: null,
    rules: [],
    howToFind: null,
    interestTags: [],
    endsAt: null,
    placeId: null,
    userPlaceId: null,
    placeTbd: false,
    secret: null,
    capacity: 0,
    visibility: 'public',
    requiresApproval: false,
    trackingEnabled: false,
    communityId: null,
    legsMode: 'host',
    seriesId: null,
    groupId: null,
    cancelled: false,
    cancelReason: null,
    members: new Map(),
    friendSeats: new Map(),
    sharing: new Map(),
    debriefs: new Map(),
    reviews: [],
    legs: [],
    stays: [],
    photos: [],
    topics: [],
    ...fields,
  }
  // Set after the given fields are in, so the host is confirmed even when `members` came along; an
  // entry given for them is replaced.
  activity.members.set(activity.hostId, newMembership({ status: 'confirmed', since: world.clock.now() }))
  world.activities.set(activity.id, activity)
  return activity
}
