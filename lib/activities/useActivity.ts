/** The activity of a page: loaded when the page opens, and again whenever it may have changed. */
import { useEffect } from 'react'

import { useAuth } from '../account/session'
import { type Loaded, useLoad } from '../async/useLoad'
import { subscribeWs } from '../client/liveUpdates'
import type { Activity } from '../records'
import { getActivity } from './api'

type ActivityLoad = Loaded<Activity>
export type ReadyActivity = ActivityLoad & { state: 'ready' }

export function useActivity(id: string): ActivityLoad {
  const userId = useAuth().user?.id
  const page = useLoad(() => getActivity(id), [id], {
    onFocus: true,
    onResume: true,
    revision: userId,
  })

  const { reload } = page
  useEffect(
    () =>
      subscribeWs(
        (type, payload) => {
          if (type === 'notification.created' && payload?.notification?.data?.activityId === id) void reload()
        },
        { onOpen: isBack => isBack && reload() },
      ),
    [id, reload],
  )

  return page
}
