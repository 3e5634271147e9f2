import { type Href, useRouter } from 'expo-router'

import { resolveDirectThreadId } from '@/lib/chats/history'
import type { Notification } from '@/lib/records'
import { useStillOpen } from '@/ui/screen/useStillOpen'

import { notificationTarget, type Target } from './rules'

async function routeTo(target: Target): Promise<Href | null> {
  if ('route' in target) return target.route
  const threadId = await resolveDirectThreadId(target.chatWith).catch(() => null)
  return threadId ? `/thread/${encodeURIComponent(threadId)}` : null
}

/** Gives the function that opens what a notification is about. */
export function useOpenNotification(): (item: Notification) => Promise<void> {
  const router = useRouter()
  const isStillOpen = useStillOpen()
  return async item => {
    const target = notificationTarget(item)
    const route = target && (await routeTo(target))
    // Whoever has left the inbox meanwhile stays where they are.
    if (route && isStillOpen()) router.push(route)
  }
}
