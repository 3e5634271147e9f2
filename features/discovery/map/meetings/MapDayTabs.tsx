/*
 * Draws a floating bar of tabs, one for each entry of SEGMENTS, in that order. The chosen segment
 * lives with the caller: the bar compares it with each tab and reports presses through onChange.
 * It is positioned absolutely below the search bar, with the safe area's top inset added so that
 * it clears the status bar.
 */
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { Pressable } from '@/ui/Pressable'
import { useLayout } from '@/ui/screen/layout'
import { Text } from '@/ui/Text'
import { DIMMED, raisedPill, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { barEdges, BELOW_SEARCH_BAR } from '../overlayLayout'
import { type Segment, SEGMENT_LABELS, SEGMENTS } from './segments'

interface Props {
  /**
   * Null stands for no narrowing. It equals no segment, so no tab is then marked as chosen.
   */
  value: Segment | null
  onChange: (segment: Segment | null) => void
}

/** Narrows the meetings to a stretch of time; pressing the chosen one again shows them all. */
export function MapDayTabs({ value, onChange }: Props) {
  const styles = useStyles()
  const { top } = useSafeAreaInsets()
  const { wide } = useLayout()
  return (
    <View role="tablist" style={[styles.bar, barEdges(wide), { top: top + BELOW_SEARCH_BAR }]}>
      {SEGMENTS.map(segment => {
        // Decides the look and the next value alike: with 'today' chosen, pressing it sends null,
        // while pressing the weekend tab sends 'weekend'.
        const chosen = segment === value
        return (
          <Pressable
            key={segment}
            testID={`map-seg-${segment}`}
            role="tab"
            label={SEGMENT_LABELS[segment]}
            aria-selected={chosen}
            hitSlop={{ top: 5, bottom: 5 }}
            onPress={() => onChange(chosen ? null : segment)}
            style={({ pressed }) => [styles.tab, chosen && styles.chosen, pressed && DIMMED]}
          >
            <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.label, chosen && styles.chosenLabel]}>
              {SEGMENT_LABELS[segment]}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * The height is fixed at 44, so the labels cap their growth with the system text size at 1.2.
 */
const useStyles = themedStyles(theme => ({
  bar: { ...raisedPill(theme), position: 'absolute', height: 44, flexDirection: 'row', padding: 3 },
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center', borderRadius: SHAPE.radiusPill },
  chosen: { backgroundColor: theme.ink },
  label: TEXT.label(theme),
  chosenLabel: { color: theme.bg },
}))
