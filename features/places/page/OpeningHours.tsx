/*
 * Shows one line of opening hours and, where it can be pressed, unfolds the rows of the week
 * beneath it. The summary decides the form: none draws nothing, one for every day alike stands as
 * plain text, and any other heads a foldable block. Whether it is open is kept here, while
 * bringing the unfolded rows into view is left to the parent through `onUnfolded`.
 */
import { useState } from 'react'
import { type LayoutChangeEvent, View } from 'react-native'

import { hoursSummary, type PlaceHours, weekRows } from '@/lib/places/hours'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  hours: PlaceHours
  now: number
  /** Gets the block's layout while the week is unfolded. */
  onUnfolded: (event: LayoutChangeEvent) => void
}

/** Today's hours, and the week behind them where its days differ. */
export function OpeningHours({ hours, now, onUnfolded }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const [isOpen, setIsOpen] = useState(false)
  const summary = hoursSummary(hours, now)
  if (!summary) return null

  const label = `Часы работы: ${summary}`
  // This leans on the wording of `hoursSummary`: if its text for equal days changes, this check
  // has to change with it.
  if (summary.startsWith('Ежедневно')) {
    return (
      <Text accessibilityLabel={label} style={styles.summary}>
        {summary}
      </Text>
    )
  }
  // A press sets `isOpen`, the rows make the block taller, and the layout event that follows
  // reaches the parent. Folding changes the height as well, and the check keeps that event back.
  return (
    <View onLayout={event => isOpen && onUnfolded(event)} style={styles.block}>
      <Pressable
        label={label}
        aria-expanded={isOpen}
        hitSlop={10}
        onPress={() => setIsOpen(!isOpen)}
        style={({ pressed }) => [styles.head, pressed && DIMMED]}
      >
        <Text style={styles.summary}>{summary}</Text>
        <Icon name={isOpen ? 'chevronUp' : 'chevronDown'} size={18} color={ink} />
      </Pressable>
      {isOpen &&
        weekRows(hours, now)?.map(({ day, dayLabel, text, today }) => (
          <Text key={day} style={[styles.day, today && styles.today]}>{`${dayLabel}: ${text}`}</Text>
        ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  block: { gap: 6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  summary: { ...TEXT.strong(theme), flexShrink: 1 },
  day: TEXT.note(theme),
  today: TEXT.label(theme),
}))
