import { Pill } from '@/ui/pills/Pill'
import { PillRow } from '@/ui/pills/PillRow'
import { CATEGORIES } from '@/ui/theme'

import type { Fields } from '../form/activityForm'
import { withTyped } from '../form/choices'

export function KindPills({ type, change }: Fields<'type'>) {
  return (
    <PillRow>
      {CATEGORIES.map(kind => (
        <Pill
          key={kind.type}
          label={kind.label}
          selected={kind.type === type}
          // The phrase, which may follow, has no fields for what stands typed.
          onPress={() => change(form => ({ ...withTyped(form), type: kind.type }))}
        />
      ))}
    </PillRow>
  )
}
