/*
 * Draws options as segments of one frame and fills the one whose key equals `value` with ink. The
 * caller owns the value and updates it from `onChange`. `tabs` alters only the roles and states
 * told to a screen reader, while `compact` and the label size decide the layout.
 */
import { Text as PlatformText, View } from 'react-native'

import { Pressable } from '../Pressable'
import { useLargeLabels } from '../Text'
import { DIMMED, raisedPill, SHAPE, TEXT, themedStyles } from '../theme'

interface SegmentedProps<Key extends string> {
  options: readonly { key: Key; label: string }[]
  /**
   * Null leaves all segments unselected, for a question not answered yet.
   */
  value: Key | null
  onChange: (key: Key) => void
  /** The options choose what is shown beneath, not an answer. */
  tabs?: boolean
  /** As high as a pill, and as wide as its words. */
  compact?: boolean
}

/** One of a few options that stand side by side. */
export function Segmented<Key extends string>({
  options,
  value,
  onChange,
  tabs = false,
  compact = false,
}: SegmentedProps<Key>) {
  const styles = useStyles()
  const wraps = useLargeLabels()
  // Ordinary segments share one line in equal parts. Wrapped ones start from the width of their
  // words and grow to fill their line. A compact control uses neither, though its frame may still
  // wrap.
  const segment = wraps ? styles.wrappedSegment : styles.segment
  return (
    <View
      role={tabs ? 'tablist' : 'radiogroup'}
      style={[styles.frame, wraps && styles.wrappingFrame, compact && styles.compactFrame]}
    >
      {options.map(({ key, label }) => {
        const selected = key === value
        // The state has to go with the role: a tab is selected, a radio is checked.
        return (
          <Pressable
            key={key}
            label={label}
            {...(tabs ? { role: 'tab', 'aria-selected': selected } : { role: 'radio', 'aria-checked': selected })}
            onPress={() => onChange(key)}
            style={({ pressed }) => [
              styles.pill,
              compact ? styles.compactSegment : segment,
              selected && styles.selected,
              pressed && DIMMED,
            ]}
          >
            <PlatformText style={[styles.label, selected && styles.selectedLabel]}>{label}</PlatformText>
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * Later styles win, so `compactFrame` must come last in the frame's list to replace the padding
 * and clear the shadow. In the ordinary size one line is 44 plus twice 4 of padding, 52 without
 * the border, so a radius of 28 still rounds its ends fully.
 */
const useStyles = themedStyles(theme => ({
  frame: { ...raisedPill(theme), flexDirection: 'row', padding: 4, backgroundColor: theme.bg },
  /** Round as one line of segments is, on several lines as well. */
  wrappingFrame: { flexWrap: 'wrap', borderRadius: 28 },
  pill: { justifyContent: 'center', borderRadius: SHAPE.radiusPill },
  segment: { flex: 1, minHeight: 44, alignItems: 'center', paddingVertical: 4, paddingHorizontal: 2 },
  wrappedSegment: { flexGrow: 1, minHeight: 44, maxWidth: '100%', alignItems: 'center', paddingHorizontal: 10 },
  compactFrame: { alignSelf: 'flex-start', padding: 2, boxShadow: [] },
  compactSegment: { minHeight: 30, paddingHorizontal: 12 },
  selected: { backgroundColor: theme.ink },
  label: { ...TEXT.detail(theme), maxWidth: '100%', textAlign: 'center' },
  selectedLabel: { color: theme.bg },
}))
