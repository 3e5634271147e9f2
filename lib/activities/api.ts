/** The calls of an activity's page. */
import { postMessage } from '../chats/postMessage'
import { type ListAnswer, listFrom, recordFrom } from '../client/answers'
import { api, path, withQuery } from '../client/api'
import { deleteRecord } from '../client/deleteRecord'
import { ifAnswered } from '../client/whatBecameOf'
import { loadCircle } from '../people/circle'
import type { Activity, ActivityMember, ActivityPhoto, AttendanceEntry, PersonBasics } from '../records'
import { cancelReminder } from './reminder'
import { settle } from './settle'

export async function getActivity(id: string): Promise<Activity> {
  const answer = await api.get<Activity | { activity: Activity }>(path`/activities/${id}`)
  // settle works on lists, so the one record goes in as a list of one. The "!" relies on settle
  // giving an item back for it.
  const [activity] = await settle([recordFrom('activity' in answer ? answer.activity : answer)])
  return activity!
}

export async function deleteActivity(id: string): Promise<void> {
  await deleteRecord(path`/activities/${id}`)
  // Reached only once the deletion went through: after a failure the meeting still stands and
  // keeps its reminder. Nobody waits for the reminder's removal.
  void cancelReminder(id)
}

/** The guests get the reason. A meeting that is cancelled already counts as done: some answer may have got lost. */
export async function cancelActivity(id: string, reason: string): Promise<void> {
  try {
    await api.post(path`/activities/${id}/cancel`, { reason })
  } catch (error) {
    // The meeting itself decides whether the failed call matters. When this reading brings nothing
    // either, the status is undefined and the first error is thrown, not one from the reading.
    const found = await ifAnswered(getActivity(id))
    if (found?.status !== 'cancelled') throw error
  }
  // Runs after a plain success and after a repeat that turned out to be cancelled already, so a
  // lost answer doesn't leave the reminder behind.
  void cancelReminder(id)
}

/** The most people that a search for a name finds. */
export const MEMBERS_SEARCH_LIMIT = 30

export const findMembers = async (id: string, name: string): Promise<ActivityMember[]> =>
  listFrom(
    await api.get<ListAnswer<ActivityMember, 'members'>>(
      withQuery(path`/activities/${id}/members`, { q: name, limit: MEMBERS_SEARCH_LIMIT }),
    ),
    'members',
  )

/** Checks in the guest whose personal code was read, and says who it is. */
export const checkInByCode = async (id: string, qrToken: string): Promise<Partial<PersonBasics> | undefined> =>
  (await api.post<{ user?: PersonBasics } | undefined>(path`/activities/${id}/checkins/scan`, { qrToken }))?.user

export const writeToChat = (activityId: string, text: string): Promise<void> => postMessage({ activityId, text })

/**
 * Takes only the linked people of the circle.
 */
export const loadCircleIds = async (): Promise<string[]> => (await loadCircle()).linked.map(({ id }) => id)

export async function saveAttendance(id: string, entries: AttendanceEntry[]): Promise<void> {
  // An empty list sends nothing and still resolves like a success, so a caller for whom that would
  // be misleading has to check first, as saveMarks does when it has no roster.
  if (entries.length > 0) await api.post(path`/activities/${id}/attendance`, { entries }, { repeatable: true })
}

export const listPhotos = async (id: string): Promise<ActivityPhoto[]> =>
  listFrom(await api.get<ListAnswer<ActivityPhoto, 'photos'>>(path`/activities/${id}/photos`), 'photos')

export const addPhoto = (id: string, url: string): Promise<void> => api.post(path`/activities/${id}/photos`, { url })
