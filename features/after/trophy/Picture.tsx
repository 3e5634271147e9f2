/*
 * Renders a past meeting as one paper card. The members are first merged with the host into a
 * single list, which then feeds both the row of faces and the title, so the two cannot start from
 * different people. The quote, the repeat line and the block about the next meeting each appear
 * only when the summary gives something for them. Nothing is loaded or kept here apart from
 * today's date, which the label of the day needs.
 */
import { View } from 'react-native'

import { repeatLine } from '@/lib/activities/after/recaps'
import { clockLabel, pastDay } from '@/lib/activities/phases'
import { hostFirst, rosterCounts, trophyCardTitle, wasThere, withHost } from '@/lib/activities/roster'
import { seatsPhrase } from '@/lib/activities/seats'
import { useToday } from '@/lib/async/useNow'
import type { Activity, ActivityMember, ShareSummary } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { lowerLongDate } from '@/lib/text/format'
import { quoted } from '@/lib/text/quotes'
import { PaperCard } from '@/ui/cards/PaperCard'
import { FaceDot } from '@/ui/faces/FaceDot'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

/**
 * Applied after absent people are filtered out, so they take up no places. Whoever comes sixth or
 * later is dropped without a counter.
 */
const MOST_FACES = 5

/**
 * The loose comparison catches both null and undefined, and then the line ends after the date.
 * Zero free spots is a known number, so it still gets its phrase.
 */
function nextLine({ startsAt, freeSpots }: NonNullable<ShareSummary['next']>): string {
  const line = `Следующая — ${lowerLongDate(startsAt)}`
  return freeSpots == null ? line : `${line}, ${seatsPhrase(freeSpots)}`
}

interface Props {
  activity: Activity
  summary: ShareSummary
  members: ActivityMember[]
}

/** A past meeting on one card. Strangers may get to see it, so it shows no photos. */
export function Picture({ activity: { title, startsAt, place, host }, summary, members }: Props) {
  const styles = useStyles()
  const today = useToday()
  const { highlight, next } = summary
  // The host is merged in before the sorting, because the members may come without them. Being at
  // the front also keeps the host from being cut off by the limit on faces.
  const people = hostFirst(withHost(members, host), host.id)
  const faces = people.filter(member => wasThere(member, host.id)).slice(0, MOST_FACES)
  const wouldReturn = repeatLine(summary.repeat)
  return (
    <PaperCard style={styles.card}>
      <View style={styles.top}>
        <Text style={styles.kicker}>{dotted(pastDay(startsAt, today), title)}</Text>
        <View style={styles.faces}>
          {faces.map(({ id, name, initials }) => (
            <FaceDot key={id} face={{ id, name, initials }} size={28} on />
          ))}
        </View>
      </View>
      <Text role="heading" level={2} style={styles.title}>
        {trophyCardTitle(rosterCounts(people, host.id))}
      </Text>
      {!!highlight && <Text style={styles.quote}>{quoted(highlight)}</Text>}
      {!!wouldReturn && <Text style={styles.detail}>{wouldReturn}</Text>}
      {!!next?.startsAt && (
        <View style={styles.next}>
          <Text style={styles.nextLine}>{nextLine(next)}</Text>
          <Text style={styles.detail}>{dotted(clockLabel(next.startsAt), place, 'ссылка на встречу в сообщении')}</Text>
        </View>
      )}
    </PaperCard>
  )
}

/**
 * The label takes the width that the faces leave, and once less than 130 remains the faces wrap
 * beneath it. Five faces of 28 with four gaps of 2 need 148, so with the gap of 12 both fit on one
 * row from a width of 290.
 */
const useStyles = themedStyles(theme => ({
  card: { gap: 12, padding: 20 },
  top: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  kicker: { ...TEXT.smallLabel(theme), flex: 1, minWidth: 130 },
  faces: { flexDirection: 'row', gap: 2 },
  title: TEXT.hero(theme),
  quote: TEXT.cardTitle(theme),
  detail: TEXT.note(theme),
  next: { gap: 2, paddingTop: 12, borderTopWidth: 1, borderTopColor: theme.line },
  nextLine: TEXT.strong(theme),
}))
