/*
 * Draws a pressable pill with a label and an optional icon. The caller may pass whatever Pressable
 * takes except style and children, which the pill sets itself, so presses, long presses and
 * accessibility states go straight through. Being pressed, filled or disabled each adds a style on
 * top of the outlined one.
 */
import { Icon, type IconName } from '@/ui/icons/Icon'
import { Pressable, type PressableProps } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedPill, TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props extends Omit<PressableProps, 'style' | 'children'> {
  label: string
  /** Spoken in place of the label. */
  spoken?: string
  icon?: IconName
  /** The mark is the user's. */
  filled?: boolean
}

/** Something that the user can say of a place, or has said. */
export function MarkPill({ label, spoken = label, icon, filled = false, ...pressable }: Props) {
  const styles = useStyles()
  const { ink, bg } = useTheme()
  // Filling turns the ground to ink, so icon and text must change to the background colour or they
  // would vanish into it.
  const color = filled ? bg : ink
  return (
    <Pressable
      {...pressable}
      label={spoken}
      style={({ pressed }) => [
        styles.pill,
        filled && styles.filled,
        pressed && DIMMED,
        pressable.disabled && styles.faded,
      ]}
    >
      {icon && <Icon name={icon} size={16} color={color} />}
      <Text numberOfLines={1} style={[styles.label, { color }]}>
        {label}
      </Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  pill: {
    ...outlinedPill(theme),
    minHeight: 44,
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
  },
  filled: { backgroundColor: theme.ink },
  faded: { opacity: 0.55 },
  label: { ...TEXT.label(theme), flexShrink: 1 },
}))
