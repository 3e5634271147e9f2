/** A meeting's sharing, by which its people see the user: where the service keeps it, and where it is still to end. */
import { type ApiPath, path } from '../client/api'
import type { LocationState } from '../storage/locationTypes'

export const sharingPath = (id: string): ApiPath => path`/activities/${id}/location/sharing`

const DUE = 'withdraw_'

/** Under this key the tables remember that a meeting's withdrawal is due. */
export const withdrawalKey = (id: string): string => DUE + id

/** The ids of the meetings whose withdrawals are due. */
export const dueWithdrawals = (state: LocationState): string[] =>
  Object.keys(state).flatMap(key => (key.startsWith(DUE) ? key.slice(DUE.length) : []))
