/** The helpers of a community or an own place while its editor is open. They are sent after the record itself. */
import { useState } from 'react'

import { type Loaded, useLoad } from '@/lib/async/useLoad'
import type { HelperAssignment } from '@/lib/people/helpers'

interface Calls {
  /** Must fail when the service does. */
  read: (id: string) => Promise<HelperAssignment[]>
  write: (id: string, wanted: readonly HelperAssignment[]) => Promise<void>
}

export type HelpersDraft = Loaded<HelperAssignment[]> & {
  /** What the user has made of them; undefined while untouched. */
  changed?: HelperAssignment[]
  /**
   * Rejects as `write` does. Untouched helpers stay as they are: one may have left meanwhile, and would be brought back.
   * So do those that were never read: an empty draft would dismiss them all.
   */
  save: (savedId: string) => Promise<void>
}

/** Without an `id` the record is new and has none yet. `HelpersField` draws the draft. */
export function useHelpersDraft(id: string | undefined, { read, write }: Calls): HelpersDraft {
  const [stored, setStored] = useState<HelperAssignment[]>()
  const helpers = useLoad(async () => (id ? read(id) : []), [id], { once: true, onLoaded: setStored })
  const changed = helpers.data === stored ? undefined : helpers.data
  const save = async (savedId: string) => {
    if (changed) await write(savedId, changed)
  }
  return { ...helpers, changed, save }
}
