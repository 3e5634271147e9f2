/*
 * A dashed frame around up to three lines of text, pressable as a whole. Its label is null, so a
 * screen reader reads the written lines themselves.
 */
import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { Fonts, SHAPE, TEXT, themedStyles, Type } from '../theme'

interface Props {
  eyebrow?: string
  title: string
  hint?: string
  /**
   * Without it the card is disabled and merely shows its text, with no dimmed look.
   */
  onPress?: () => void
}

/** Offers something ready-made, as a rule a template meeting, where nothing is yet. */
export function DashedCard({ eyebrow, title, hint, onPress }: Props) {
  const styles = useStyles()
  // `!!` turns an empty eyebrow or hint into false. The bare empty string would otherwise become a
  // child of the card, and React Native takes strings only within a text.
  return (
    <Pressable label={null} onPress={onPress} disabled={!onPress} style={styles.card}>
      {!!eyebrow && <Text style={styles.eyebrow}>{eyebrow}</Text>}
      <Text style={styles.title}>{title}</Text>
      {!!hint && <Text style={styles.hint}>{hint}</Text>}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  card: {
    gap: 6,
    paddingVertical: 14,
    paddingHorizontal: 18,
    borderRadius: 20,
    borderWidth: SHAPE.borderWidth,
    borderStyle: 'dashed',
    borderColor: theme.line,
  },
  eyebrow: { fontFamily: Fonts.semiBold, fontSize: Type.body, lineHeight: 18, color: theme.ink },
  title: { fontFamily: Fonts.bold, fontSize: Type.card, lineHeight: 24, letterSpacing: -0.38, color: theme.ink },
  hint: { ...TEXT.note(theme), lineHeight: 18 },
}))
