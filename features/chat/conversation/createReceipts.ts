/** Tells the service how far the user has read: only while they look, and each message once. */
import type { Message } from '@/lib/records'

export function createReceipts(post: (upTo: Message) => Promise<void>) {
  let newest: Message | undefined
  let toldSeq = 0
  let isWatched = false

  function tell(): void {
    if (!isWatched || !newest || newest.seq <= toldSeq) return
    toldSeq = newest.seq
    post(newest).catch(() => (toldSeq = 0))
  }

  return {
    tell,
    /** Notes the newest of the messages that a load or a tail has brought. */
    note(messages: Message[]): void {
      newest = messages.at(-1)
    },
    /** Whether the conversation is in front of the user. */
    setWatched(watched: boolean): void {
      isWatched = watched
    },
    isWatched: () => isWatched,
  }
}
