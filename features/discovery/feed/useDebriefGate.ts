import { dismissDebrief, pendingDebriefs } from '@/lib/activities/after/debriefs'
import { useLoad } from '@/lib/async/useLoad'
import type { ActivityRef } from '@/lib/records'

async function loadGate(): Promise<{ past: ActivityRef | null; joinBlocked: boolean }> {
  const { suggested, blocking } = await pendingDebriefs()
  return { past: suggested ?? blocking, joinBlocked: !!blocking }
}

/** The past meeting to look back on, and whether that has to come before the next join. Asked at each return. */
export function useDebriefGate() {
  const { data, update } = useLoad(loadGate, [], { onFocus: true })

  const skip = ({ id }: ActivityRef) => {
    update(gate => ({ ...gate, past: null }))
    dismissDebrief(id).catch(() => {})
  }
  return { past: data?.past ?? null, joinBlocked: data?.joinBlocked ?? false, skip }
}

export type DebriefGate = ReturnType<typeof useDebriefGate>
