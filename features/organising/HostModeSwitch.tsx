import { View } from 'react-native'

import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedPill, SHAPE, TEXT, themedStyles } from '@/ui/theme'

/** How the host looks at the page of their activity: as the host, or as the guests see it. */
export type HostMode = 'me' | 'guests'

const MODES: readonly { mode: HostMode; label: string }[] = [
  { mode: 'guests', label: 'Как видят гости' },
  { mode: 'me', label: 'Как вижу я' },
]

interface Props {
  value: HostMode
  onChange: (mode: HostMode) => void
}

export function HostModeSwitch({ value, onChange }: Props) {
  const styles = useStyles()
  return (
    <View role="tablist" style={styles.frame}>
      {MODES.map(({ mode, label }) => {
        const selected = mode === value
        return (
          <Pressable
            key={mode}
            role="tab"
            label={label}
            aria-selected={selected}
            onPress={() => onChange(mode)}
            style={({ pressed }) => [styles.tab, selected && styles.selected, pressed && DIMMED]}
          >
            <Text style={[styles.label, selected && styles.selectedLabel]}>{label}</Text>
          </Pressable>
        )
      })}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  frame: { ...outlinedPill(theme), flexDirection: 'row', backgroundColor: theme.surface },
  tab: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: 6,
    paddingHorizontal: 10,
    borderRadius: SHAPE.radiusPill,
  },
  selected: { backgroundColor: theme.ink },
  label: { ...TEXT.label(theme), textAlign: 'center' },
  selectedLabel: { color: theme.bg },
}))
