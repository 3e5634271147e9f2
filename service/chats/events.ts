/** Tells the people of a chat what happened in it. */
import type { MessageEventType, PushData } from '@/lib/records'

import { idFor } from '../core/ids'
import { sendEvent, sendPush } from '../notifications/live'
import { accountOf, basicsOf } from '../people/rules'
import type { World } from '../world'
import { addressOf, peopleIn } from './access'
import type { Chat, StoredMessage } from './records'
import { oneLine, prefsOf } from './rules'

/** Every id of a chat: that of a meeting or a community is a thread, too. */
const idsOf = (chat: Chat) => ({ threadId: idFor(`thread of ${chat.id}`), ...addressOf(chat) })

export function announce(world: World, chat: Chat, type: MessageEventType, receivers = peopleIn(world, chat)): void {
  sendEvent(world, receivers, { type, payload: idsOf(chat) })
}

/** A push without an entry in the inbox. The service's own lines push nothing. */
export function pushMessage(world: World, chat: Chat, message: StoredMessage): void {
  if (!message.senderId) return
  const { communityId, ...ids } = idsOf(chat)
  const address = communityId ? { deepLink: `vl-app://community-chat/${communityId}` } : ids
  const data: PushData = { type: 'message', ...address }
  const sender = basicsOf(world, message.senderId)
  for (const userId of peopleIn(world, chat)) {
    const { deleted, notificationSettings, blocked } = accountOf(world, userId)
    const wantsIt = !deleted && notificationSettings.messages && !prefsOf(chat, userId).muted && !blocked.has(sender.id)
    if (wantsIt && userId !== sender.id) sendPush(world, userId, sender.name, oneLine(message), data)
  }
}
