/** What a tap on a notification opens, in the inbox and in the phone's own list. */
import type { Href } from 'expo-router'

import { routeFromDeepLink } from '../text/links'

type Route = Href & string

const firstText = (...values: unknown[]): string | undefined =>
  values.find((value): value is string => typeof value === 'string' && value !== '')

/** What a notification's data names. Some services write these names otherwise. */
export function subjectOf(data?: object | null) {
  const { activityId, activity_id, threadId, thread_id, userId, actorId, deepLink }: Record<string, unknown> = {
    ...data,
  }
  return {
    activityId: firstText(activityId, activity_id),
    threadId: firstText(threadId, thread_id),
    personId: firstText(userId, actorId),
    link: routeFromDeepLink(deepLink),
  }
}

type Subject = ReturnType<typeof subjectOf>
type Screen = (subject: Subject) => Route | '' | null | undefined

/** A kind's own screen, which may differ between a tap in the inbox and one on a push. */
interface OwnScreens {
  inbox?: Screen
  push?: Screen
}

const circle: Screen = () => '/circle'
const promises: Screen = () => '/promises'
const person: Screen = ({ personId }) => personId && `/user/${encodeURIComponent(personId)}`
const linked: Screen = ({ link }) => link
const requests: Screen = ({ activityId }) => activityId && `/activity/${encodeURIComponent(activityId)}/requests`

const BY_DATA: OwnScreens = {}
const BILL: OwnScreens = { inbox: linked, push: linked }

/** Every kind that stands in the inbox. A chat's message comes as a push alone, and its data names the chat. */
const KINDS = {
  invitation: BY_DATA,
  join_request: { inbox: requests, push: requests },
  join_approved: BY_DATA,
  join_rejected: BY_DATA,
  circle_request: { inbox: circle, push: circle },
  circle_accepted: { inbox: person, push: person },
  member_joined: BY_DATA,
  member_left: BY_DATA,
  member_on_way: BY_DATA,
  waitlist_seat: BY_DATA,
  activity_changed: BY_DATA,
  activity_cancelled: BY_DATA,
  team_changed: BY_DATA,
  confirm_request: BY_DATA,
  meeting_start: BY_DATA,
  host_recap: BY_DATA,
  debrief_open: BY_DATA,
  promise_made: { inbox: promises, push: promises },
  bill_created: BILL,
  bill_marked: BILL,
  bill_confirmed: BILL,
  bill_rejected: BILL,
  community_post: BY_DATA,
  community_comment: BY_DATA,
  community_request: BY_DATA,
} satisfies Record<string, OwnScreens>

export type NotificationType = keyof typeof KINDS

const ownScreens = (type: string): OwnScreens =>
  // A newer service may send kinds that the app doesn't know.
  (KINDS as Partial<Record<string, OwnScreens>>)[type] ?? (type.startsWith('bill_') ? BILL : BY_DATA)

/** The kind's own screen, else the meeting or the conversation that its data names, else where its link leads. */
export function screenFor(tapped: keyof OwnScreens, type: string, subject: Subject): Route | null {
  const own = ownScreens(type)[tapped]?.(subject)
  if (own) return own
  const { activityId, threadId, link } = subject
  if (activityId) return `/activity/${encodeURIComponent(activityId)}`
  return threadId ? `/thread/${encodeURIComponent(threadId)}` : link
}
