/*
 * A raised pill with a one-line label, which may be spoken differently from how it is written:
 * several rows can show the same word while each names its own subject aloud.
 */
import { Pressable, type PressableProps } from '../Pressable'
import { Text } from '../Text'
import { DISABLED, Fonts, PRESSED, raisedPill, themedStyles, Type } from '../theme'

interface Props extends Pick<PressableProps, 'onPress' | 'testID'> {
  label: string
  /** Spoken in place of the label. */
  spoken?: string
  /** The one to press first: filled with the accent. */
  accent?: boolean
  disabled?: boolean
  /**
   * Sets a least width of 100; a longer label still widens the button.
   */
  wide?: boolean
}

/** A small action at the end of a list row. */
export function RowButton({
  label,
  spoken = label,
  accent = false,
  disabled = false,
  wide = false,
  ...pressable
}: Props) {
  const styles = useStyles()
  // At normal font scale the line of 18 and the padding of 7 above and below make 32, and the slop
  // adds 6 on each side. `accent` changes fill and label colour together, as the label has to
  // stand out from the fill.
  return (
    <Pressable
      {...pressable}
      label={spoken}
      disabled={disabled}
      hitSlop={6}
      style={({ pressed }) => [
        styles.button,
        wide && styles.wide,
        accent && styles.accent,
        disabled && DISABLED,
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
  label: { fontFamily: Fonts.black, fontSize: Type.body, lineHeight: 18, color: theme.ink },
  accentLabel: { color: theme.btnInk },
}))
