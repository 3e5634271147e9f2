/** How many messages wait unread in the user's direct chats and meeting chats: the number on the chat tab. */
import { usePathname } from 'expo-router'
import { useEffect, useReducer, useRef, useState } from 'react'

import { onDeviceWipe } from '../account/deviceWipe'
import { useAuth } from '../account/session'
import { isAppActive } from '../async/useAppActive'
import { useRetry } from '../async/useRetry'
import { listFrom, type ListAnswer } from '../client/answers'
import { api, type ApiPath, isRefusal, path } from '../client/api'
import { subscribeWs } from '../client/liveUpdates'
import { watchResume } from '../client/network'
import { onNotificationReceived } from '../device/background/notifications'
import type { NotificationData } from '../device/background/notificationTypes'
import { syncAppBadge } from '../push/appBadge'
import type { ChatAddress, ChatRowBase } from '../records'

type ChatList = ListAnswer<ChatRowBase, 'threads'>

/** Whether a route shows a conversation. */
export const isChatRoute = (route: string | undefined): boolean =>
  route !== undefined && /^\/(thread|activity-chat|community-chat)\//.test(route)

/** Whether the user has just left a conversation, and with it read messages. */
export const chatUnreadRecountOnPath = (previous: string | undefined, current: string): boolean =>
  previous !== current && isChatRoute(previous)

export const isChatMessagePush = (data: NotificationData): boolean => data.type === 'message'

let counting: Promise<number> | undefined

onDeviceWipe(() => (counting = undefined))

async function countUnread(get: (target: ApiPath) => Promise<ChatList>): Promise<number> {
  const lists = await Promise.all([path`/threads`, path`/threads/activities`].map(list => get(list)))
  return lists.flatMap(list => listFrom(list, 'threads')).reduce((sum, { unread = 0 }) => sum + unread, 0)
}

/** Calls at the same time share one count. Fails with either list: a 0 takes all notifications off Android. */
export const fetchChatUnread = (get: (target: ApiPath) => Promise<ChatList>): Promise<number> =>
  (counting ??= countUnread(get).finally(() => {
    counting = undefined
  }))

const readListeners = new Set<(chat: ChatAddress) => void>()

/** Hears of chats read in the pane beside the list, where no path changes, until the answered function is called. */
export function onChatRead(listener: (chat: ChatAddress) => void): () => void {
  readListeners.add(listener)
  return () => readListeners.delete(listener)
}

const CHANGING_ROWS = ['message.created', 'message.updated', 'message.deleted']

/** Hears whenever the lists of chats may have changed at the service, until the answered function is called. */
export const watchChatLists = (listener: () => void): (() => void) =>
  subscribeWs(type => CHANGING_ROWS.includes(type) && listener(), { onOpen: isBack => isBack && listener() })

export function announceChatRead(chat: ChatAddress): void {
  // A count under way still includes the chat.
  counting = undefined
  readListeners.forEach(listener => listener(chat))
}

/** The signed-in user's count; every new one goes to the app's icon, too. */
export function useChatUnread(): number {
  const isSignedIn = useAuth().status === 'signedIn'
  const pathname = usePathname()
  const previousPath = useRef<string>(undefined)
  const [count, setCount] = useState(0)
  const [round, countAgain] = useReducer((last: number) => last + 1, 0)
  const [isBehind, setIsBehind] = useState(false)
  useRetry(countAgain, isBehind)

  // Pushes don't tell of everything: browsers get none, and muted chats send none, though they count.
  useEffect(() => {
    if (!isSignedIn) return
    return watchChatLists(() => {
      // A count under way may not know of it yet.
      counting = undefined
      countAgain()
    })
  }, [isSignedIn])

  useEffect(() => {
    const stopWatching = watchResume(countAgain)
    const stopListening = onNotificationReceived(data => {
      if (isChatMessagePush(data) && isAppActive()) countAgain()
    })
    const stopHearingOfReads = onChatRead(countAgain)
    return () => {
      stopWatching()
      stopHearingOfReads()
      stopListening()
    }
  }, [])

  useEffect(() => {
    if (chatUnreadRecountOnPath(previousPath.current, pathname)) countAgain()
    previousPath.current = pathname
  }, [pathname])

  useEffect(() => {
    if (!isSignedIn) return
    let isLatest = true
    fetchChatUnread(api.get).then(
      total => {
        if (!isLatest) return
        setIsBehind(false)
        setCount(total)
        syncAppBadge(total)
      },
      error => isLatest && setIsBehind(!isRefusal(error)),
    )
    return () => {
      isLatest = false
    }
  }, [isSignedIn, round])

  return isSignedIn ? count : 0
}
