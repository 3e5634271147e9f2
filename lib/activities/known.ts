/**
 * What is known of single meetings, for all lists: the newest reading wins. Written by the meetings' pages, by the loads
 * of the feed and of the user's own meetings, and by `readChanged`. What `showAtOnce` writes holds until the next reading.
 */
import { onDeviceWipe } from '../account/deviceWipe'
import { createQueue } from '../async/inOrder'
import { createStore } from '../async/store'
import { unlessGone } from '../client/api'
import { changedRecord, onWrite } from '../client/changes'
import { nextMoment } from '../client/requests'
import type { Activity } from '../records'
import { getActivity } from './api'
import './feed/stale'

interface Reading {
  record: Activity | null
  askedAt: number
}

export const readings = createStore<ReadonlyMap<string, Reading>>(new Map())
/** When those have changed that were not read since. */
const unread = new Map<string, number>()
/** When the last user has left: what was asked before is nobody's any more. */
let wipedAt = 0
const inOrder = createQueue()

onDeviceWipe(() => {
  readings.set(new Map())
  unread.clear()
  wipedAt = nextMoment()
})
onWrite(write => {
  const id = changedRecord(write, 'activities')
  if (id) noteUnread(id)
})

const noteUnread = (id: string): void => void unread.set(id, nextMoment())

/** Tells the lists of a meeting as the service holds it; null for one that is gone. */
export function noteRead(id: string, record: Activity | null, askedAt = nextMoment()): void {
  const known = readings.get()
  // An answer from before a join would take the join back.
  if (askedAt < (known.get(id)?.askedAt ?? wipedAt)) return
  if (askedAt >= (unread.get(id) ?? 0)) unread.delete(id)
  readings.set(new Map(known).set(id, { record, askedAt }))
}

/** Until something is read, what the device has kept counts. */
export const noteStored = (activity: Activity): void => noteRead(activity.id, activity, wipedAt)

/** Shows the lists what the user has done about a meeting, until that is read. */
export function showAtOnce(activity: Activity): void {
  noteRead(activity.id, activity)
  noteUnread(activity.id)
}

/** Asks the service for it, though nobody here knows of a change. */
export async function readAnew(id: string): Promise<void> {
  const askedAt = nextMoment()
  noteRead(id, await unlessGone(getActivity(id)), askedAt)
}

/** Reads those that have changed after a moment, unless somebody has done so. */
export const readChanged = (since: number): Promise<unknown[]> =>
  inOrder(() => Promise.all([...unread].map(([id, changedAt]) => changedAt > since && readAnew(id))))
