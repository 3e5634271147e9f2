/** The calls with which a host runs an activity: its settings, invitations, requests and helpers. */
import { type ListAnswer, listFrom, recordFrom } from '../client/answers'
import { api, ApiError, path } from '../client/api'
import { holds, makeSure } from '../client/whatBecameOf'
import type { HelperAssignment } from '../people/helpers'
import {
  type ActivityTeam,
  type ActivityWrite,
  HELPER_ROLES,
  type HelperWrite,
  type InviteCandidate,
  type JoinRequest,
  type PersonBasics,
} from '../records'
import { getActivity } from './api'

export const changeActivity = <Answer = void>(id: string, changes: Partial<ActivityWrite>): Promise<Answer> =>
  api.patch(path`/activities/${id}`, changes)

/** For changes of a few fields. Without an answer the record tells whether they went through. */
export const changeSettings = (id: string, changes: Partial<ActivityWrite>): Promise<void> =>
  makeSure(changeActivity(id, changes), async () => holds(await getActivity(id), changes))

// ───────────── Invitations ─────────────

/** From the viewer's circle and from past meetings. */
export const inviteCandidates = async (id: string): Promise<InviteCandidate[]> =>
  listFrom(
    await api.get<ListAnswer<InviteCandidate, 'candidates'>>(path`/activities/${id}/invite-candidates`),
    'candidates',
  )

/** Strangers aren't among the candidates: without an answer, inviting one counts as failed. */
export const invitePeople = (id: string, userIds: string[]): Promise<void> =>
  makeSure(api.post(path`/activities/${id}/invitations`, { userIds }), async () => {
    const candidates = await inviteCandidates(id)
    return userIds.every(userId => candidates.some(person => person.id === userId && person.invited))
  })

/** Tells whether the invitation is new: a service may refuse a second one. */
export const inviteOnce = (id: string, userId: string): Promise<boolean> =>
  invitePeople(id, [userId]).then(
    () => true,
    error => {
      if (error instanceof ApiError && error.status === 409) return false
      throw error
    },
  )

// ───────────── Requests ─────────────

export type Decision = 'approve' | 'reject'

export const listRequests = async (id: string): Promise<JoinRequest[]> =>
  listFrom(await api.get<ListAnswer<JoinRequest, 'members'>>(path`/activities/${id}/members/pending`), 'members')

export const answerRequest = (id: string, userId: string, decision: Decision): Promise<void> =>
  makeSure(api.post(path`/activities/${id}/members/${userId}/${decision}`, undefined, { repeatable: true }), async () =>
    (await listRequests(id)).every(request => request.id !== userId),
  )

// ───────────── Helpers ─────────────

interface Team {
  owner: PersonBasics | null
  helpers: HelperAssignment[]
}

/** A role that this version doesn't know counts as the lesser one. */
export async function getTeam(id: string): Promise<Team> {
  const { owner = null, organizers = [] } = recordFrom(
    await api.get<Partial<ActivityTeam>>(path`/activities/${id}/organizers`),
  )
  return {
    owner,
    helpers: organizers.map(user => ({
      user,
      role: HELPER_ROLES.includes(user.activityRole) ? user.activityRole : 'organizer',
    })),
  }
}

/** Also changes the role of somebody who helps already. */
export const appointHelper = (id: string, helper: HelperWrite): Promise<void> =>
  // Sent twice, it would tell them twice.
  makeSure(api.post(path`/activities/${id}/organizers`, helper), async () =>
    (await getTeam(id)).helpers.some(({ user, role }) => user.id === helper.userId && role === helper.role),
  )

export const dismissHelper = (id: string, userId: string): Promise<void> =>
  api.delete(path`/activities/${id}/organizers/${userId}`, { repeatable: true })
