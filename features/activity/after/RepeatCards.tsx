/** The cards that turn a past meeting into the next one. */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { repeatHref } from '@/lib/activities/after/recaps'
import { nextDates } from '@/lib/activities/create/times'
import { useBriefly } from '@/lib/async/useBriefly'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import type { Activity, Series } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf, formatClock, longDate, shortDate } from '@/lib/text/format'
import { InkCard } from '@/ui/cards/InkCard'
import { PaperCard } from '@/ui/cards/PaperCard'
import { InkPill } from '@/ui/pills/InkPill'
import { KeepRoom } from '@/ui/states/KeepRoom'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

interface Props {
  activity: Activity
  /** Its next meeting is made already: dates count from there. Undefined until it is known. */
  series?: Series | null
  now: number
  /** People may still be sitting there. */
  isTogether: boolean
}

/** For those who may invite: the same people again, a week or two on. */
export function WhenAgainCard({ activity: { id, startsAt }, series, now, isTogether }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const areDatesHeld = useBriefly(series === undefined)
  const dates = nextDates(series?.next?.startsAt ?? startsAt, now)
  // A series that is known late gives other ones.
  const shield = useShieldAfterMove(dates.join())
  return (
    <InkCard>
      <View>
        <Text style={[styles.small, styles.onInk]}>
          {isTogether ? 'Пока вы все вместе — выберите дату' : 'Соберите тех же людей снова'}
        </Text>
        <Text role="heading" level={2} style={[styles.big, styles.onInk]}>
          Когда снова?
        </Text>
      </View>
      <KeepRoom until={!areDatesHeld} style={[styles.dates, shield]}>
        {dates.map(date => (
          <View key={date.getTime()} style={styles.date}>
            <InkPill label={shortDate(date)} onPress={() => router.navigate(repeatHref(id, date))} />
          </View>
        ))}
        <View style={styles.otherDate}>
          <InkPill label="Свой вариант" onPress={() => router.navigate(repeatHref(id))} />
        </View>
      </KeepRoom>
      <Text style={[styles.small, styles.onInk, styles.ruled]}>
        Тот же состав и место · записаны будут только ответившие
      </Text>
    </InkCard>
  )
}

/** For guests: the next meeting of the series. The answer is given in the bar below. */
export function NextMeetingCard({ next: { host, place, startsAt } }: { next: Activity }) {
  const styles = useStyles()
  return (
    <PaperCard>
      <Text style={styles.small}>Повторим?</Text>
      <Text style={styles.big}>
        {firstNameOf(host.name)} предлагает {longDate(new Date(startsAt))}
      </Text>
      <Text style={styles.small}>{dotted(formatClock(startsAt), place)}</Text>
    </PaperCard>
  )
}

const useStyles = themedStyles(theme => ({
  small: TEXT.hint(theme),
  big: TEXT.stateTitle(theme),
  onInk: { color: theme.bg },
  dates: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  // Any narrower, and their words would be cut.
  date: { flex: 1, minWidth: 82, flexDirection: 'row' },
  otherDate: { flex: 1, minWidth: 112, flexDirection: 'row' },
  ruled: { paddingTop: 10, borderTopWidth: 1, borderColor: theme.muted },
}))
