/**
 * What to store of a user's note. `stored` may be a co-author's by now, which the user has never read: it stays, and
 * the own one goes below it.
 */
export function mergedNote(own: string | null, stored: string | null, isKnown: boolean): string | null {
  if (isKnown || !stored) return own
  // A former try may have arrived.
  const isIn = !own || stored === own || stored.endsWith(`\n${own}`)
  return isIn ? stored : `${stored}\n${own}`
}
