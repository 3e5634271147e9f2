import type { Message } from '@/lib/records'
import type { Anchor } from '@/ui/messages/menuPlacement'

/** What a row asks of its screen. One object for all rows: while it stays the same, none is redrawn. */
export interface RowActions {
  openMenu: (message: Message, anchor: Anchor | null) => void
  reply: (message: Message) => void
  /** Adds the message to the selection, or takes it out. */
  toggle: (message: Message) => void
  react: (message: Message, emoji: string) => Promise<void>
  vote: (message: Message, optionIds: string[]) => Promise<void>
  /** Sends a failed text once more. */
  resend: (message: Message) => unknown
}

/** What it asks of the list around it. */
export interface ListActions {
  openPhoto: (url: string) => void
  jumpTo: (messageId: string) => void
}
