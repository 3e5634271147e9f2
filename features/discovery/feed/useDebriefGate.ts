import { useFocusEffect } from 'expo-router'
import { useCallback, useState } from 'react'

import { dismissDebrief, pendingDebriefs } from '@/lib/activities/debriefs'
import { READY } from '@/lib/ready'
import type { ActivityRef } from '@/lib/records'

/** The past meeting to look back on, and whether that has to come before the next join; asked at each focus. */
export function useDebriefGate() {
  const [past, setPast] = useState<ActivityRef | null>(null)
  const [joinBlocked, setJoinBlocked] = useState(false)

  useFocusEffect(
    useCallback(() => {
      let isLeft = false
      void pendingDebriefs().then(({ suggested, blocking }) => {
        if (isLeft) return
        setPast(READY.debrief ? (suggested ?? blocking) : null)
        setJoinBlocked(!!blocking)
      })
      return () => {
        isLeft = true
      }
    }, []),
  )

  const skip = ({ id }: ActivityRef) => {
    setPast(null)
    dismissDebrief(id).catch(() => {})
  }
  return { past, joinBlocked, skip }
}

export type DebriefGate = ReturnType<typeof useDebriefGate>
