/*
 * Shows a sheet that picks a day from a list of radio rows. The rows come from dayOptions for the
 * current time, and a tap only moves the pending choice of usePendingChoice; the hook also
 * supplies the handlers of the two buttons below the list.
 */
import { ScrollView } from 'react-native'

import { dayOptionFor, dayOptions } from '@/lib/activities/create/times'
import { useNow } from '@/lib/async/useNow'
import type { Day } from '@/lib/records'
import { dayKey } from '@/lib/text/format'
import { Pressable } from '@/ui/Pressable'
import { SheetFrame } from '@/ui/sheets/SheetFrame'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import { CancelDone, type SheetProps } from './sheetParts'
import { usePendingChoice } from './usePendingChoice'

interface Props extends SheetProps {
  day: Day | null
  onPick: (day: Day) => void
}

export function DaySheet({ visible, onClose, day, onPick }: Props) {
  const styles = useStyles()
  const now = useNow()
  // With no day in the form the choice starts at the current day, so one key is chosen from the
  // start.
  const { chosen, choose, ...answers } = usePendingChoice(day ?? dayKey(now), onPick, onClose)
  const week = dayOptions(now)
  // A chosen day outside the listed ones gets a row of its own at the top, so that a row is
  // checked. This looks at the pending choice and not at the form: once a listed day is tapped,
  // the extra row goes away.
  const options = week.some(({ key }) => key === chosen) ? week : [dayOptionFor(chosen), ...week]
  return (
    <SheetFrame visible={visible} onClose={onClose} title="Какой день?">
      <ScrollView role="radiogroup">
        {options.map(({ key, label }) => {
          const isChosen = key === chosen
          return (
            <Pressable
              key={key}
              role="radio"
              label={label}
              aria-checked={isChosen}
              onPress={() => choose(key)}
              style={({ pressed }) => [styles.row, !isChosen && styles.unframed, pressed && DIMMED]}
            >
              <Text style={isChosen ? styles.chosen : styles.other}>{label}</Text>
              {isChosen && <Text style={styles.mark}>выбрано</Text>}
            </Pressable>
          )
        })}
      </ScrollView>
      <CancelDone {...answers} />
    </SheetFrame>
  )
}

/**
 * `unframed` changes only the colour of the border, so a row keeps its size when it is chosen.
 */
const useStyles = themedStyles(theme => ({
  row: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    minHeight: 46,
    paddingHorizontal: 14,
    outlineOffset: -6,
  },
  unframed: { borderColor: 'transparent' },
  chosen: { ...TEXT.sectionTitle(theme), flexShrink: 1 },
  other: TEXT.lead(theme),
  mark: TEXT.caption(theme),
}))
