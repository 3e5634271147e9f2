/** The user's circle, requests to join it, and the search for people. */
import { listFrom } from '../client/answers'
import { api, path } from '../client/api'
import { makeSure, whatBecameOf } from '../client/whatBecameOf'
import type { CircleLists, CircleState, Person } from '../records'

/**
 * A state without an entry here, like no state at all, gets the label for adding somebody.
 */
const LABELS: Partial<Record<CircleState, string>> = {
  linked: 'В круге',
  outgoing: 'Отправлено',
  incoming: 'Принять',
  declined: 'Отклонена',
}

/** What the button beside a person says. */
export const circleLabel = (state?: CircleState): string => (state && LABELS[state]) ?? 'Добавить'

export const searchPeople = async (text: string): Promise<Person[]> =>
  listFrom<Person, 'users' | 'items'>(await api.get(path`/users/search?q=${text}`), 'users', 'items')

/**
 * A list missing from the answer becomes an empty one, so callers can use `some`, `every` and
 * `length` at once: {"linked":[{"id":"1"}]} gives one person and three empty lists.
 */
export async function loadCircle(): Promise<CircleLists> {
  const { linked = [], met = [], incoming = [], outgoing = [] } = await api.get<Partial<CircleLists>>(path`/circle`)
  return { linked, met, incoming, outgoing }
}

export const circleCount = ({ linked }: CircleLists): number => linked.length

/**
 * A missing or unfamiliar status counts as outgoing: by then the request itself has been answered
 * without an error.
 */
const stateOf = (status?: string): CircleState => {
  switch (status) {
    case 'accepted':
      return 'linked'
    case 'declined':
      return 'declined'
    default:
      return 'outgoing'
  }
}

/**
 * Entries in linked are people, while those in outgoing are requests that hold a person, hence the
 * two ways to compare. Undefined means that the circle shows no trace of the request.
 */
async function findAsked(userId: string): Promise<CircleState | undefined> {
  const { linked, outgoing } = await loadCircle()
  if (linked.some(({ id }) => id === userId)) return 'linked'
  return outgoing.some(({ user }) => user.id === userId) ? 'outgoing' : undefined
}

/** Gives the new relation: somebody who has asked the user before is linked at once. */
export const askToJoinCircle = (userId: string): Promise<CircleState> =>
  whatBecameOf(
    api
      .post<{ link?: { status?: string } } | undefined>(path`/circle/requests`, { userId })
      .then(answer => stateOf(answer?.link?.status)),
    () => findAsked(userId),
  )

/**
 * Either answer takes the request out of incoming, so its absence there is the sign looked for,
 * and an empty list passes too. The check can't tell accepting from declining. The id is the
 * request's, not the person's.
 */
const answerRequest = (id: string, answer: 'accept' | 'decline'): Promise<void> =>
  makeSure(api.post(path`/circle/requests/${id}/${answer}`, {}), async () =>
    (await loadCircle()).incoming.every(waiting => waiting.id !== id),
  )

export const acceptCircleRequest = (requestId: string): Promise<void> => answerRequest(requestId, 'accept')

export const declineCircleRequest = (requestId: string): Promise<void> => answerRequest(requestId, 'decline')
