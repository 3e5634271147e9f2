import { Text } from '../Text'
import { TEXT, themedStyles } from '../theme'

/** What is wrong with a form or has gone wrong with it. A screen reader says it as it appears. */
export function ErrorLine({ centered = false, children }: { centered?: boolean; children: string }) {
  const styles = useStyles()
  return (
    <Text role="alert" style={[styles.error, centered && styles.centered]}>
      {children}
    </Text>
  )
}

const useStyles = themedStyles(theme => ({
  error: TEXT.error(theme),
  centered: { textAlign: 'center' },
}))
