/*
 * Draws a raised pill with an icon and a one-line label. It knows nothing of routes: where it
 * leads is up to the onPress of the caller.
 */
import { Icon, type IconName } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { PRESSED, raisedPill, TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  icon: IconName
  /**
   * Also handed whole to Pressable, while the visible text is cut to one line.
   */
  label: string
  onPress: () => void
}

/** Leads from the page to a screen of its own, over the whole width. */
export function BigButton({ icon, label, onPress }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  return (
    <Pressable label={label} onPress={onPress} style={({ pressed }) => [styles.button, pressed && PRESSED]}>
      <Icon name={icon} size={18} color={ink} />
      <Text numberOfLines={1} style={styles.label}>
        {label}
      </Text>
    </Pressable>
  )
}

/**
 * flexShrink lets a long label give way, so that it is cut short instead of pushing the icon out.
 */
const useStyles = themedStyles(theme => ({
  button: {
    ...raisedPill(theme),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 52,
    marginTop: 12,
    paddingHorizontal: 16,
  },
  label: { ...TEXT.strong(theme), flexShrink: 1 },
}))
