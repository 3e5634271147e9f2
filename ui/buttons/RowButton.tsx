import { Pressable, type PressableProps } from '../Pressable'
import { Text } from '../Text'
import { Fonts, PRESSED, raisedPill, themedStyles, Type } from '../theme'

interface Props extends Pick<PressableProps, 'onPress' | 'testID'> {
  label: string
  /** The one to press first: filled with the accent. */
  accent?: boolean
  disabled?: boolean
  wide?: boolean
}

/** A small action at the end of a list row. */
export function RowButton({ label, accent = false, disabled = false, wide = false, ...pressable }: Props) {
  const styles = useStyles()
  return (
    <Pressable
      {...pressable}
      label={label}
      disabled={disabled}
      hitSlop={4}
      style={({ pressed }) => [
        styles.button,
        wide && styles.wide,
        accent && styles.accent,
        disabled && styles.disabled,
        pressed && PRESSED,
      ]}
    >
      <Text numberOfLines={1} style={[styles.label, accent && styles.accentLabel]}>
        {label}
      </Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  button: { ...raisedPill(theme), alignItems: 'center', paddingVertical: 7, paddingHorizontal: 14 },
  wide: { minWidth: 100 },
  accent: { backgroundColor: theme.btn },
  disabled: { opacity: 0.55 },
  label: { fontFamily: Fonts.black, fontSize: Type.body, lineHeight: 18, color: theme.ink },
  accentLabel: { color: theme.btnInk },
}))
