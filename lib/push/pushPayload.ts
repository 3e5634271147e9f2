/**
 * Pushes that the service leaves to the app to show. On their way through the delivery service their fields may end up
 * as JSON text, or one level deeper than they were sent.
 */
import type { LocalNotification } from '../device/background/notificationTypes'
import { DAY_MS, HOUR_MS } from '../durations'

export const MEETING_START_CATEGORY = 'meeting-start'
export const MEETING_CONFIRM_CATEGORY = 'meeting-confirm'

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
  // A phone that was off gets it late. Not every delivery tells when it was sent.
  const sentAtMs = Number(message.sentTime) || Date.now()
  const goodForMs = categoryId === MEETING_START_CATEGORY ? 3 * HOUR_MS : DAY_MS
  if (Date.now() - sentAtMs > goodForMs) return null
  return {
    title,
    body: typeof body === 'string' ? body : '',
    categoryIdentifier: categoryId,
    data: { ...fields, vlPresented: 1, sentAtMs },
  }
}

/** Whether this is such a push as it was delivered, not yet the notification that the app shows for it. */
export const isDataOnlyOriginal = (data: Fields): boolean => Boolean(data.vlPresent) && !data.vlPresented
