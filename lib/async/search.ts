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
  /** The text is too short to be searched. */
  idle: boolean
  loading: boolean
  failed: boolean
  /** The latest answer, whatever text it was for. */
  last: Answer<Item>
  /** Changes what was found last, without asking again. */
  update: (change: (items: Item[]) => Item[]) => void
  /** Asks again for the same text. */
  retry: () => void
}

const NO_ANSWER = { query: '', items: [], failed: false }

/** `search` has to stay the same function: another one asks again. */
export function useSearch<Item>(
  text: string,
  search: (query: string) => Promise<Item[]>,
  minLength = MIN_LENGTH,
): Search<Item> {
  const query = text.trim()
  const idle = query.length < minLength
  const [answer, setAnswer] = useState<Answer<Item>>(NO_ANSWER)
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

  const isAnswered = !idle && answer.query === query
  return {
    items: isAnswered ? answer.items : [],
    idle,
    loading: !idle && !isAnswered,
    failed: isAnswered && answer.failed,
    last: answer,
    update: change => setAnswer(last => ({ ...last, items: change(last.items) })),
    retry: () => {
      setAnswer(NO_ANSWER)
      setTries(tries + 1)
    },
  }
}
