/*
 * Tells a host who comes too early when check-in will open, and offers one way out, onBack. It
 * keeps no state and no timer, so it stays until the parent renders something else.
 */
import { formatClock } from '@/lib/text/format'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BottomBar } from '@/ui/screen/BottomBar'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

interface Props {
  /**
   * Only the heading follows this value. The note under it spells out half an hour in words, so a
   * change to CHECKIN_EARLY_MIN needs a change of that text too.
   */
  opensAt: Date
  startsAt: string
  onBack: () => void
}

/** The check-in before its time. */
export function EarlyView({ opensAt, startsAt, onBack }: Props) {
  const styles = useStyles()
  return (
    <>
      <ScrollBody style={styles.body}>
        <Text role="heading" style={styles.title}>
          Отметка откроется в {formatClock(opensAt)}
        </Text>
        <Text style={styles.note}>
          Встреча в {formatClock(startsAt)}. Камера и список включатся за полчаса до начала
        </Text>
      </ScrollBody>
      <BottomBar>
        <SecondaryAction size="lg" label="К встрече" onPress={onBack} />
      </BottomBar>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 8, paddingTop: 24 },
  title: TEXT.headline(theme),
  note: TEXT.lead(theme),
}))
