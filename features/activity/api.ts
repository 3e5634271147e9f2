/** The calls of an activity's page. */
import { type ListAnswer, listFrom } from '@/lib/client/answers'
import { api, path, withQuery } from '@/lib/client/api'
import type { Activity, ActivityMember, ActivityPhoto, AttendanceEntry, Trust } from '@/lib/records'

import type { JoinAnswer } from './joining'

export async function getActivity(id: string): Promise<Activity> {
  const answer = await api.get<Activity | { activity: Activity }>(path`/activities/${id}`)
  return 'activity' in answer ? answer.activity : answer
}

export const deleteActivity = (id: string): Promise<void> => api.delete(path`/activities/${id}`)

export type MembershipAction = 'join' | 'leave' | 'confirm'

/** Only a join has an answer. `guestRef` names the invitation that brought the viewer here. */
export const changeMembership = (id: string, action: MembershipAction, guestRef?: string): Promise<JoinAnswer> =>
  api.post(path`/activities/${id}/${action}`, action === 'join' && guestRef ? { guestRef } : undefined)

/** The guests get the reason. */
export const cancelActivity = (id: string, reason: string): Promise<void> =>
  api.post(path`/activities/${id}/cancel`, { reason })

/** The most people that a search for a name finds. */
export const MEMBERS_FOUND = 30

export const findMembers = async (id: string, name: string): Promise<ActivityMember[]> =>
  listFrom(
    await api.get<ListAnswer<ActivityMember, 'members'>>(
      withQuery(path`/activities/${id}/members`, { q: name, limit: MEMBERS_FOUND }),
    ),
    'members',
  )

export const saveAttendance = (id: string, entries: AttendanceEntry[]): Promise<void> =>
  api.post(path`/activities/${id}/attendance`, { entries })

export const listPhotos = async (id: string): Promise<ActivityPhoto[]> =>
  listFrom(await api.get<ListAnswer<ActivityPhoto, 'photos'>>(path`/activities/${id}/photos`), 'photos')

export const addPhoto = (id: string, url: string): Promise<void> => api.post(path`/activities/${id}/photos`, { url })

/** What earlier meetings say of a person; young accounts have none. */
export const getTrust = async (userId: string, signal: AbortSignal): Promise<Trust | undefined> =>
  (await api.get<{ trust?: Trust } | undefined>(path`/users/${userId}`, { signal }))?.trust
