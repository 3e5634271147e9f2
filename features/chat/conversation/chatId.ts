/*
 * Turns an address, which names the chat by one of three fields, into a kind with an id, and that
 * into a single string.
 */
import type { ChatAddress, ChatKind } from '@/lib/records'

export interface ChatId {
  kind: ChatKind
  id: string
}

/**
 * The thread is looked at first, and the community is what remains.
 */
export function chatIdOf({ threadId, activityId, communityId }: ChatAddress): ChatId {
  if (threadId !== undefined) return { kind: 'direct', id: threadId }
  return activityId !== undefined ? { kind: 'activity', id: activityId } : { kind: 'community', id: communityId }
}

/** Chats of different kinds may have the same id. */
export const identityOf = ({ kind, id }: ChatId): string => `${kind}:${id}`
