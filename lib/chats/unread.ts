/** How many messages wait unread in the user's direct chats and meeting chats: the number on the chat tab. */
import { usePathname } from 'expo-router'
import { useEffect, useState } from 'react'

import { useAuth } from '../account/session'
import { useLatest } from '../async/useLatest'
import { useLoad } from '../async/useLoad'
import { api } from '../client/api'
import type { LivePayload } from '../client/liveUpdates'
import { syncAppBadge } from '../push/appBadge'
import { DIRECT_CHATS, listRows, MEETING_CHATS, watchChatLists } from './lists'

/** Whether a route shows a conversation. */
const isChatRoute = (route: string | undefined): boolean =>
  route !== undefined && /^\/(thread|activity-chat|community-chat)\//.test(route)

/** Whether the user has just left a conversation, and with it read messages. */
export const chatUnreadRecountOnPath = (previous: string | undefined, current: string): boolean =>
  previous !== current && isChatRoute(previous)

/** Fails with either list: a 0 takes messages out of the shade on Android. */
export async function fetchChatUnread(get: Parameters<typeof listRows>[1]): Promise<number> {
  const lists = await Promise.all([DIRECT_CHATS, MEETING_CHATS].map(list => listRows(list, get)))
  return lists.flat().reduce((sum, { unread = 0 }) => sum + unread, 0)
}

/** The signed-in user's count; every new one goes to the app's icon, too. */
export function useChatUnread(): number {
  const isSignedIn = useAuth().status === 'signedIn'
  const pathname = usePathname()
  const [last, setLast] = useState({ pathname, recounts: 0 })
  if (last.pathname !== pathname) {
    // The list loads whenever it opens, and both share the answers.
    const countsAgain = pathname === '/chat' || chatUnreadRecountOnPath(last.pathname, pathname)
    setLast({ pathname, recounts: last.recounts + Number(countsAgain) })
  }

  const { data: count = 0, reload } = useLoad(() => fetchChatUnread(api.get), [isSignedIn], {
    enabled: isSignedIn,
    onResume: true,
    follows: last.recounts,
    hears: ['chats'],
    onLoaded: syncAppBadge,
  })
  // What comes into the open chat is read there, and those of communities don't count.
  const concerns = useLatest(({ threadId, activityId, communityId }: LivePayload) => {
    const isOpen = isChatRoute(pathname) && [threadId, activityId].some(id => pathname.endsWith(`/${id}`))
    return !communityId && !isOpen
  })
  useEffect(() => (isSignedIn ? watchChatLists(reload, concerns) : undefined), [isSignedIn, reload, concerns])
  return count
}
