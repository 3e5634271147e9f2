/** Whether the feed no longer matches what the user has done elsewhere. */
import { onWrite, type Write } from '../../client/changes'

let stale = false
const listeners = new Set<() => void>()

/** The feed reloads at once, or when it is next focused. */
export const markFeedStale = (): void => {
  stale = true
  // After the change that the caller is in the middle of.
  for (const listener of listeners) queueMicrotask(listener)
}

/** Calls back at each mark, until the returned function is called. */
export function watchFeedStale(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export const consumeFeedStale = (): boolean => {
  const wasStale = stale
  stale = false
  return wasStale
}

// ───────────── The user's own changes ─────────────

const shownByCard = new Set<string>()

/** For a press on a card of the feed, which shows by itself what it changes. */
export async function changeOnCard<T>(activityId: string, change: () => Promise<T>): Promise<T> {
  shownByCard.add(activityId)
  try {
    return await change()
  } finally {
    shownByCard.delete(activityId)
  }
}

/** A reload takes the feed back to its first page, so it does so for these alone. */
const SHOWN = [
  /^\/activities$/,
  /^\/activities\/([^/]+)(\/(cancel|confirm|join|leave|plus-one|series|waitlist-clone))?$/,
  /^\/activities\/[^/]+\/members\/[^/]+\/(approve|reject)$/,
  /^\/me\/blocks\/[^/]+$/,
]

function changesFeed({ path }: Write): boolean {
  const match = SHOWN.map(shown => shown.exec(path)).find(Boolean)
  return !!match && !shownByCard.has(match[1] ?? '')
}

// Runs once the feed first asks, and before that there is nothing to be out of date.
onWrite(write => changesFeed(write) && markFeedStale())
