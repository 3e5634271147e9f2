import { useState } from 'react'
import { View } from 'react-native'

import { writeToChat } from '@/lib/activities/api'
import { unansweredLine } from '@/lib/activities/roster'
import type { Activity, ActivityMember } from '@/lib/records'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

/** Lets the owner ask those who haven't confirmed. The reminder goes to the whole chat and names nobody. */
export function ReminderBox({ activity, unconfirmed }: { activity: Activity; unconfirmed: ActivityMember[] }) {
  const styles = useStyles()
  const [isSent, setIsSent] = useState(false)

  const remind = async () => {
    setIsSent(true)
    const text = `Напоминаю: встреча «${activity.title}». Подтвердите, пожалуйста, что придёте.`
    try {
      await writeToChat(activity.id, text)
    } catch {
      setIsSent(false)
      notify('Не отправилось', 'Напоминание в чат не ушло. Попробуйте ещё раз.')
    }
  }

  return (
    <View style={styles.box}>
      <View style={styles.words}>
        <Text style={styles.kicker}>только вам, как хозяину</Text>
        <Text numberOfLines={2} style={styles.line}>
          {unansweredLine(unconfirmed)}
        </Text>
      </View>
      <SecondaryAction size="sm" label={isSent ? 'Напомнили' : 'Напомнить'} disabled={isSent} onPress={remind} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  box: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    borderStyle: 'dashed',
  },
  words: { flex: 1, gap: 2 },
  kicker: TEXT.caption(theme),
  line: TEXT.strong(theme),
}))
