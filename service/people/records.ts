/** What the service remembers of people and what lies between them. */
import type { IsoTime, JoinStatus, NotificationSettings, OnboardingFlow, ReportWrite, User } from '@/lib/records'

/** A user as stored: what follows from other fields is worked out by `rules.ts`. */
export interface Account extends Omit<User, 'name' | 'initials' | 'organizerLevel'> {
  interestTags: string[]
  createdAt: IsoTime
  deleted: boolean
  onboardingFlow: OnboardingFlow | null
  notificationSettings: NotificationSettings
  newsAccess: boolean
  /** Ids of the people this one has blocked. */
  blocked: Set<string>
  /** Where an invite link has placed the newcomer; null once seen. */
  welcome: { activityId: string; status: JoinStatus; inviterId: string } | null
}

/** A request into somebody's circle and what became of it. */
export interface CircleLink {
  id: string
  fromId: string
  toId: string
  status: 'pending' | 'accepted' | 'declined'
}

export const peopleRecords = () => ({
  accounts: new Map<string, Account>(),
  circleLinks: [] as CircleLink[],
  reports: [] as (ReportWrite & { fromId: string })[],
})
