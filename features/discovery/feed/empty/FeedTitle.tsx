import { Text } from '@/ui/Text'
import { Fonts, themedStyles, Type } from '@/ui/theme'

/** Says in place of the meetings why there are none. */
export function FeedTitle({ children }: { children: string }) {
  const styles = useStyles()
  return (
    <Text role="heading" style={styles.title}>
      {children}
    </Text>
  )
}

const useStyles = themedStyles(theme => ({
  title: { fontFamily: Fonts.black, fontSize: Type.headline, lineHeight: 34, letterSpacing: -0.56, color: theme.ink },
}))
