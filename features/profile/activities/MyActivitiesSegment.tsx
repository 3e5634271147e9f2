import type { MySide } from '@/lib/activities/mine'
import { Segmented } from '@/ui/choices/Segmented'

interface Props extends Record<MySide, number> {
  tab: MySide
  pickTab: (tab: MySide) => void
}

/** The two sides of the user's meetings, each with its count. */
export function MyActivitiesSegment({ tab, pickTab, guest, host }: Props) {
  return (
    <Segmented
      tabs
      options={[
        { key: 'guest', label: `Как гость · ${guest}` },
        { key: 'host', label: `Как организатор · ${host}` },
      ]}
      value={tab}
      onChange={pickTab}
    />
  )
}
