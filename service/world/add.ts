/** New records with nothing decided but what is given. */
import type { Account, Membership, StoredActivity, World } from './world'

const COLORS = ['#E4572E', '#2E86AB', '#6A994E', '#B7791F', '#7B5EA7', '#D1495B', '#3D7068', '#8D5B3E'] as const

export function addAccount(world: World, fields: Pick<Account, 'email' | 'firstName'> & Partial<Account>): Account {
  const account: Account = {
    id: world.chance.id(),
    colorHex: COLORS[world.accounts.size % COLORS.length]!,
    avatarUrl: null,
    lastName: null,
    nickname: null,
    bio: null,
    gender: null,
    birthDate: null,
    country: null,
    city: null,
    interestTags: [],
    suggestFrequency: 'weekly',
    radiusKm: null,
    timePrefs: null,
    privacy: { publicProfile: true, showDistance: true, invitesFromAll: false },
    profileComplete: false,
    createdAt: world.clock.iso(),
    deleted: false,
    onboardingFlow: null,
    notificationSettings: {
      invites: true,
      activityUpdates: true,
      afterMeeting: true,
      messages: true,
      communities: true,
    },
    newsAccess: false,
    blocked: new Set(),
    welcome: null,
    ...fields,
  }
  world.accounts.set(account.id, account)
  return account
}

export const newMembership = (fields?: Partial<Membership>): Membership => ({
  status: null,
  since: 0,
  role: null,
  invitedById: null,
  checkedInAt: null,
  attended: null,
  ...fields,
})

export type NewActivity = Pick<StoredActivity, 'hostId' | 'type' | 'title' | 'startsAt' | 'place' | 'lat' | 'lng'> &
  Partial<StoredActivity>

/** Its host is inside from the beginning. */
export function addActivity(world: World, fields: NewActivity): StoredActivity {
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
  activity.members.set(activity.hostId, newMembership({ status: 'confirmed', since: world.clock.now() }))
  world.activities.set(activity.id, activity)
  return activity
}
