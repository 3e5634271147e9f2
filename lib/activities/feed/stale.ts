/** Whether the feed no longer matches what the user has done elsewhere. */
import { noteChange, onWrite } from '../../client/changes'

let stale = false

/** The feed loads anew at once, or when it is next focused. */
export function markFeedStale(): void {
  stale = true
  noteChange('/feed')
}

export const consumeFeedStale = (): boolean => {
  const wasStale = stale
  stale = false
  return wasStale
}

/**
 * A new, edited or deleted meeting, and a blocked person. A load takes the feed back to its first page, so it does so for
 * these alone: of any other change it reads the one meeting.
 */
const LOADED_ANEW = /^\/(activities(\/[^/]+(\/(series|waitlist-clone))?)?|me\/blocks\/[^/]+)$/

// Runs once the feed first asks, and before that there is nothing to be out of date.
onWrite(({ path }) => LOADED_ANEW.test(path) && markFeedStale())
