/** The activity of a page: loaded when the page opens, and again whenever it may have changed. */
import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useRef, useState } from 'react'

import { subscribeWs } from '@/lib/client/liveUpdates'
import { useRefetchOnResume } from '@/lib/client/network'
import type { Activity } from '@/lib/records'
import { useAuth } from '@/lib/account/session'

import { getActivity } from '../api'
import { activityLoadFailure, type LoadFailure } from '../texts'

export type ActivityPage =
  | { state: 'loading' }
  | { state: 'failed'; failure: LoadFailure }
  /** From now on a failed load changes nothing. */
  | { state: 'ready'; activity: Activity; loadedAt: number }

interface LoadedActivity {
  page: ActivityPage
  load: () => Promise<void>
}

export function useActivity(id: string, changes = 0): LoadedActivity {
  const userId = useAuth().user?.id
  const [page, setPage] = useState<ActivityPage>({ state: 'loading' })
  const loads = useRef({ begun: 0, shown: 0 })

  const load = useCallback(() => {
    const thisLoad = ++loads.current.begun
    const show = (activity: Activity) => {
      // A slow answer from before a join would take the join back.
      if (thisLoad < loads.current.shown) return
      loads.current.shown = thisLoad
      setPage({ state: 'ready', activity, loadedAt: Date.now() })
    }
    const fail = (error: unknown) =>
      setPage(last => (last.state === 'ready' ? last : { state: 'failed', failure: activityLoadFailure(error) }))
    return getActivity(id).then(show, fail)
  }, [id])

  useEffect(() => void load(), [load, userId, changes])

  const wasFocused = useRef(false)
  useFocusEffect(
    useCallback(() => {
      if (wasFocused.current) void load()
      wasFocused.current = true
    }, [load]),
  )

  useRefetchOnResume(load)

  useEffect(
    () =>
      subscribeWs((type, payload) => {
        if (type === 'notification.created' && payload?.notification?.data?.activityId === id) void load()
      }),
    [id, load],
  )

  return { page, load }
}
