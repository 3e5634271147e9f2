/** Waits with an end: for stores, dialogs and steps that may never answer. */

export const delay = (ms: number): Promise<void> => new Promise(resolve => setTimeout(resolve, ms))

/** What the work gives, or `late` once `ms` have passed. The work itself goes on, its late answer is dropped. */
export async function withinTime<T, L>(work: Promise<T>, ms: number, late: L): Promise<T | L> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const limit = new Promise<L>(resolve => {
    timer = setTimeout(() => resolve(late), ms)
  })
  try {
    return await Promise.race([work, limit])
  } finally {
    clearTimeout(timer)
  }
}

/**
 * For an effect that follows typing or dragging: asks after a pause, and gives the clean-up, which calls the question
 * off or drops its answer. `ask` must not reject.
 */
export function askAfterPause<T>(pauseMs: number, ask: () => Promise<T>, onAnswer: (answer: T) => void): () => void {
  let isOutdated = false
  const timer = setTimeout(async () => {
    const answer = await ask()
    if (!isOutdated) onAnswer(answer)
  }, pauseMs)
  return () => {
    isOutdated = true
    clearTimeout(timer)
  }
}
