import { useFocusEffect } from 'expo-router'
import { useCallback, useState } from 'react'

import { api, path } from '@/lib/client/api'

/** How many notifications wait unread, counted whenever the screen gains focus. */
export function useUnreadNotifications(): number {
  const [unread, setUnread] = useState(0)
  useFocusEffect(
    useCallback(() => {
      let isLeft = false
      api.get<{ count?: number; unread?: number }>(path`/notifications/unread-count`).then(
        answer => {
          if (!isLeft) setUnread(answer.count ?? answer.unread ?? 0)
        },
        () => {},
      )
      return () => {
        isLeft = true
      }
    }, []),
  )
  return unread
}
