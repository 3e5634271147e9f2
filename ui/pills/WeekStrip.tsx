/** A week as seven day pills: the selected day dark, days with a meeting marked by a dot. */
import { View } from 'react-native'

import type { WeekDay } from '@/lib/activities/phases'

import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { Fonts, outlinedPill, PRESSED, themedStyles, Type } from '../theme'

/** As `weekDays` gives them. */
export type DayCell = Pick<WeekDay, 'key' | 'label' | 'date'>

interface WeekStripProps {
  days: DayCell[]
  selectedKey?: string
  /** Days that have a meeting. Without it no room is kept for their dots. */
  markedKeys?: string[]
  /** Without it the days take no press. */
  onSelect?: (key: string) => void
}

export function WeekStrip({ days, selectedKey, markedKeys, onSelect }: WeekStripProps) {
  const styles = useStyles()
  return (
    <View style={styles.row}>
      {days.map(({ key, label, date }) => {
        const isSelected = key === selectedKey
        const isMarked = !!markedKeys?.includes(key)
        return (
          <Pressable
            key={key}
            label={`${label}, ${date}${isMarked ? ', есть встреча' : ''}`}
            aria-selected={isSelected}
            testID={`week-day-${key}`}
            disabled={!onSelect}
            onPress={() => onSelect?.(key)}
            style={({ pressed }) => [styles.day, isSelected && styles.selectedDay, pressed && PRESSED]}
          >
            <Text style={[styles.label, isSelected && styles.selectedLabel]}>{label}</Text>
            {markedKeys && <View style={[styles.dot, isMarked && (isSelected ? styles.selectedMark : styles.mark)]} />}
          </Pressable>
        )
      })}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', gap: 6 },
  day: {
    ...outlinedPill(theme),
    flex: 1,
    minHeight: 41,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    paddingVertical: 5,
    backgroundColor: theme.surface,
  },
  selectedDay: { backgroundColor: theme.ink },
  label: { fontFamily: Fonts.semiBold, fontSize: Type.body, lineHeight: 18, color: theme.ink },
  selectedLabel: { fontFamily: Fonts.bold, color: theme.bg },
  dot: { width: 5, height: 5, borderRadius: 3 },
  mark: { backgroundColor: theme.ink },
  selectedMark: { backgroundColor: theme.bg },
}))
