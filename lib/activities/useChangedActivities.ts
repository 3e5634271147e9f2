/**
 * What has become of single activities since a long list came: those that have changed are read by themselves, for the
 * list may have thousands. What their pages show counts, too: strangers are told of no changes.
 *
 * New meetings and blocked people take the whole list: it names 'feed' in its key.
 *
 *   const changed = useChangedActivities()
 *   const shown = renewed(list.data, changed.since(list.askedAt), isShown)
 */
import { useEffect, useRef, useState } from 'react'

import { useLatest } from '../async/useLatest'
import { useLoad } from '../async/useLoad'
import { withoutKnown } from '../async/usePages'
import { isGoneOrClosed } from '../client/api'
import { changedSince, changesSoFar } from '../client/changes'
import type { Activity, MapMarker } from '../records'
import { getActivity } from './api'
import './feed/stale'
import { onActivityRead } from './useActivity'

/** By id; null for one that is gone. */
type Changed = ReadonlyMap<string, Activity | null>

interface Reading {
  record: Activity | null
  readAt: number
}

export type ChangedActivities = ReturnType<typeof useChangedActivities>

export function useChangedActivities() {
  const [readings, setReadings] = useState<ReadonlyMap<string, Reading>>(new Map())
  const known = useRef(changesSoFar())

  const note = useLatest((id: string, record: Activity | null, readAt: number = Date.now()) =>
    // An answer from before a join would take the join back.
    setReadings(former =>
      (former.get(id)?.readAt ?? 0) > readAt ? former : new Map(former).set(id, { record, readAt }),
    ),
  )
  useEffect(() => onActivityRead(note), [note])

  const readChanged = async () => {
    const readAt = Date.now()
    const upTo = changesSoFar()
    const read = async (id: string) => {
      const record = await getActivity(id).catch(error => {
        if (isGoneOrClosed(error)) return null
        throw error
      })
      note(id, record, readAt)
    }
    await Promise.all(changedSince(known.current, 'activities').map(read))
    known.current = upTo
  }
  useLoad(readChanged, ['activities'])

  return {
    note,
    /** Those that were read after a list was asked for. */
    since: (askedAt = 0): Changed =>
      new Map([...readings].flatMap(([id, { record, readAt }]) => (readAt < askedAt ? [] : [[id, record]]))),
  }
}

/** The list as it is now, without those that are gone or don't belong to it any more. */
export const renewed = <Item extends MapMarker & Pick<Activity, 'distanceMeters'>>(
  items: Item[],
  changed: Changed,
  belongs: (activity: Activity) => boolean,
) =>
  items.flatMap((item): (Item | Activity)[] => {
    const record = changed.get(item.id)
    // A marker of several meetings has the id of one.
    if (record === undefined || (item.count ?? 1) > 1) return [item]
    return record && belongs(record) ? [{ ...record, distanceMeters: item.distanceMeters }] : []
  })

/** The same for a list of the user's own, which others may have come to. */
export function renewedOwn(own: Activity[], changed: Changed, belongs: (activity: Activity) => boolean): Activity[] {
  const known = [...changed.values()].filter(record => record !== null)
  return [...withoutKnown(known, own).filter(belongs), ...renewed(own, changed, belongs)]
}
