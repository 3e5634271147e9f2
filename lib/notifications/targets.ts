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

/** Where a kind leads that has a screen of its own. */
function ownScreen(type: string, { activityId, personId, link }: Subject): Route | '' | null | undefined {
  switch (type) {
    case 'join_request':
      return activityId && `/activity/${encodeURIComponent(activityId)}/requests`
    case 'circle_request':
      return '/circle'
    case 'circle_accepted':
      return personId && `/user/${encodeURIComponent(personId)}`
    case 'promise_made':
      return '/promises'
    default:
      return type.startsWith('bill_') ? link : null
  }
}

/** The kind's own screen, else the meeting or the conversation that its data names, else where its link leads. */
export function screenFor(type: string, subject: Subject): Route | null {
  const own = ownScreen(type, subject)
  if (own) return own
  const { activityId, threadId, link } = subject
  if (activityId) return `/activity/${encodeURIComponent(activityId)}`
  return threadId ? `/thread/${encodeURIComponent(threadId)}` : link
}
