import { Icon, type IconName } from '@/ui/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, hardShadow, PRESSED, SHAPE, themedStyles, Type, useTheme } from '@/ui/theme'

interface Props {
  icon: IconName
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

const useStyles = themedStyles(theme => ({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 52,
    marginTop: 12,
    paddingHorizontal: 16,
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    ...hardShadow(theme),
  },
  label: { flexShrink: 1, fontFamily: Fonts.bold, fontSize: Type.bodyStrong, color: theme.ink },
}))
