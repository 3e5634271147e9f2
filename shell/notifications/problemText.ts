import { isUnanswered } from '@/lib/client/api'
import { NO_CONNECTION, problemMessage } from '@/lib/client/problems'

/** What to tell of a failed call: no connection, the service's own reason, or the fallback. */
export function problemText(error: unknown, fallback: string): string {
  if (isUnanswered(error)) return NO_CONNECTION
  return problemMessage(error) || fallback
}
