/** The service's communities: finding, joining and running them. */
import { type ActivityPage, listActivities } from '../activities/lists'
import { listFrom, recordFrom, withLists } from '../client/answers'
import { api, type ApiPath, path, withQuery } from '../client/api'
import { createFromForm } from '../client/createOnce'
import { deleteRecord } from '../client/deleteRecord'
import { whatBecameOf } from '../client/whatBecameOf'
import { type HelperAssignment, listHelpers, saveHelpers } from '../people/helpers'
import type { Community, CommunityMember, CommunityWrite, Page } from '../records'

/**
 * Somebody whose request is "pending" is outside until it is approved, unless they hold a role.
 */
export const isInside = ({ myRole, myMembershipStatus }: Pick<Community, 'myRole' | 'myMembershipStatus'>): boolean =>
  myRole !== 'none' || myMembershipStatus === 'joined' || myMembershipStatus === 'confirmed'

// ───────────── Communities ─────────────

const readPage = async <T>(target: ApiPath): Promise<Page<T>> => withLists(await api.get<Page<T>>(target), 'items')

/**
 * A failed request throws instead of answering an empty list, so callers can tell "none" from
 * "unknown".
 */
export const listMyCommunities = async (): Promise<Community[]> =>
  listFrom(await api.get<{ items: Community[] }>(path`/me/communities`), 'items')

export function searchCommunities({ q, tag, cursor }: { q?: string; tag?: string; cursor?: string | null }) {
  // Empty text counts as not given: null keeps a parameter out of the address, so a search for ""
  // asks for plain /communities. A missing cursor means the first page.
  const query = { q: q || null, tag: tag || null, cursor: cursor || null }
  return readPage<Community>(withQuery(path`/communities`, query))
}

/** The first page of those found for a typed text. */
export const findCommunities = async (q: string): Promise<Community[]> => (await searchCommunities({ q })).items

export const getCommunity = async (id: string): Promise<Community> =>
  withLists(recordFrom(await api.get<{ community: Community }>(path`/communities/${id}`), 'community'), 'interestTags')

/**
 * Here the answer is the community itself, while reading and updating get it wrapped in
 * `community`. The call isn't marked repeatable, because a second POST could found a second
 * community; forms go through `createCommunityOnce`.
 */
const createCommunity = async (community: CommunityWrite): Promise<Community> =>
  recordFrom(await api.post<Community>(path`/communities`, community))

/**
 * Repeatable, since sending the same fields twice leaves the community as sending them once.
 */
export const updateCommunity = async (id: string, community: CommunityWrite): Promise<Community> =>
  recordFrom(
    await api.patch<{ community: Community }>(path`/communities/${id}`, community, { repeatable: true }),
    'community',
  )

export const createCommunityOnce = () =>
  createFromForm({
    create: createCommunity,
    // The user's list also has communities they merely joined. What the form created is theirs, so
    // the others are left out before a lost creation is looked for.
    list: async () => (await listMyCommunities()).filter(({ myRole }) => myRole === 'owner'),
    update: updateCommunity,
  })

export const deleteCommunity = (id: string): Promise<void> => deleteRecord(path`/communities/${id}`)

interface Joined {
  /** "pending" when the community answers requests first. */
  status: 'joined' | 'pending'
}

/**
 * The answer may be undefined, so check for it before reading `status`.
 */
export const joinCommunity = (id: string): Promise<Joined | undefined> =>
  api.post(path`/communities/${id}/join`, {}, { repeatable: true })

export const leaveCommunity = (id: string): Promise<void> =>
  api.post(path`/communities/${id}/leave`, {}, { repeatable: true })

export function listCommunityActivities(
  id: string,
  { scope, cursor }: { scope?: 'upcoming' | 'past'; cursor?: string | null } = {},
): Promise<ActivityPage> {
  return listActivities(withQuery(path`/communities/${id}/activities`, { scope, cursor: cursor || null }))
}

// ───────────── Members ─────────────

/** `pending` adds the requests to join. */
export async function listCommunityMembers(id: string, { pending = false } = {}): Promise<CommunityMember[]> {
  // False becomes null, which drops the parameter; true is sent as "pending=1".
  const target = withQuery(path`/communities/${id}/members`, { pending: pending ? 1 : null })
  return listFrom(await api.get<{ members: CommunityMember[] }>(target), 'members')
}

/** `already` counts those who were members before. */
export const addCommunityMembers = (id: string, userIds: string[]): Promise<{ added: number; already: number }> =>
  whatBecameOf(api.post(path`/communities/${id}/members`, { userIds }), async () => {
    // Runs when the call failed and may have done its work all the same. The list is read without
    // `pending`, so somebody who has merely asked to join doesn't count as added.
    const members = await listCommunityMembers(id)
    // Only people from outside are offered: those who are members by now have just been added.
    const areIn = userIds.every(userId => members.some(member => member.id === userId))
    // With two of three people found the answer is undefined, and `whatBecameOf` throws the error
    // of the original call. `added` is the number asked for, as the service's own count was lost.
    return areIn ? { added: userIds.length, already: 0 } : undefined
  })

export const removeCommunityMember = (id: string, userId: string): Promise<void> =>
  api.delete(path`/communities/${id}/members/${userId}`, { repeatable: true })

/**
 * The decision is part of the path: true posts to ".../approve", false to ".../reject".
 */
export const decideCommunityRequest = (id: string, userId: string, approve: boolean): Promise<void> =>
  api.post(path`/communities/${id}/members/${userId}/${approve ? 'approve' : 'reject'}`, {}, { repeatable: true })

// ───────────── Helpers ─────────────

export const listCommunityHelpers = (id: string): Promise<HelperAssignment[]> =>
  listHelpers(path`/communities/${id}/helpers`)

/**
 * Takes the complete list of wanted helpers, not just the new ones: whoever holds a right and is
 * missing from `wanted` is to be dismissed.
 */
export const setCommunityHelpers = (id: string, wanted: readonly HelperAssignment[]): Promise<void> =>
  saveHelpers(wanted, {
    // Read at the moment of saving, so the comparison rests on the helpers as they are now. When
    // this read fails, the wanted ones are still named, nobody is dismissed, and the error comes
    // out at the end.
    list: () => listCommunityHelpers(id),
    // The body is the person's id with the role, such as {"userId":"anna","role":"admin"}.
    name: helper => api.post(path`/communities/${id}/helpers`, helper, { repeatable: true }),
    dismiss: userId => api.delete(path`/communities/${id}/helpers/${userId}`, { repeatable: true }),
  })
