/** What an activity's record means for the person who looks at its page. */
import { type Category, CATEGORY_BY_TYPE } from '@/ui/theme'
import { canEdit, canHost } from '../people/rights'
import type { Activity, ActivityMember, ActivityType, JoinStatus, Visibility } from '../records'
import { goingCount, seatsLeft } from './seats'

export interface Viewer {
  userId?: string
  /** The host looks at the page as guests see it. */
  previewsAsGuest?: boolean
}

interface ActivityNouns {
  accusative: string
  genitive: string
  dative: string
  instrumental: string
  /** The instrumental with its preposition, whose form depends on the word. */
  withIt: string
}

export interface ActivityView {
  isHost: boolean
  /** Hosts, and is not previewing the page as a guest. */
  isActingHost: boolean
  canInvite: boolean
  canEdit: boolean
  canCancel: boolean

  joined: boolean
  confirmed: boolean
  pending: boolean
  rejected: boolean
  waitlisted: boolean

  finished: boolean
  cancelled: boolean
  /** Neither finished nor cancelled. */
  isOpen: boolean

  /** People going, the host included. */
  going: number
  /** People going besides the host. */
  guests: number
  /** Free seats; 0 where there is no limit. */
  left: number
}

const MEETING_NOUNS: ActivityNouns = {
  accusative: 'встречу',
  genitive: 'встречи',
  dative: 'встрече',
  instrumental: 'встречей',
  withIt: 'со встречей',
}
const TRIP_NOUNS: ActivityNouns = {
  accusative: 'поездку',
  genitive: 'поездки',
  dative: 'поездке',
  instrumental: 'поездкой',
  withIt: 'с поездкой',
}

export const nounsOf = (type: ActivityType): ActivityNouns => (type === 'trip' ? TRIP_NOUNS : MEETING_NOUNS)

/** A type that this version does not know looks like a coffee. */
export const categoryOf = (type: ActivityType): Category => CATEGORY_BY_TYPE[type] ?? CATEGORY_BY_TYPE.coffee

export const isHostOf = ({ myRole, host }: Pick<Activity, 'myRole' | 'host'>, userId?: string): boolean =>
  myRole === 'owner' || host.id === userId

export const isJoined = ({ joined, myMembershipStatus }: Pick<Activity, 'joined' | 'myMembershipStatus'>): boolean =>
  joined === true || myMembershipStatus === 'joined' || myMembershipStatus === 'confirmed'

/** An invitation undoes a refusal. */
export const isRejected = ({ myRole, myMembershipStatus }: Pick<Activity, 'myRole' | 'myMembershipStatus'>): boolean =>
  myMembershipStatus === 'rejected' && myRole !== 'invited'

/** What the viewer has: a seat, a request or a place in the queue. */
export function joinStatusOf(activity: Pick<Activity, 'joined' | 'myMembershipStatus'>): JoinStatus | undefined {
  if (isJoined(activity)) return 'joined'
  const { myMembershipStatus: status } = activity
  return status === 'pending' || status === 'waitlisted' ? status : undefined
}

/** What is known of a meeting's seats, the viewer's own among them. */
export type Seats = Pick<Activity, 'joined' | 'myMembershipStatus' | 'goingCount' | 'waitlistCount'>

/** The meeting, or what is known of its seats, once the viewer's own is counted or given back. */
export function withStatus<Known extends Seats>(before: Known, status: JoinStatus | 'left'): Known {
  const joined = status === 'joined'
  // A seat that is given up goes to the first in the queue.
  const isPassedOn = status === 'left' && !!before.waitlistCount
  const others = Math.max(0, goingCount(before) - Number(isJoined(before) && !isPassedOn))
  return { ...before, joined, myMembershipStatus: status, goingCount: others + Number(joined) }
}

/** `roster` is the member list once it is loaded; it knows the guests better than the record's count. */
export function activityView(
  activity: Activity,
  { userId, previewsAsGuest = false }: Viewer,
  roster: ActivityMember[] = [],
): ActivityView {
  const { myRole, myMembershipStatus, status, capacity, host } = activity
  const isHost = isHostOf(activity, userId)
  const joined = isJoined(activity)
  const finished = status === 'completed'
  const cancelled = status === 'cancelled'
  const isOpen = !finished && !cancelled
  const going = goingCount(activity)
  const guests = roster.length > 0 ? roster.filter(({ id }) => id !== host.id).length : Math.max(0, going - 1)
  const left = capacity ? seatsLeft(activity) : 0

  return {
    isHost,
    // The switch back goes with the meeting's end.
    isActingHost: isHost && !(previewsAsGuest && isOpen),
    canInvite: isHost || canHost(myRole),
    canEdit: isHost || canEdit(myRole),
    canCancel: isHost && isOpen && guests > 0,
    joined,
    confirmed: myMembershipStatus === 'confirmed',
    pending: myMembershipStatus === 'pending',
    rejected: isRejected(activity),
    waitlisted: myMembershipStatus === 'waitlisted',
    finished,
    cancelled,
    isOpen,
    going,
    guests,
    left,
  }
}

/** Whether a link leads in. A meeting for the invited opens for nobody else. */
export const opensByLink = ({ visibility }: { visibility?: Visibility }): boolean => visibility !== 'inviteOnly'

/** How the host brings people in. */
export const hostShareAction = (visibility?: Visibility): 'invite' | 'link' =>
  opensByLink({ visibility }) ? 'link' : 'invite'
