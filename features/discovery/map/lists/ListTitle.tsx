/*
 * Sets a plain string as a level-two heading, in the card title's style with tighter letters and
 * its own margins.
 */
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

export function ListTitle({ children }: { children: string }) {
  const styles = useStyles()
  return (
    <Text role="heading" level={2} style={styles.title}>
      {children}
    </Text>
  )
}

const useStyles = themedStyles(theme => ({
  title: { ...TEXT.cardTitle(theme), marginTop: 4, marginBottom: 8, lineHeight: 24, letterSpacing: -0.4 },
}))
