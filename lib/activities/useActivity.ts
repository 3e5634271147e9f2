/** The activity of a page: loaded when the page opens, and again whenever it may have changed. */
import { useEffect } from 'react'

import { useAuth } from '../account/session'
import { type Loaded, useLoad } from '../async/useLoad'
import { isGoneOrClosed } from '../client/api'
import type { Activity } from '../records'
import { getActivity } from './api'

type ActivityLoad = Loaded<Activity>
export type ReadyActivity = ActivityLoad & { state: 'ready' }

type Reader = (activityId: string, record: Activity | null) => void

const readers = new Set<Reader>()

/**
 * Hears of each record that a page shows, null for one that is gone, until the answered function is called. Lists follow
 * it: strangers are told of no changes.
 */
export function onActivityRead(reader: Reader): () => void {
  readers.add(reader)
  return () => void readers.delete(reader)
}

export function useActivity(id: string): ActivityLoad {
  const userId = useAuth().user?.id
  const page = useLoad(() => getActivity(id), [id, userId, 'gap'], { onFocus: true })

  const { data, error } = page
  const record = isGoneOrClosed(error) ? null : data
  useEffect(() => {
    if (record !== undefined) readers.forEach(tell => tell(id, record))
  }, [id, record])

  return page
}
