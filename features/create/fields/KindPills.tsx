import { CREATE_CATEGORIES } from '@/lib/create/createPresets'
import { Pill } from '@/ui/pills/Pill'
import { PillRow } from '@/ui/pills/PillRow'

import type { Fields } from '../form/activityForm'

export function KindPills({ type, change }: Fields<'type'>) {
  return (
    <PillRow>
      {CREATE_CATEGORIES.map(kind => (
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
