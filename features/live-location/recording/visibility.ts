/**
 * Tells the service from when and until when the user is shown. A withdrawal that it hasn't heard stays due: the others
 * would go on seeing the user where the sharing ended.
 */
import { createQueue } from '@/lib/async/inOrder'
import { ApiError, isGoneOrClosed } from '@/lib/client/api'
import { announceSharing, type SharingAnswer, withdrawSharing } from '@/lib/location/api'
import { dueWithdrawals, withdrawalKey } from '@/lib/location/sharing'
import type { LocationState } from '@/lib/storage/locationTypes'

import { noteState, readState, sessionSignal, withTables } from './tables'

const RETRY_AFTER_MS = 15_000

let retry: ReturnType<typeof setTimeout> | undefined

/** One after another: a slow withdrawal must not end the sharing that was announced after it. */
const inOrder = createQueue()

/** The meeting takes no positions, or shows none. Other refusals may pass: too many calls, say. */
export const rulesOutSharing = (error: unknown): boolean =>
  error instanceof ApiError && [403, 404, 409, 422].includes(error.status)

export const announce = (id: string, session: AbortSignal): Promise<SharingAnswer> =>
  inOrder(() => announceSharing(id, session))

async function tell(id: string, session: AbortSignal): Promise<void> {
  await withdrawSharing(id, session).catch(error => {
    if (!isGoneOrClosed(error)) throw error
  })
  await withTables(tables => tables.deleteState([withdrawalKey(id)])).catch(() => {})
}

/** The latest start under way in each meeting, as the function that says whether it was called off. */
const starts = new Map<string, () => boolean>()

const isBeginning = (id: string): boolean => starts.get(id)?.() === false

export const isStartUnderWay = (): boolean => [...starts.keys()].some(isBeginning)

/** For a sharing that is about to begin: it falls due if that is called off, or this process ends. Never fails. */
export function foreseeWithdrawal(id: string, isCalledOff: () => boolean): Promise<void> {
  starts.set(id, isCalledOff)
  return noteState(withdrawalKey(id), Date.now())
}

/** Answers false when a later start has taken its place: the withdrawal is then that one's. */
export const endStart = (id: string, isCalledOff: () => boolean): boolean =>
  starts.get(id) === isCalledOff && starts.delete(id)

/**
 * Takes the user off the meeting's map, and off any other where that is still due. Rejects when the service didn't hear
 * of them all: then it stays due, and is tried again before long.
 */
export async function withdraw(id?: string, session = sessionSignal()): Promise<void> {
  if (session.aborted) return
  if (id) await noteState(withdrawalKey(id), Date.now())
  await inOrder(async () => {
    const state = await readState().catch((): LocationState => ({}))
    const due = dueWithdrawals(state).filter(each => each !== state.activity_id && !isBeginning(each))
    const answers = await Promise.allSettled([...new Set(id ? [id, ...due] : due)].map(each => tell(each, session)))
    if (answers.every(({ status }) => status === 'fulfilled')) return
    clearTimeout(retry)
    retry = setTimeout(() => withdraw().catch(() => {}), RETRY_AFTER_MS)
    throw new Error('The service has not heard')
  })
}
