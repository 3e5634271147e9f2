/** Tells the service how far the user has read: only while they look, and each message once. */
import type { Message } from '@/lib/records'

export function createReceipts(post: (upTo: Message) => Promise<void>) {
  let loaded: Message[] = []
  let toldSeq = 0
  let isWatched = false

  /** What has come since the user left the bottom is still unread. */
  function tell(leftBottomSeq: number | null): void {
    const seen = loaded.findLast(({ seq }) => leftBottomSeq === null || seq <= leftBottomSeq)
    if (!isWatched || !seen || seen.seq <= toldSeq) return
    toldSeq = seen.seq
    post(seen).catch(() => (toldSeq = 0))
  }

  return {
    tell,
    /** Notes the messages that a load or a tail has brought. */
    note(messages: Message[]): void {
      loaded = messages
    },
    /** Whether the conversation is in front of the user. */
    setWatched(watched: boolean): void {
      isWatched = watched
    },
    isWatched: () => isWatched,
  }
}
