import type { StyleProp, ViewStyle } from 'react-native'

import { Pressable, type PressableProps } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { filledWithInk, PRESSED, raisedPill, TEXT, themedStyles } from '@/ui/theme'

interface Props extends Pick<PressableProps, 'onPress' | 'hitSlop'> {
  label: string
  /** Said in place of the label. */
  spoken?: string
  /** Makes it a filter that is on or off. */
  selected?: boolean
  style?: StyleProp<ViewStyle>
}

/** The small raised button of the map and its sheet. */
export function PillButton({ label, spoken = label, selected, style, ...pressable }: Props) {
  const styles = useStyles()
  return (
    <Pressable
      {...pressable}
      label={spoken}
      aria-selected={selected}
      style={({ pressed }) => [styles.pill, selected && styles.selected, style, pressed && PRESSED]}
    >
      <Text style={[styles.label, selected && styles.selectedLabel]}>{label}</Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  pill: { ...raisedPill(theme), paddingVertical: 8, paddingHorizontal: 14 },
  selected: filledWithInk(theme),
  label: { ...TEXT.smallLabel(theme), lineHeight: 16 },
  selectedLabel: { color: theme.bg },
}))
