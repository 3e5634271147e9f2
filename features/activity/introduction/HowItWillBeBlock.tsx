/*
 * Lists, as bullets, the lines that `howItWillBe` makes from the activity, if `showHowItWillBe`
 * finds that this viewer should see them. The place is left out, as the page head already names
 * it.
 */
import { View } from 'react-native'

import { howItWillBe, showHowItWillBe } from '@/lib/activities/texts'
import type { Activity } from '@/lib/records'
import { Text } from '@/ui/Text'
import { raisedCard, TEXT, themedStyles } from '@/ui/theme'

/** Tells newcomers how the meeting will go. */
export function HowItWillBeBlock({ activity, isHost }: { activity: Activity; isHost: boolean }) {
  const styles = useStyles()
  // Stands after `useStyles`, because hooks must run in the same order on every render, whether or
  // not the block is drawn.
  if (!showHowItWillBe(activity, isHost)) return null
  // The text of a line is its React key, so the lines of one activity must differ from each other.
  return (
    <View style={styles.card}>
      <Text role="heading" level={2} style={styles.title}>
        Как это будет
      </Text>
      {howItWillBe(activity, { omitPlace: true }).map(line => (
        <View key={line} style={styles.row}>
          <Text aria-hidden style={styles.line}>
            •
          </Text>
          <Text balanced style={[styles.line, styles.wrapping]}>
            {line}
          </Text>
        </View>
      ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: {
    gap: 8,
    padding: 16,
    ...raisedCard(theme),
  },
  title: { ...TEXT.smallLabel(theme), color: theme.muted },
  row: { flexDirection: 'row', gap: 8 },
  line: TEXT.body(theme),
  wrapping: { flex: 1 },
}))
