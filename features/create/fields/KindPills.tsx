import { Pill } from '@/ui/pills/Pill'
import { PillRow } from '@/ui/pills/PillRow'
import { CATEGORIES } from '@/ui/theme'

import type { Fields } from '../form/activityForm'

export function KindPills({ type, change }: Fields<'type'>) {
  return (
    <PillRow>
      {CATEGORIES.map(kind => (
        <Pill
          key={kind.type}
          label={kind.label}
          selected={kind.type === type}
          onPress={() => change({ type: kind.type })}
        />
      ))}
    </PillRow>
  )
}
