const MOST_SEGMENTS = 8

/** A step's progress as segments, filled or not. A long way is drawn to scale. */
export function segmentsOf(have: number, need: number): boolean[] {
  const count = Math.min(Math.max(need, 1), MOST_SEGMENTS)
  const filled = need > 0 ? Math.round((Math.min(have, need) * count) / need) : 0
  return Array.from({ length: count }, (_, place) => place < filled)
}
