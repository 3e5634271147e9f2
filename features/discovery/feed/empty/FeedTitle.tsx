import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

/** Says in place of the meetings why there are none. */
export function FeedTitle({ children }: { children: string }) {
  const styles = useStyles()
  return (
    <Text role="heading" aria-live="polite" style={styles.title}>
      {children}
    </Text>
  )
}

const useStyles = themedStyles(theme => ({
  title: { ...TEXT.headline(theme), lineHeight: 34 },
}))
