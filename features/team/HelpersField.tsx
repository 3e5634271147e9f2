import { WhenLoaded } from '@/ui/states/WhenLoaded'

import { HelperPicker } from './HelperPicker'
import type { HelpersDraft } from './useHelpersDraft'

/** The picker of an editor's helpers; until they are read, a spinner or a retry in its place. */
export function HelpersField({ draft, what }: { draft: HelpersDraft; what: string }) {
  return (
    <WhenLoaded of={draft} errorTitle="Не удалось загрузить помощников">
      {helpers => <HelperPicker value={helpers} onChange={draft.set} what={what} />}
    </WhenLoaded>
  )
}
