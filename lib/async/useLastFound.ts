import { useState } from 'react'

import type { Search } from './search'

/**
 * What a search found last, until its next answer comes: a list that empties at each further letter can't be pressed.
 * Undefined while nothing is searched for.
 */
export function useLastFound<Item>({ items, idle, loading }: Search<Item>): Item[] | undefined {
  const [found, setFound] = useState<Item[]>()
  const next = idle ? undefined : loading ? found : items
  if (next !== found) setFound(next)
  return next
}
