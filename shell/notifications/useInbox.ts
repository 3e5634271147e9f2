/** The notifications of the inbox. Each reading tells the service that the user has seen them. */
import { useNavigation } from 'expo-router'
import { useState } from 'react'

import { readings } from '@/lib/activities/known'
import { hasSeat, listMyNext, myNext } from '@/lib/activities/mine'
import { useWhileFocused } from '@/lib/async/focus'
import { useStore } from '@/lib/async/store'
import { isAppActive } from '@/lib/async/useAppActive'
import { useLoad, usePull } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { noteNews } from '@/lib/client/changes'
import { subscribeWs } from '@/lib/client/liveUpdates'
import { getNotifications, markAllRead } from '@/lib/notifications/api'
import { loadCircle } from '@/lib/people/circle'
import type { Notification } from '@/lib/records'

import { asksToCome, circleRequestId, isSettled, meetingOf, notificationActivityId, rememberUnread } from './rules'

/** The circle requests that still wait for an answer. */
const loadOpenRequests = async (): Promise<Set<string>> => new Set((await loadCircle()).incoming.map(({ id }) => id))

export function useInbox() {
  const navigation = useNavigation()
  /** Everything that was unread since the inbox was opened. */
  const [newIds, setNewIds] = useState<ReadonlySet<string>>(new Set())
  const openRequests = useLoad(loadOpenRequests, [], { onFocus: true })
  useLoad(listMyNext, [], { onFocus: true, hears: ['activities'] })
  // Those kept on the phone count until then: answers that show late move the rows beneath them.
  const mine = myNext(useStore(readings))
  const now = useNow()
  const inbox = useLoad(getNotifications, [], {
    onFocus: true,
    onLoaded: items => {
      setNewIds(known => rememberUnread(known, items))
      // The seat may be newer than what is known of the user's meetings, or one was changed while the app was away.
      for (const item of items) {
        const concernsMine = asksToCome(item) || meetingOf(item, myNext())
        if (item.read === false && concernsMine) noteNews({ activityId: notificationActivityId(item) })
      }
      // What comes after the user has left the inbox, or put the phone away, was seen by nobody.
      if (navigation.isFocused() && isAppActive()) markAllRead().catch(() => {})
    },
  })

  const reload = () => {
    void openRequests.reload()
    return inbox.reload()
  }
  const pull = usePull(reload)
  useWhileFocused(() =>
    subscribeWs(type => type === 'notification.created' && reload(), { onOpen: isBack => isBack && reload() }),
  )

  return {
    loading: inbox.state === 'loading',
    /** The last load failed. */
    failed: inbox.error !== undefined,
    items: inbox.data ?? [],
    isNew: ({ id, read }: Notification) => read === false || newIds.has(id),
    isAnsweredElsewhere: (item: Notification) => {
      const requestId = circleRequestId(item)
      // What was loaded earlier says nothing of a question that has come since.
      if (requestId) return !openRequests.error && openRequests.data?.has(requestId) === false
      return isSettled(item, mine, hasSeat, now)
    },
    /** One of the user's own to come. */
    meetingOf: (item: Notification) => meetingOf(item, mine),
    pull,
    retry: () => {
      void openRequests.reload()
      void inbox.retry()
    },
    remove: (id: string) => inbox.update(items => items.filter(item => item.id !== id)),
  }
}
