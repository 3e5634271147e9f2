/** The activity of a page: loaded when the page opens, and again whenever it may have changed. */
import { useEffect } from 'react'

import { useAuth } from '../account/session'
import { type Loaded, useLoad } from '../async/useLoad'
import { isGoneOrClosed } from '../client/api'
import type { Activity } from '../records'
import { getActivity } from './api'
import { noteRead } from './known'

type ActivityLoad = Loaded<Activity>
export type ReadyActivity = ActivityLoad & { state: 'ready' }

export function useActivity(id: string): ActivityLoad {
  const userId = useAuth().user?.id
  const page = useLoad(() => getActivity(id), [id, userId], { onFocus: true, hears: ['gap'] })

  const { data, askedAt, error } = page
  const isGone = isGoneOrClosed(error)
  useEffect(() => {
    if (isGone) noteRead(id, null)
    else if (data) noteRead(id, data, askedAt)
  }, [id, data, askedAt, isGone])

  return page
}
