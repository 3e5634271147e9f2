import { useEffect } from 'react'

import { dismissDebrief, pendingDebriefs } from '@/lib/activities/after/debriefs'
import { useLoad } from '@/lib/async/useLoad'
import { onWrite } from '@/lib/client/changes'
import type { ActivityRef } from '@/lib/records'
import { takeStored } from '@/lib/storage/readAhead'

import { storeAll } from './loadFeed'

export const GATE_KEY = 'feedDebrief'

interface Gate {
  past: ActivityRef | null
  joinBlocked: boolean
}

const NOTHING_PENDING: Gate = { past: null, joinBlocked: false }

async function loadGate(): Promise<Gate> {
  const { suggested, blocking } = await pendingDebriefs()
  return { past: blocking ?? suggested, joinBlocked: !!blocking }
}

const storeGate = (gate: Gate): void => void storeAll({ [GATE_KEY]: gate })

/** The past meeting to look back on, and whether that has to come before the next join. Asked at each return. */
export function useDebriefGate() {
  const { data, reload, set } = useLoad(loadGate, [], {
    onFocus: true,
    // The card stands above the stored week, and would move it.
    stored: () => takeStored<Gate>(GATE_KEY),
    onLoaded: storeGate,
  })
  // Whoever comes back from a finished one finds its card gone already.
  useEffect(() => onWrite(({ path }) => void (path.endsWith('/debrief/complete') && reload())), [reload])

  const skip = ({ id }: ActivityRef) => {
    set(NOTHING_PENDING)
    storeGate(NOTHING_PENDING)
    dismissDebrief(id).catch(() => {})
  }
  return { ...(data ?? NOTHING_PENDING), skip }
}

export type DebriefGate = ReturnType<typeof useDebriefGate>
