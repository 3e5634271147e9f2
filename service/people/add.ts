/** A new account with nothing decided but what is given. */
import type { World } from '../world'
import type { Account } from './records'

/**
 * Given out in turn by the number of accounts already there: the first account takes the first
 * colour, and the ninth starts over.
 */
const COLORS = ['#E4572E', '#2E86AB', '#6A994E', '#B7791F', '#7B5EA7', '#D1495B', '#3D7068', '#8D5B3E'] as const

/**
 * The given fields are spread last and so win over every default, the id and the colour included.
 */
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
  // Stored under the final id, so adding a given id twice replaces the earlier account. The caller
  // gets the stored object itself, and changes to it reach the world.
  world.accounts.set(account.id, account)
  return account
}
