/** Searching while somebody types: one request after a pause, and only the answer for what stands there now. */
import { useEffect, useState } from 'react'

import { askAfterPause } from './waiting'

const PAUSE_MS = 350
const MIN_LENGTH = 2

interface Answer<Item> {
  query: string
  items: Item[]
  failed: boolean
}

export interface Search<Item> {
  /** What was found for the text as it stands; empty until the answer is there. */
  items: Item[]
  /**
   * What was found last, until the next answer comes: a list that empties at each further letter can't be pressed.
   * Undefined while nothing is searched for.
   */
  found: Item[] | undefined
  /** The text is too short to be searched. */
  idle: boolean
  loading: boolean
  failed: boolean
  /** Changes what was found last, without asking again. */
  update: (change: (items: Item[]) => Item[]) => void
  /** Asks again for the same text. */
  retry: () => void
}

const NO_ANSWER = { query: '', items: [], failed: false }

/** Searches don't tell capital letters from small ones. */
const sameQuery = (a: string, b: string): boolean => a.toLocaleLowerCase() === b.toLocaleLowerCase()

/** `search` has to stay the same function: another one asks again. */
export function useSearch<Item>(
  text: string,
  search: (query: string) => Promise<Item[]>,
  minLength = MIN_LENGTH,
): Search<Item> {
  const query = text.trim()
  const idle = query.length < minLength
  const [answer, setAnswer] = useState<Answer<Item>>(NO_ANSWER)
  const [held, setHeld] = useState<Item[]>()
  const [tries, setTries] = useState(0)

  useEffect(() => {
    if (idle) return
    const ask = () =>
      search(query).then(
        items => ({ query, items, failed: false }),
        () => ({ query, items: [], failed: true }),
      )
    return askAfterPause<Answer<Item>>(PAUSE_MS, ask, setAnswer)
  }, [query, idle, search, tries])

  const isAnswered = !idle && sameQuery(answer.query, query)
  const found = idle ? undefined : isAnswered ? answer.items : held
  if (found !== held) setHeld(found)

  return {
    items: isAnswered ? answer.items : [],
    found,
    idle,
    loading: !idle && !isAnswered,
    failed: isAnswered && answer.failed,
    update: change => setAnswer(last => ({ ...last, items: change(last.items) })),
    retry: () => {
      setAnswer(NO_ANSWER)
      setTries(tries + 1)
    },
  }
}
