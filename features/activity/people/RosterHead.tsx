/*
 * Builds the line above the roster from a title, a count and an optional limit. The same heading
 * is returned bare, or wrapped in a link when there is a list to open.
 */
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

interface Props {
  title: string
  count: number
  /** 0: no limit to speak of. */
  capacity?: number
  /** Opens the full list. */
  onPress?: () => void
}

/** Heads the roster: Кто идёт · 4 из 8 */
export function RosterHead({ title, count, capacity = 0, onPress }: Props) {
  const styles = useStyles()
  // Kept without the arrow, because it is also the link's spoken label; only the visible text gets
  // the "›".
  const label = `${title} · ${count}${capacity > 0 ? ` из ${capacity}` : ''}`
  const heading = (
    <Text role="heading" level={2} style={styles.heading}>
      {onPress ? `${label} ›` : label}
    </Text>
  )
  if (!onPress) return heading
  return (
    <Pressable role="link" label={label} hitSlop={8} onPress={onPress} style={styles.link}>
      {heading}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  link: { alignSelf: 'flex-start' },
  heading: { ...TEXT.cardTitle(theme), letterSpacing: -0.3 },
}))
