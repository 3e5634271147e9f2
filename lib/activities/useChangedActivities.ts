/**
 * What has become of single meetings since a long list of them was loaded: another load might take thousands, or the
 * reader's place. Those that have changed are read one by one, each once for all lists, when one of these is in front.
 * What a meeting's page has read counts, too: strangers are told of no changes.
 *
 * New meetings and blocked people take the whole list: it hears of 'feed'.
 *
 *   const since = useChangedActivities()
 *   const shown = renewed(list.data, since(list.askedAt), isShown)
 */
import { useCallback, useState } from 'react'

import { onDeviceWipe } from '../account/deviceWipe'
import { createQueue } from '../async/inOrder'
import { createStore, useStore } from '../async/store'
import { useLoad } from '../async/useLoad'
import { unlessGone } from '../client/api'
import { changedRecord, onWrite } from '../client/changes'
import { nextMoment } from '../client/requests'
import type { Activity, MapMarker } from '../records'
import { getActivity } from './api'
import './feed/stale'

/** By id; null for one that is gone. */
type Changed = ReadonlyMap<string, Activity | null>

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

async function read(id: string): Promise<void> {
  const askedAt = nextMoment()
  noteRead(id, await unlessGone(getActivity(id)), askedAt)
}

/** Reads those that have changed after a moment, unless somebody has done so. */
export const readChanged = (since: number): Promise<unknown> =>
  inOrder(() => Promise.all([...unread].map(([id, changedAt]) => changedAt > since && read(id))))

/** How a list gets those that were read since it was asked for. */
export type ChangedActivities = ReturnType<typeof useChangedActivities>

export function useChangedActivities() {
  const [openedAt] = useState(nextMoment)
  const known = useStore(readings)
  useLoad(() => readChanged(openedAt), [], { hears: ['activities'] })
  // The same until more is known: a list that gets other rows asks for its next page.
  return useCallback(
    /** Those that were read after a list was asked for; none until it has come. */
    (listAskedAt = Infinity): Changed =>
      new Map([...known].flatMap(([id, { record, askedAt }]) => (askedAt < listAskedAt ? [] : [[id, record]]))),
    [known],
  )
}

/**
 * The list as it is now, without those that are gone or don't belong to it any more. `comes` tells which of the others
 * that have changed belong to it by now.
 */
export function renewed<Item extends MapMarker & Pick<Activity, 'distanceMeters' | 'reason'>>(
  items: Item[],
  changed: Changed,
  belongs: (activity: Activity) => boolean,
  comes: (activity: Activity) => boolean = () => false,
): (Item | Activity)[] {
  const newcomers = [...changed.values()].filter(
    (record): record is Activity => record !== null && comes(record) && !items.some(({ id }) => id === record.id),
  )
  const known = items.flatMap((item): (Item | Activity)[] => {
    const record = changed.get(item.id)
    // A marker of several meetings has the id of one.
    if (record === undefined || (item.count ?? 1) > 1) return [item]
    // Only lists know these.
    const { reason, distanceMeters } = item
    return record && belongs(record) ? [{ ...record, reason, distanceMeters }] : []
  })
  return [...newcomers, ...known]
}
