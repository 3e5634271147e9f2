/**
 * The one road for the news that something has changed, whoever changed it. Nobody needs to know which screens show it:
 * `useLoad` loads again what is older than a change, and long lists read the meetings that have changed.
 */

import { untilAppActive } from '../async/useAppActive'
import type { NotificationData } from '../records'
import { createLatestOnly, nextMoment } from './requests'

/** A call that changes something at the service. */
export interface Write {
  method: string
  /** Without its query. */
  path: string
}

/** What a screen can hear of, as a step of the paths: a family of records, or what is said here. */
export type Topic =
  | 'activities'
  | 'bills'
  | 'blocks'
  | 'chats'
  | 'circle'
  | 'communities'
  | 'place-lists'
  | 'places'
  | 'promises'
  | 'reviews'
  /** New, edited and deleted meetings, and blocked people: a list has to load anew. */
  | 'feed'
  /** The live connection was down, when nobody tells what others do. So it is at most returns to the app. */
  | 'gap'
  /** A gap while the app was in front: for what is too dear to load at each return. */
  | 'break'
  /** All that others do, and a gap. */
  | 'notifications'

/** No screen shows what these change. */
const UNSEEN = [
  /^\/(analytics|auth|push-tokens)(\/|$)/,
  // The chats hear of their messages by themselves.
  /^\/messages(\/|$)/,
  /^\/activities\/[^/]+\/location\/points$/,
  /^\/news\/(queue|[^/]+\/(audio|duplicate|full|listen))$/,
]

const changes: (Write & { endedAt: number })[] = []
const underWay = new Set<Write>()
const listeners = new Set<(write: Write) => void>()

const changesSince = (moment: number): Write[] => changes.filter(({ endedAt }) => endedAt > moment)

export const hasChangedSince = (moment: number): boolean => changesSince(moment).length > 0

/** What others do, as `noteNews` tells it. */
const isNews = ({ path }: Write): boolean => path.startsWith('/notifications')

/**
 * Whether what was asked for at that moment, and shows the named records, may be out of date. What the user does may show
 * anywhere, unless the names are `all` that counts; the news of others say where.
 */
export const hasMissed = (askedAt: number, names: readonly unknown[], all = false): boolean =>
  changesSince(askedAt).some(change => (!all && !isNews(change)) || concerns(change, names))

/** Whether the user has changed a record of the family since that moment. */
export const hasWritten = (family: Topic, moment: number): boolean =>
  changesSince(moment).some(change => !isNews(change) && concerns(change, [family]))

/** The record of a family that a change names; empty when it names none. */
export function changedRecord({ path }: Write, family: string): string {
  const steps = path.split('/')
  return decodeURIComponent(steps[steps.indexOf(family) + 1] ?? '')
}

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
    changes.push({ ...write, endedAt: nextMoment() })
    listeners.forEach(listener => listener(write))
  }
}

/** For what no call of the app's own names. The path goes through the records that have changed, or their families. */
export const noteChange = (path: string): void => beginWrite({ method: 'POST', path })()

/** Several calls for one record count as one change: the screens wait for the last. */
export const asOneChange = <T>(path: string, act: () => Promise<T>): Promise<T> =>
  act().finally(beginWrite({ method: 'POST', path }))

/** Somebody else has changed what a notification names. */
export function noteNews(data?: NotificationData | null): void {
  const { activityId, ...others } = data ?? {}
  const names = Object.values(others).flatMap(name => [name, ...String(name).split('/')])
  const path = ['notifications', ...(activityId ? ['activities', activityId] : []), ...names]
  noteChange(`/${path.map(encodeURIComponent).join('/')}`)
}

/** Others may have done anything while the live connection was down. */
export const noteGap = (wasAway = false): void => noteChange(`/notifications/bills/gap${wasAway ? '' : '/break'}`)

/** Whether the path leads through one of the names. A record that is being deleted can't be loaded again. */
function concerns({ method, path }: Write, names: readonly unknown[]): boolean {
  const steps = path.split('/').slice(1).map(decodeURIComponent)
  return (method === 'DELETE' ? steps.slice(0, -1) : steps).some(step => names.includes(step))
}

/** Whether a write to one of the named records has yet to end. */
export const isUnderWay = (names: readonly unknown[]): boolean => [...underWay].some(write => concerns(write, names))

/**
 * Calls back after the writes to the named records: once the caller has done its own part, the app is in front, and no
 * further write to them is under way, whose outcome an answer might not know of.
 */
export function watchRecords(namesNow: () => readonly unknown[], listener: () => void): () => void {
  const startWaiting = createLatestOnly()
  const stop = onWrite(write => {
    const names = namesNow()
    if (!concerns(write, names)) return
    const isLatest = startWaiting()
    const tell = () => isLatest() && !isUnderWay(names) && listener()
    void untilAppActive().then(() => setTimeout(tell))
  })
  return () => {
    startWaiting()
    stop()
  }
}
