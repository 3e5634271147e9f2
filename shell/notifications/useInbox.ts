/** The notifications of the inbox. Each reading tells the service that the user has seen them. */
import { useFocusEffect, useNavigation } from 'expo-router'
import { useCallback, useState } from 'react'

import { loadCircle } from '@/lib/social/circle'
import { subscribeWs } from '@/lib/client/liveUpdates'
import type { Notification } from '@/lib/records'

import { getNotifications, markAllRead } from './api'
import { circleRequestId, rememberUnread } from './rules'

export function useInbox() {
  const navigation = useNavigation()
  const [phase, setPhase] = useState<'loading' | 'ready' | 'failed'>('loading')
  const [items, setItems] = useState<Notification[]>([])
  /** Everything that was unread since the inbox was opened. */
  const [newIds, setNewIds] = useState<ReadonlySet<string>>(new Set())
  /** The circle requests that still wait for an answer; undefined while that isn't known. */
  const [openRequests, setOpenRequests] = useState<ReadonlySet<string>>()

  const load = useCallback(async () => {
    loadCircle().then(
      ({ incoming }) => setOpenRequests(new Set(incoming.map(({ id }) => id))),
      () => {},
    )
    try {
      const list = await getNotifications()
      setItems(list)
      setNewIds(known => rememberUnread(known, list))
      setPhase('ready')
      // What comes after the user has left was seen by nobody.
      if (navigation.isFocused()) markAllRead().catch(() => {})
    } catch {
      setPhase('failed')
    }
  }, [navigation])

  useFocusEffect(
    useCallback(() => {
      void load()
      return subscribeWs(type => {
        if (type === 'notification.created') void load()
      })
    }, [load]),
  )

  return {
    phase,
    items,
    isNew: ({ id, read }: Notification) => read === false || newIds.has(id),
    isAnsweredElsewhere: (item: Notification) => {
      const requestId = circleRequestId(item)
      return requestId !== undefined && openRequests?.has(requestId) === false
    },
    load,
    retry: () => {
      setPhase('loading')
      void load()
    },
    remove: (id: string) => setItems(list => list.filter(item => item.id !== id)),
  }
}
