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

import { useStore } from '../async/store'
import { useLoad } from '../async/useLoad'
import { nextMoment } from '../client/requests'
import type { Activity, MapMarker } from '../records'
import { readChanged, readings } from './known'
import './mine'

/** By id; null for one that is gone. */
type Changed = ReadonlyMap<string, Activity | null>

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
