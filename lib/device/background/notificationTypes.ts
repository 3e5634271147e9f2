/** What a push or a local notification carries for the app; nothing in it is checked yet. */
export type NotificationData = Record<string, unknown>

/** A notification that the device makes by itself. */
export interface LocalNotification {
  title: string
  body: string
  data: NotificationData
  /** Which answer buttons it gets. */
  categoryIdentifier?: string
}

export interface NotificationResponse {
  /** The button pressed; null for a tap on the notification itself. */
  action: string | null
  data: NotificationData
  /** When the notification was sent, or made by the device. Browsers don't say. */
  sentAtMs?: number
}

export interface AnswerButton {
  id: string
  title: string
  isDestructive?: boolean
}
