import { Icon, type IconName } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, outlinedPill, TEXT, themedStyles, useTheme } from '../theme'

interface Props {
  label: string
  /** Spoken in place of the label. */
  spoken?: string
  /** Stands before the label. */
  icon?: IconName
  disabled?: boolean
  onPress: () => void
}

/** Offers more than is shown: the rest of the chips, another photo. */
export function DashedPill({ label, spoken = label, icon, ...pressable }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  return (
    <Pressable
      {...pressable}
      label={spoken}
      hitSlop={{ top: 1, bottom: 1 }}
      style={({ pressed }) => [styles.pill, (pressed || pressable.disabled) && DIMMED]}
    >
      {icon && <Icon name={icon} size={16} color={ink} />}
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  pill: {
    ...outlinedPill(theme),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 42,
    paddingHorizontal: 16,
    borderStyle: 'dashed',
  },
  label: TEXT.label(theme),
}))
