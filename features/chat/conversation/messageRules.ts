/** What is true of a single message, and the temporary one that stands for a text which the service doesn't have yet. */
import type { Message } from '@/lib/records'

import type { OutboxEntry } from './storage'

const TEMPORARY = 'tmp-'

export const isTemporary = ({ id }: Message): boolean => id.startsWith(TEMPORARY)

export const isMine = ({ mine, senderId }: Message, userId?: string): boolean => mine ?? senderId === userId

/** Stays the same when the service's message takes the place of a temporary one. */
export const keyOf = ({ clientMessageId, id }: Message): string => clientMessageId ?? id

/** What stands for a message in a quote. */
export const gistOf = ({ poll, text, imageUrl }: Partial<Pick<Message, 'poll' | 'text' | 'imageUrl'>>): string =>
  poll?.question || text || (imageUrl ? 'Фото' : '')

/** What a screen reader calls a message: the eye tells by side and colour who wrote it. */
export function spokenOf(message: Message, mine: boolean): string {
  const author = mine ? 'Вы' : message.senderName
  return author ? `${author}: ${gistOf(message)}` : gistOf(message)
}

export const temporaryMessage = (entry: OutboxEntry, status: 'sending' | 'failed', senderId = 'me'): Message => ({
  ...entry,
  id: TEMPORARY + entry.clientMessageId,
  seq: Number.MAX_SAFE_INTEGER,
  senderId,
  mine: true,
  status,
  imageUrl: null,
  editedAt: null,
})
