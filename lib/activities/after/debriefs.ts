/** Looking back on a meeting, and the promises that people made to each other there. */
import { recordFrom, withLists } from '../../client/answers'
import { api, ApiError, badAnswer, path, withQuery } from '../../client/api'
import { createOnce } from '../../client/createOnce'
import { deleteRecord } from '../../client/deleteRecord'
import { makeSure } from '../../client/whatBecameOf'
import type {
  DebriefDemand,
  DebriefView,
  DebriefWrite,
  MeetingPromise,
  MustHaveAnswer,
  OpenDebriefs,
  PromiseStatus,
  PromiseWrite,
} from '../../records'

export const pendingDebriefs = (): Promise<OpenDebriefs> => api.get(path`/me/debriefs`)

export const dismissDebrief = (activityId: string): Promise<void> =>
  api.post(path`/activities/${activityId}/debrief/dismiss`, {})

/** How much the user would miss the app, asked after one of the meetings. */
export const answerMustHave = (answer: MustHaveAnswer, activityId: string): Promise<void> =>
  api.post(path`/me/must-have`, { answer, activityId })

export async function getDebrief(activityId: string): Promise<DebriefView> {
  const view = recordFrom(await api.get<DebriefView>(path`/activities/${activityId}/debrief`))
  // Blank answers in place of those that didn't come would be saved over them.
  if (!view.activity || !view.debrief || !view.myReviews) throw badAnswer()
  return withLists(view, 'promises', 'people')
}

export const saveDebrief = (activityId: string, draft: DebriefWrite): Promise<void> =>
  api.patch(path`/activities/${activityId}/debrief`, draft, { repeatable: true })

/** A conflict means that it was complete before: one that is opened again is only corrected. */
export const completeDebrief = (activityId: string): Promise<void> =>
  api.post<void>(path`/activities/${activityId}/debrief/complete`, {}, { repeatable: true }).catch(error => {
    if (!(error instanceof ApiError && error.status === 409)) throw error
  })

export const rateParticipant = (
  activityId: string,
  userId: string,
  rating: number,
  comment: string | null = null,
): Promise<void> =>
  api.put(path`/activities/${activityId}/debrief/reviews/${userId}`, { rating, comment }, { repeatable: true })

/** Gives the new promises, one for each person. */
export const addPromise = createOnce(
  async (activityId: string, promise: PromiseWrite): Promise<MeetingPromise[]> => {
    const answer = await api.post<{ promises?: MeetingPromise[] }>(path`/activities/${activityId}/promises`, promise)
    return answer?.promises ?? []
  },
  async (activityId, { direction, userIds, text }) => {
    const arrived = (await getDebrief(activityId)).promises.filter(
      promise => promise.mine === direction && promise.text === text && userIds.includes(promise.counterpart.id),
    )
    return arrived.length === userIds.length ? arrived : undefined
  },
)

/** An empty list on failure, unless `strict` asks for the failure itself. */
export async function listMyPromises(status?: PromiseStatus, { strict = false } = {}): Promise<MeetingPromise[]> {
  try {
    const answer = await api.get<{ items?: MeetingPromise[] }>(withQuery(path`/me/promises`, { status }))
    return answer?.items ?? []
  } catch (error) {
    if (strict) throw error
    return []
  }
}

export const setPromiseStatus = (promiseId: string, status: PromiseStatus): Promise<void> =>
  makeSure(api.patch(path`/promises/${promiseId}`, { status }), async () =>
    (await listMyPromises('pending', { strict: true })).every(({ id }) => id !== promiseId),
  )

export const deletePromise = (promiseId: string): Promise<void> => deleteRecord(path`/promises/${promiseId}`)

/** The past meeting that the service wants looked back on before it lets the user join another one. */
export function debriefFromError(error: unknown): DebriefDemand | null {
  if (!(error instanceof ApiError) || error.code !== 'DEBRIEF_REQUIRED') return null
  const { activityId, title } = (error.details ?? {}) as Partial<Record<keyof DebriefDemand, unknown>>
  if (typeof activityId !== 'string') return null
  return { activityId, title: typeof title === 'string' ? title : 'прошлую встречу' }
}

/** One promise to several people, shown as one. */
export interface PromiseGroup extends Pick<MeetingPromise, 'text' | 'mine' | 'activity' | 'status'> {
  key: string
  items: MeetingPromise[]
  counterparts: MeetingPromise['counterpart'][]
  /** Somebody else than the one who promised wrote it down. */
  attributed: boolean
}

function groupStatus(items: MeetingPromise[]): PromiseStatus {
  if (items.some(({ status }) => status === 'pending')) return 'pending'
  return items.every(({ status }) => status === 'done') ? 'done' : 'declined'
}

/** Groups in the order of their first promises. */
export function groupPromises(promises: MeetingPromise[]): PromiseGroup[] {
  const groups = new Map<string, [MeetingPromise, ...MeetingPromise[]]>()
  for (const promise of promises) {
    const key = promise.groupId ?? promise.id
    const group = groups.get(key)
    if (group) group.push(promise)
    else groups.set(key, [promise])
  }
  return Array.from(groups, ([key, items]) => {
    const [{ text, mine, activity, createdById, fromUserId }] = items
    return {
      key,
      text,
      mine,
      activity,
      items,
      counterparts: items.map(({ counterpart }) => counterpart),
      status: groupStatus(items),
      attributed: createdById !== fromUserId,
    }
  })
}
