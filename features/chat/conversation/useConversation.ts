import { useEffect, useState, useSyncExternalStore } from 'react'

import { useAuth } from '@/lib/account/session'
import { useWhileFocused } from '@/lib/async/focus'
import { useAppActive } from '@/lib/async/useAppActive'
import { useRetry } from '@/lib/async/useRetry'
import type { ChatCalls } from '@/lib/chats/api'
import { announceChatRead } from '@/lib/chats/lists'
import { subscribeWs } from '@/lib/client/liveUpdates'
import { useRefetchOnResume } from '@/lib/client/network'

import { createConversation } from './createConversation'

/** The conversation of a screen, for the screen's whole life: another chat needs another screen. */
export function useConversation(calls: ChatCalls, asPane: boolean) {
  const userId = useAuth().user?.id
  const isAppActive = useAppActive()
  const [conversation] = useState(() =>
    createConversation({
      ...calls,
      userId,
      // A chat that has a screen of its own is counted again when that is left.
      onRead: isWatched => (asPane || !isWatched) && announceChatRead(calls.match),
    }),
  )

  useEffect(() => conversation.open(), [conversation])
  useEffect(() => subscribeWs(conversation.hear, { onOpen: conversation.reconnect }), [conversation])
  useRefetchOnResume(conversation.load)
  useWhileFocused(() => {
    conversation.setWatched(true)
    return () => conversation.setWatched(false)
  }, isAppActive)

  const view = useSyncExternalStore(conversation.watch, conversation.read)
  useRetry(conversation.load, view.isBehind)
  return [view, conversation] as const
}
