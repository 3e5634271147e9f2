/*
 * Gathers the purpose, the rules, how to recognise the group and the lines that speak for coming.
 * The parts are worked out first, so the block can return null when all four are empty.
 */
import { View } from 'react-native'

import { howToFindFor, proofLines } from '@/lib/activities/texts'
import type { Activity } from '@/lib/records'
import { Text } from '@/ui/Text'
import { Fonts, TEXT, themedStyles, Type } from '@/ui/theme'

import { Rules } from './HostWords'

/** Why to come and what to expect. Takes no room when there is nothing to say. */
export function WhyBlock({ activity }: { activity: Activity }) {
  const styles = useStyles()
  const { purpose, rules = [], status } = activity
  const howToFind = howToFindFor(activity)
  // These lines speak of who is going, so they are dropped once the meeting is completed or
  // cancelled; the purpose and rules stay.
  const proof = status === 'completed' || status === 'cancelled' ? [] : proofLines(activity)
  // An empty `View` would still be an item of the page's column and add its gap of 14.
  if (!purpose && rules.length === 0 && !howToFind && proof.length === 0) return null

  return (
    <View style={styles.block}>
      {!!purpose && (
        <Text balanced style={styles.purpose}>
          Зачем: {purpose}
        </Text>
      )}
      <Rules activity={activity} />
      {!!howToFind && <Text style={styles.muted}>Как нас узнать: {howToFind}</Text>}
      {proof.length > 0 && <Text style={styles.muted}>{proof.join(' · ')}</Text>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  block: { gap: 10 },
  purpose: { fontFamily: Fonts.bold, fontSize: Type.screen, lineHeight: 23, color: theme.ink },
  muted: TEXT.note(theme),
}))
