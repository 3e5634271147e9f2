/*
 * Shows a sheet with ready-made starts and two lengths, each a pill that writes to the form at
 * once. A start that matches none of them is shown on the last pill, which leads on to the day and
 * clock sheets.
 */
import { matchQuick, quickWhens, whenLabel } from '@/lib/activities/create/times'
import { useNow } from '@/lib/async/useNow'
import { dotted } from '@/lib/text/dotted'
import { Pill } from '@/ui/pills/Pill'
import { PillRow } from '@/ui/pills/PillRow'
import { SheetFrame } from '@/ui/sheets/SheetFrame'

import { Hint } from '../fields/Field'
import type { Fields } from '../form/activityForm'
import { chosenWhen } from '../form/when'
import { Done, type SheetProps } from './sheetParts'

/**
 * Another length, such as 90 minutes, selects neither pill.
 */
const LENGTHS = [
  { label: 'около часа', minutes: 60 },
  { label: '2 часа', minutes: 120 },
]

type Props = SheetProps & Fields<'day' | 'time' | 'durationMin'> & { onCustom: () => void }

export function WhenSheet({ visible, onClose, day, time, durationMin, change, onCustom }: Props) {
  const now = useNow()
  const quicks = quickWhens(now)
  // Taken from this render's `quicks`, as the pills are compared with it by identity; a match kept
  // from an earlier list would select none.
  const matched = matchQuick(quicks, day, time)
  // Null when a ready-made start matches, so the custom pill is never selected together with
  // another.
  const ownTime = matched ? null : whenLabel(day, time, now)
  return (
    <SheetFrame visible={visible} onClose={onClose} title="Когда?">
      <PillRow>
        {quicks.map(quick => (
          <Pill
            key={quick.key}
            label={quick.label}
            selected={quick === matched}
            onPress={() => change(chosenWhen({ day: quick.day, time: quick.time }))}
          />
        ))}
        <Pill label={dotted('своё время', ownTime)} selected={ownTime !== null} onPress={onCustom} />
      </PillRow>
      <Hint>Сколько длится</Hint>
      <PillRow>
        {LENGTHS.map(({ label, minutes }) => (
          <Pill
            key={label}
            label={label}
            selected={minutes === durationMin}
            onPress={() => change({ durationMin: minutes, customDuration: false })}
          />
        ))}
      </PillRow>
      <Done onPress={onClose} />
    </SheetFrame>
  )
}
