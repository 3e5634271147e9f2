/** Tells the people of a chat what happened in it. */
import type { MessageEventType, PushData } from '@/lib/records'

import { sendEvent, sendPush } from '../notifications/live'
import { accountOf, basicsOf } from '../people/rules'
import type { World } from '../world'
import { addressOf, peopleIn } from './access'
import type { Chat, StoredMessage } from './records'
import { oneLine, prefsOf } from './rules'

export function announce(
  world: World,
  chat: Chat,
  type: MessageEventType,
  { id, seq }: StoredMessage,
  receivers = peopleIn(world, chat),
): void {
  sendEvent(world, receivers, { type, payload: { ...addressOf(chat), messageId: id, seq } })
}

/** A push without an entry in the inbox. The service's own lines push nothing. */
export function pushMessage(world: World, chat: Chat, message: StoredMessage): void {
  if (!message.senderId) return
  const { communityId, ...address } = addressOf(chat)
  const data: PushData = { type: 'message', ...address }
  if (communityId) data.deepLink = `vl-app://community-chat/${communityId}`
  const sender = basicsOf(world, message.senderId)
  for (const userId of peopleIn(world, chat)) {
    const { deleted, notificationSettings } = accountOf(world, userId)
    const wantsIt = !deleted && notificationSettings.messages && !prefsOf(chat, userId).muted
    if (wantsIt && userId !== sender.id) sendPush(world, userId, sender.name, oneLine(message), data)
  }
}
