/*
 * Shows a message as an alert in a live region, with a button beside it if an action is given.
 */
import { Pressable } from '@/ui/Pressable'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { PRESSED, SHAPE, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  text: string
  /**
   * Its label serves both as the visible text and as the name given to the button for assistive
   * technology.
   */
  action?: { label: string; onPress: () => void }
}

/** A notice that something went wrong, and what can be done about it. */
export function BlackBanner({ text, action }: Props) {
  const styles = useStyles()
  return (
    <LiveRegion role="alert" style={styles.banner}>
      <Text style={styles.text}>{text}</Text>
      {action && (
        <Pressable
          label={action.label}
          hitSlop={6}
          onPress={action.onPress}
          style={({ pressed }) => [styles.action, pressed && PRESSED]}
        >
          <Text style={styles.label}>{action.label}</Text>
        </Pressable>
      )}
    </LiveRegion>
  )
}

/**
 * The theme is turned round here: ink is the ground and bg the text. The button turns it back, and
 * its outline is bg as well, since an ink one would vanish against the banner. The text has flex
 * 1, so it wraps in the width that the button leaves.
 */
const useStyles = themedStyles(theme => ({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderRadius: SHAPE.radiusSheet,
    backgroundColor: theme.ink,
  },
  text: { ...TEXT.label(theme), flex: 1, lineHeight: 19, color: theme.bg },
  action: {
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.bg,
    outlineColor: theme.bg,
  },
  label: { ...TEXT.label(theme), lineHeight: 18 },
}))
