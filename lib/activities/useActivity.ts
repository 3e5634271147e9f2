/** The activity of a page: loaded when the page opens, and again whenever it may have changed. */
import { useEffect, useState } from 'react'

import { useAuth } from '../account/session'
import { type Loaded, useLoad } from '../async/useLoad'
import { isGoneOrClosed } from '../client/api'
import { nextMoment } from '../client/requests'
import type { Activity } from '../records'
import { getActivity } from './api'
import { noteRead } from './known'
import './mine'

type ActivityLoad = Loaded<Activity> & {
  /** The service has refused it, and has shown nothing since. */
  isGone: boolean
}
export type ReadyActivity = ActivityLoad & { state: 'ready' }

export function useActivity(id: string): ActivityLoad {
  const userId = useAuth().user?.id
  const [refusedAt, setRefusedAt] = useState(0)

  const load = async () => {
    const moment = nextMoment()
    try {
      return await getActivity(id)
    } catch (error) {
      // It counts however late it comes, and whatever fails after it.
      if (isGoneOrClosed(error)) setRefusedAt(moment)
      throw error
    }
  }
  const page = useLoad(load, [id, userId], { onFocus: true, hears: ['gap'] })

  const { data, askedAt = 0, error } = page
  const isGone = error !== undefined && refusedAt > askedAt
  useEffect(() => {
    if (isGone) noteRead(id, null)
    else if (data) noteRead(id, data, askedAt)
  }, [id, data, askedAt, isGone])

  return { ...page, isGone }
}
