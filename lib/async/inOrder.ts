/**
 * A queue for work that must not overlap: each piece starts once the one before it has ended,
 * however that ended. The caller gets the result or the failure of its own piece.
 */
export function createQueue(): <T>(work: () => Promise<T>) => Promise<T> {
  let last: Promise<unknown> = Promise.resolve()

  return work => {
    const result = last.then(work)
    last = result.catch(() => {})
    return result
  }
}
