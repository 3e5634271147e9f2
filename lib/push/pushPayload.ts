/**
 * Pushes that the service leaves to the app to show. On their way through the delivery service their fields may end up
 * as JSON text, or one level deeper than they were sent.
 */
import type { LocalNotification } from '../device/background/notificationTypes'

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** The record, also out of JSON text, or out of JSON text in JSON text. */
function readRecord(value: unknown): Fields | null {
  if (isRecord(value)) return value
  if (typeof value !== 'string') return null
  try {
    return readRecord(JSON.parse(value))
  } catch {
    return null
  }
}

/** The notification to show for what woke the task, or null when there is none to show. */
export function localFromTaskPayload(payload: unknown): LocalNotification | null {
  const message = readRecord(payload)
  // A tap on a notification wakes the task, too.
  if (!message || 'actionIdentifier' in message) return null
  const data = readRecord(message.data)
  if (!data) return null

  const fields = readRecord(data.dataString) ?? (data.vlPresent ? data : readRecord(data.body))
  if (!fields?.vlPresent) return null
  const { title, body, categoryId } = fields
  if (typeof title !== 'string' || typeof categoryId !== 'string') return null
  return {
    title,
    body: typeof body === 'string' ? body : '',
    categoryIdentifier: categoryId,
    data: { ...fields, vlPresented: 1 },
  }
}

/** Whether this is such a push as it was delivered, not yet the notification that the app shows for it. */
export const isDataOnlyOriginal = (data: Fields): boolean => Boolean(data.vlPresent) && !data.vlPresented
