import { Text as PlatformText, View } from 'react-native'

import { Pressable } from '../Pressable'
import { DIMMED, raisedPill, SHAPE, TEXT, themedStyles } from '../theme'

interface SegmentedProps<Key extends string> {
  options: readonly { key: Key; label: string }[]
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
  return (
    <View role={tabs ? 'tablist' : 'radiogroup'} style={[styles.frame, compact && styles.compactFrame]}>
      {options.map(({ key, label }) => {
        const selected = key === value
        return (
          <Pressable
            key={key}
            label={label}
            {...(tabs ? { role: 'tab', 'aria-selected': selected } : { role: 'radio', 'aria-checked': selected })}
            onPress={() => onChange(key)}
            style={({ pressed }) => [
              compact ? styles.compactSegment : styles.segment,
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

const useStyles = themedStyles(theme => ({
  frame: { ...raisedPill(theme), flexDirection: 'row', padding: 4, backgroundColor: theme.bg },
  segment: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: 4,
    paddingHorizontal: 2,
    borderRadius: SHAPE.radiusPill,
  },
  compactFrame: { alignSelf: 'flex-start', padding: 2, boxShadow: [] },
  compactSegment: { minHeight: 30, justifyContent: 'center', paddingHorizontal: 12, borderRadius: SHAPE.radiusPill },
  selected: { backgroundColor: theme.ink },
  label: { ...TEXT.detail(theme), maxWidth: '100%', textAlign: 'center' },
  selectedLabel: { color: theme.bg },
}))
