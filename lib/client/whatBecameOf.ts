import { watchSession } from '../account/deviceWipe'
import { isRefusal } from './api'

/**
 * The answer of a call, or what `look` finds at the service where the answer got lost. When the work wasn't done, or
 * nobody can say, it fails as the call did.
 */
export async function whatBecameOf<T>(call: Promise<T>, look: () => Promise<T | undefined>): Promise<T> {
  try {
    return await call
  } catch (error) {
    const found = isRefusal(error) ? undefined : await look().catch(() => undefined)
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

/** For a call that does no more when it comes twice: without an answer it is sent once again. */
export function sendSurely<T>(send: () => Promise<T>): Promise<T> {
  const isSameSession = watchSession()
  return send().catch(error => {
    // After a sign-out it would be sent in the next user's name.
    if (isRefusal(error) || !isSameSession()) throw error
    return send()
  })
}

/** Whether a record has all that was written. The service may add to it, and leave out a null. */
export function holds(record: unknown, written: unknown): boolean {
  if (!(record instanceof Object && written instanceof Object)) return (record ?? null) === written
  if (Array.isArray(written) && written.length !== Reflect.get(record, 'length')) return false
  return Object.entries(written).every(([key, value]) => value === undefined || holds(Reflect.get(record, key), value))
}
