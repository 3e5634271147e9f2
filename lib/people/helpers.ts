/** Helpers that people name for their communities and own places, and how a changed list of them is saved. */
import { type ListAnswer, listFrom } from '../client/answers'
import { api, type ApiPath, LOOK_MS } from '../client/api'
import { unlessSilent } from '../client/whatBecameOf'
import type { HelperRole, HelperWrite, PersonBasics } from '../records'

/** A helper as the pickers edit it. */
export interface HelperAssignment {
  user: PersonBasics
  role: HelperRole
}

/** As the service sends a helper: the role is named after what they help with. */
type HelperRow = PersonBasics & { communityRole?: HelperRole; placeRole?: HelperRole }

export const listHelpers = async (target: ApiPath): Promise<HelperAssignment[]> =>
  listFrom(await api.get<ListAnswer<HelperRow, 'helpers'>>(target), 'helpers').map(
    ({ communityRole, placeRole, ...user }) => ({ user, role: (communityRole ?? placeRole)! }),
  )

interface HelperCalls {
  /** Must fail when the service does, or everybody would seem to be gone. */
  list: () => Promise<HelperAssignment[]>
  /** Names a helper or changes their role. */
  name: (helper: HelperWrite) => Promise<void>
  dismiss: (userId: string) => Promise<void>
}

/**
 * Brings the service's helpers to the wanted list with the fewest calls, all at once.
 * Ends when every call has answered, with the first failure if there was one. While the current helpers
 * can't be read, nobody is dismissed and the failed read is reported: a right may still be in force.
 */
export async function saveHelpers(wanted: readonly HelperAssignment[], calls: HelperCalls): Promise<void> {
  const reading = unlessSilent(calls.list(), LOOK_MS)
  const current = await reading.catch(() => [])

  const roles = new Map(current.map(({ user, role }) => [user.id, role]))
  const changed = wanted.filter(({ user, role }) => roles.get(user.id) !== role)
  const unwanted = current.filter(({ user }) => wanted.every(helper => helper.user.id !== user.id))

  const answers = await Promise.allSettled([
    reading,
    ...unwanted.map(({ user }) => calls.dismiss(user.id)),
    ...changed.map(({ user, role }) => calls.name({ userId: user.id, role })),
  ])
  const failure = answers.find(answer => answer.status === 'rejected')
  if (failure) throw failure.reason
}
