import { withinTime } from '../async/waiting'
import { ApiError, didNothing, GET_TIMEOUT_MS, LOOK_MS, WRITE_TIMEOUT_MS } from './api'
import { isAnswerArriving } from './xhr'

const SILENCE = Symbol('silence')

/**
 * For what a press reads before it writes: it fails once the service has been silent for as long as one try may take. The
 * read itself goes on, so nothing may be written by what it brings later.
 */
export async function unlessSilent<T>(read: Promise<T>, silenceMs = GET_TIMEOUT_MS): Promise<T> {
  for (;;) {
    const answer = await withinTime(read, silenceMs, SILENCE)
    if (answer !== SILENCE) return answer as T
    if (!isAnswerArriving()) throw new ApiError({ status: 0, code: 'NETWORK', message: 'Нет соединения с сервером' })
  }
}

/** For what a press can do without, or reads after a call: undefined when it fails or can't be had soon. */
export const ifAnswered = <T>(read: Promise<T>, silenceMs = LOOK_MS): Promise<T | undefined> =>
  unlessSilent(read, silenceMs).catch(() => undefined)

/**
 * The answer of a call, or what `look` finds at the service where the answer got lost. When the work wasn't done, or
 * nobody can say, it fails as the call did.
 */
export async function whatBecameOf<T>(call: Promise<T>, look: () => Promise<T | undefined>): Promise<T> {
  const endsAt = Date.now() + WRITE_TIMEOUT_MS
  try {
    return await call
  } catch (error) {
    // What the call has left of its time is the look's, up to one try: on a slow line it needs as long.
    const leftMs = Math.min(GET_TIMEOUT_MS, Math.max(LOOK_MS, endsAt - Date.now()))
    const found = didNothing(error) ? undefined : await ifAnswered(look(), leftMs)
    if (found === undefined) throw error
    return found
  }
}

/** The same for a call without an answer of its own: `isDone` tells whether the service did the work after all. */
export async function makeSure(call: Promise<void>, isDone: () => Promise<boolean>): Promise<void> {
  await whatBecameOf(
    call.then(() => true),
    async () => (await isDone()) || undefined,
  )
}

/** A time by its moment, which the service may write in another way. */
const comparable = (value: unknown): unknown =>
  (typeof value === 'string' && /^\d{4}-\d\d-\d\dT/.test(value) && Date.parse(value)) || value || null

/** Whether a record has all that was written. The service may add to it, and leave out what is null, false or empty. */
export function holds(record: unknown, written: unknown): boolean {
  if (record == null && Array.isArray(written)) return written.length === 0
  if (!(record instanceof Object && written instanceof Object)) return comparable(record) === comparable(written)
  if (Array.isArray(written) && written.length !== Reflect.get(record, 'length')) return false
  return Object.entries(written).every(([key, value]) => value === undefined || holds(Reflect.get(record, key), value))
}
