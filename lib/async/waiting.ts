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
