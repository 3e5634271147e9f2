/**
 * Hears of the user's own changes, so that whoever changes a record need not know which screens show it: `useLoad`
 * loads again what is older than a change.
 */

import type { NotificationData } from '../records'

/** A call that changes something at the service. */
export interface Write {
  method: string
  /** Without its query. */
  path: string
}

/** No screen shows what these change. */
const UNSEEN = [
  /^\/(analytics|auth|push-tokens)(\/|$)/,
  /^\/messages\/[^/]+\/receipts$/,
  /^\/activities\/[^/]+\/location\/points$/,
  /^\/news\/(queue|[^/]+\/(audio|duplicate|full|listen))$/,
]

let changes = 0
const underWay = new Set<Write>()
const listeners = new Set<(write: Write) => void>()

/** Counts the changes. What was asked for at a lower count is out of date. */
export const changesSoFar = (): number => changes

/** Calls back at the end of each write, before its caller goes on, until the returned function is called. */
export function onWrite(listener: (write: Write) => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/**
 * Makes a write known, until the returned function is called. Whatever came of it counts: it may have arrived without
 * an answer, and a refusal may say that the record has changed.
 */
export function beginWrite(write: Write): () => void {
  if (UNSEEN.some(path => path.test(write.path))) return () => {}
  underWay.add(write)
  return () => {
    underWay.delete(write)
    changes += 1
    listeners.forEach(listener => listener(write))
  }
}

/**
 * Somebody else has changed what a notification names. An activity goes by its family alone: its page follows it by
 * itself, and would load each of its blocks twice.
 */
export function noteNews(data?: NotificationData | null): void {
  const { activityId, ...others } = data ?? {}
  const names = Object.values(others).flatMap(name => String(name).split('/'))
  const path = ['/notifications', ...(activityId ? ['activities'] : []), ...names.map(encodeURIComponent)]
  beginWrite({ method: 'POST', path: path.join('/') })()
}

/** Others may have done anything while the live connection was down. */
export const noteGap = (): void => beginWrite({ method: 'POST', path: '/notifications/activities/bills' })()

/** Whether the path leads through one of the names. A record that is being deleted can't be loaded again. */
function concerns({ method, path }: Write, names: readonly unknown[]): boolean {
  const steps = path.split('/').slice(1).map(decodeURIComponent)
  return (method === 'DELETE' ? steps.slice(0, -1) : steps).some(step => names.includes(step))
}

/**
 * Calls back after the writes to the named records: once the caller has done its own part, and no further write to
 * them is under way, whose outcome an answer might not know of.
 */
export function watchRecords(namesNow: () => readonly unknown[], listener: () => void): () => void {
  let pause: ReturnType<typeof setTimeout> | undefined
  const stop = onWrite(write => {
    const names = namesNow()
    if (!concerns(write, names)) return
    clearTimeout(pause)
    pause = setTimeout(() => {
      if (![...underWay].some(other => concerns(other, names))) listener()
    })
  })
  return () => {
    clearTimeout(pause)
    stop()
  }
}
