/** The user's own meetings. */
import { useEffect, useMemo } from 'react'

import { onDeviceWipe, watchSession } from '../account/deviceWipe'
import { readUser } from '../account/user'
import { useStore } from '../async/store'
import { useLoad } from '../async/useLoad'
import { withoutKnown } from '../async/usePages'
import { path, unlessGone, withQuery } from '../client/api'
import { hasMissed, isUnderWay, noteNews } from '../client/changes'
import { nextMoment } from '../client/requests'
import { listScheduledNotifications } from '../device/background/notifications'
import { HOUR_MS, MINUTE_MS } from '../durations'
import type { Activity } from '../records'
import { takeStored } from '../storage/readAhead'
import { storedList } from '../storage/storedList'
import { toMs } from '../text/format'
import { getActivity } from './api'
import { byStart } from './feed/weekPlan'
import { noteRead, noteStored, readChanged, readings } from './known'
import { listActivities } from './lists'
import { cancelReminder, scheduleReminder } from './reminder'
import { isOrganising } from './roster'
import { isHostOf, isJoined } from './rules'

export const MINE_KEY = 'mine'
const storedMine = storedList<Activity>(MINE_KEY)

export type MySide = 'guest' | 'host'

/**
 * This device reminds its user of the meetings that they host, of the others the service does. They may have been changed
 * on another device, or be gone.
 */
async function renewReminders(known: Activity[], askedAt: number): Promise<void> {
  const isSameSession = watchSession()
  const userId = (await readUser())?.id
  const isHosted = (activity: Activity) => activity.status !== 'cancelled' && isHostOf(activity, userId)
  const coming = known.filter(activity => isHosted(activity) && toMs(activity.startsAt) > Date.now())
  // The app schedules nothing else.
  const scheduled = await listScheduledNotifications().catch(() => [])
  for (const id of new Set([...scheduled, ...coming.map(activity => activity.id)])) {
    // One that the list lacks may be gone, and of one that has changed meanwhile the list knows nothing.
    const listed = hasMissed(askedAt, [id], true) ? undefined : known.find(one => one.id === id)
    const activity = listed ?? (await unlessGone(getActivity(id)).catch(() => undefined))
    if (!isSameSession()) return
    if (activity && isHosted(activity)) await scheduleReminder(id, activity)
    else if (activity !== undefined) await cancelReminder(id)
  }
}

/** The user's meetings, in no order. Past and cancelled ones too: after years, megabytes. */
export async function listMyActivities(role?: MySide): Promise<Activity[]> {
  let mine: Activity[] = []
  let cursor: string | null | undefined
  do {
    const page = await listActivities(withQuery(path`/me/activities`, { role, cursor }))
    const added = withoutKnown(page.items, mine)
    mine = [...mine, ...added]
    cursor = added.length > 0 ? page.nextCursor : null
  } while (cursor)
  return mine
}

/** To come, under way, or begun so lately that its people may still share where they are. */
export const isNext = ({ status, startsAt, trackingHours }: Activity, now = Date.now()): boolean =>
  status !== 'cancelled' && (status !== 'completed' || now < toMs(startsAt) + (trackingHours || 24) * HOUR_MS)

/** Those to come, as far as they are known. The first to start leads. */
export const myNext = (known = readings.get()): Activity[] =>
  [...known.values()]
    .flatMap(({ record }) => record ?? [])
    .filter(activity => isNext(activity) && (isJoined(activity) || isOrganising(activity)))
    .sort(byStart)

/** For the next start. Those of which nothing is sure yet stay as they are stored: a join that shows may still fail. */
function storeMine(): void {
  const isSure = ({ id }: Activity) => readings.get().has(id) && !isUnderWay([id])
  void storedMine.edit(stored => [...stored.filter(one => !isSure(one)), ...myNext().filter(isSure)])
}

let storing: ReturnType<typeof setTimeout> | undefined

// The screens draw it first: what is stored is drawn at every start.
readings.watch(() => {
  clearTimeout(storing)
  storing = setTimeout(storeMine)
})

/** Where the user had a seat by the last list, in years past, too. */
let seats: ReadonlySet<string> = new Set()

onDeviceWipe(() => (seats = new Set()))

/** Whether the user has a seat, or had one until the meeting was over or called off, as far as it is known. */
export function hasSeat(id: string): boolean {
  const known = readings.get().get(id)
  return known ? !!known.record && isJoined(known.record) : seats.has(id)
}

async function recallMine(): Promise<void> {
  const isSameSession = watchSession()
  const stored = await takeStored<Activity[]>(MINE_KEY)
  if (isSameSession()) stored?.forEach(noteStored)
}

async function readMine(askedAt: number): Promise<void> {
  const isSameSession = watchSession()
  await recallMine()
  const mine = await listMyActivities()
  if (!isSameSession()) return
  void renewReminders(mine, askedAt)
  seats = new Set(mine.filter(isJoined).map(({ id }) => id))
  // They were left on another device, or are gone.
  for (const { id } of withoutKnown(myNext(), mine)) noteNews({ activityId: id })
  for (const activity of mine) {
    if (isNext(activity) || readings.get().has(activity.id)) noteRead(activity.id, activity, askedAt)
  }
}

/** Nobody tells of what the user does on another device. */
const GOOD_FOR_MS = 10 * MINUTE_MS

/** The last question for them, unless it has failed. `at` is by the clock. */
let last: { askedAt: number; at: number; answer: Promise<void> } | undefined

/** What is known of them may be out of date. */
export const doubtMine = (): void => void (last = undefined)

onDeviceWipe(() => {
  doubtMine()
  clearTimeout(storing)
})

/** Until they are asked for, only those are known whose pages were opened. */
export const wasMineAskedFor = (): boolean => last !== undefined

/** Those to come. Asks only after a change, or when the answer is old: it has all meetings ever. */
export async function listMyNext(): Promise<Activity[]> {
  if (!last || Date.now() - last.at >= GOOD_FOR_MS || hasMissed(last.askedAt, ['feed', 'break'], true)) {
    const question = nextMoment()
    last = { askedAt: question, at: Date.now(), answer: readMine(question) }
    last.answer.catch(() => last?.askedAt === question && doubtMine())
  }
  const { askedAt, answer } = last
  await answer
  // One that can't be read stays as it is known.
  await readChanged(askedAt).catch(() => {})
  return myNext()
}

/** Those to come, as far as they are known by now: others join later. */
export function useMyNext(enabled = true) {
  const load = useLoad(listMyNext, [], { enabled, hears: ['feed', 'break'], goodForMs: GOOD_FOR_MS })
  const known = useStore(readings)
  return { ...load, data: useMemo(() => myNext(known), [known]) }
}

/** One of those to come, as it is known without the service. */
export function useKnownNext(id: string): Activity | undefined {
  useEffect(() => {
    if (!wasMineAskedFor()) void recallMine()
  }, [])
  return myNext(useStore(readings)).find(activity => activity.id === id)
}
