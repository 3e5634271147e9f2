/** The helpers of a community or an own place while its editor is open. They are sent after the record itself. */
import { useState } from 'react'

import { type Loaded, useLoad } from '@/lib/async/useLoad'
import type { HelperAssignment } from '@/lib/people/helpers'
import { notify } from '@/ui/toast/toast'

interface Calls {
  /** Must fail when the service does. */
  read: (id: string) => Promise<HelperAssignment[]>
  write: (id: string, wanted: readonly HelperAssignment[]) => Promise<void>
}

export type HelpersDraft = Loaded<HelperAssignment[]> & {
  /**
   * Tells of a failure below `saved`, which names what went through. Untouched helpers stay as they are: one may have
   * left meanwhile, and would be brought back. So do those that were never read: an empty draft would dismiss them all.
   */
  save: (savedId: string, saved: string) => Promise<void>
}

/** Without an `id` the record is new and has none yet. `HelpersField` draws the draft. */
export function useHelpersDraft(id: string | undefined, { read, write }: Calls): HelpersDraft {
  const [stored, setStored] = useState<HelperAssignment[]>()
  const helpers = useLoad(async () => (id ? read(id) : []), [id], { once: true, onLoaded: setStored })
  const save = async (savedId: string, saved: string) => {
    if (!helpers.data || helpers.data === stored) return
    await write(savedId, helpers.data).catch(() =>
      notify(saved, 'А вот доверить его не вышло — попробуйте ещё раз в правке.'),
    )
  }
  return { ...helpers, save }
}
