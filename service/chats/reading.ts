/** What readers do with a message: they read it, react to it, vote in it. */
import { found, invalid, Refusal } from '../core/refusals'
import type { World } from '../world'
import { peopleIn } from './access'
import { announce } from './events'
import type { Chat, StoredMessage, StoredPoll } from './records'
import { setPrefs, unreadIn } from './rules'

export function markRead(world: World, chat: Chat, readerId: string, upToSeq: number): void {
  const justRead = unreadIn(chat, readerId).filter(({ seq }) => seq <= upToSeq)
  // Receipts overtake each other, and none may cover what isn't written yet.
  chat.readUpTo.set(readerId, Math.max(chat.readUpTo.get(readerId) ?? 0, Math.min(upToSeq, chat.lastSeq)))
  setPrefs(chat, readerId, { unreadMark: false })

  const authors = peopleIn(world, chat).filter(id => justRead.some(({ senderId }) => senderId === id))
  announce(world, chat, 'message.read', authors)
}

/** Another emoji replaces the earlier one, the same one takes it back. */
export function react(world: World, chat: Chat, message: StoredMessage, userId: string, emoji: string): void {
  if (message.reactions.get(userId) === emoji) message.reactions.delete(userId)
  else message.reactions.set(userId, emoji)
  announce(world, chat, 'message.reacted')
}

/** It replaces the person's earlier vote. */
export function vote(
  world: World,
  chat: Chat,
  message: StoredMessage,
  userId: string,
  optionIds: string[],
): StoredPoll {
  const poll = found(message.poll, 'В этом сообщении нет опроса')
  const chosen = [...new Set(optionIds)]
  if (poll.closed) throw new Refusal(409, 'POLL_CLOSED', 'Опрос уже завершён')
  if (chosen.length > 1 && !poll.multiple) throw invalid('Здесь можно выбрать только один ответ')
  if (!chosen.every(id => poll.options.some(option => option.id === id))) throw invalid('Такого ответа в опросе нет')
  poll.votes.set(userId, chosen)
  announce(world, chat, 'message.voted')
  return poll
}
