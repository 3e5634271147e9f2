import { View } from 'react-native'

import { unansweredLine } from '@/lib/activities/roster'
import { useGuestReminder } from '@/lib/activities/useGuestReminder'
import type { Activity, ActivityMember } from '@/lib/records'
import { quoted } from '@/lib/text/quotes'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Text, useTextScale } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

const reminderText = ({ title }: Activity): string =>
  `Напоминаю: встреча ${quoted(title)}. Подтвердите, пожалуйста, что придёте.`

/** Lets the owner ask those who haven't confirmed. The reminder goes to the whole chat and names nobody. */
export function ReminderBox({ activity, unconfirmed }: { activity: Activity; unconfirmed: ActivityMember[] }) {
  const styles = useStyles()
  // In large type the button goes beneath: beside it words would break apart.
  const minWidth = 120 * useTextScale()
  const { isSent, remind } = useGuestReminder(activity.id, reminderText)

  return (
    <View style={styles.box}>
      <View style={[styles.words, { minWidth }]}>
        <Text style={styles.kicker}>только вам, как хозяину</Text>
        <Text style={styles.line}>{unansweredLine(unconfirmed)}</Text>
      </View>
      <SecondaryAction size="sm" label={isSent ? 'Напомнили' : 'Напомнить'} disabled={isSent} onPress={remind} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  box: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderStyle: 'dashed',
  },
  words: { flex: 1, gap: 2 },
  kicker: TEXT.caption(theme),
  line: TEXT.strong(theme),
}))
