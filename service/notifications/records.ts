/** What the service remembers of inboxes, pushes and open sockets. */
import type { WebSocket } from 'ws'

import type { DataOnlyPush, Notification, PushData, PushTokenWrite } from '@/lib/records'

export interface InboxEntry extends Notification {
  userId: string
  read: boolean
}

interface PushToken extends PushTokenWrite {
  userId: string
}

interface SentPush {
  userId: string
  title: string
  body: string
  data: PushData | DataOnlyPush
}

export interface OpenSocket {
  socket: WebSocket
  userId: string
  /** The session that opened it: it hears nothing after that has ended. */
  session: string
  /** How this client writes the service's address. */
  origin: string
}

export const notificationRecords = () => ({
  /** Newest first. */
  inbox: [] as InboxEntry[],
  pushTokens: new Map<string, PushToken>(),
  pushes: [] as SentPush[],
})
