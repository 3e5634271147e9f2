/** What the user does to messages that the service holds: an edit and a deletion show at once, and are undone if they fail. */
import type { ChatCalls } from '@/lib/chats/api'
import { ifAnswered } from '@/lib/client/whatBecameOf'
import type { Message } from '@/lib/records'

import type { Reader } from './createReader'

type Calls = Pick<ChatCalls, 'editMessage' | 'deleteMessage'>

export const createChanges = (reader: Reader, { editMessage, deleteMessage }: Calls) => ({
  /** Shows what the service answers to a reaction or a vote, or what has become of it. Rejects as `ask` does. */
  async showAnswer(id: string, ask: () => Promise<Partial<Message>>): Promise<void> {
    const shown = reader.find(id)
    let isLatest = false
    try {
      const answer = await ask()
      // What was read meanwhile may have known of later reactions and votes.
      isLatest = reader.find(id) === shown
      reader.change(id, answer)
    } finally {
      if (!isLatest) await ifAnswered(reader.load())
    }
  },

  /** Rejects once it is undone. */
  async edit({ id }: Message, text: string): Promise<void> {
    const former = reader.find(id)
    reader.change(id, { text, editedAt: new Date().toISOString() })
    const shown = reader.find(id)
    try {
      await editMessage?.(id, text)
      void reader.load()
    } catch (error) {
      await ifAnswered(reader.load())
      // Without an answer, what stands there is still what was only tried, with an `editedAt` that `former` may lack.
      if (former && reader.find(id) === shown) reader.change(id, { ...former, editedAt: former.editedAt ?? null })
      if (reader.find(id)?.text !== text) throw error
    }
  },

  /** Rejects once it is undone. */
  async remove(id: string): Promise<void> {
    const message = reader.find(id)
    reader.setDeleted(id, true)
    try {
      await deleteMessage?.(id)
    } catch (error) {
      await ifAnswered(reader.load())
      if (message && reader.isGone(message)) return
      reader.setDeleted(id, false)
      throw error
    }
  },

  /** One after another; those that fail stay. */
  async removeAll(ids: string[]): Promise<void> {
    for (const id of ids) {
      await deleteMessage?.(id).then(
        () => reader.setDeleted(id, true),
        () => {},
      )
    }
    void reader.load()
  },
})
