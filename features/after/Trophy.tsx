import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { getRecap, repeatHref, trophyDay, trophyHeadline, trophyShareable } from '@/lib/activities/after/recaps'
import { shareSummaryOf } from '@/lib/activities/after/shareSummary'
import { loadRoster, rosterCounts, wasThere, withHost } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { useToday } from '@/lib/async/useNow'
import type { Activity, ActivityMember } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { PaperCard } from '@/ui/cards/PaperCard'
import { FaceStack } from '@/ui/faces/FaceStack'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

/** Those who came, or all who signed up while nobody is marked: the headline counts the same. */
const peopleOf = (roster: ActivityMember[], hostId: string): ActivityMember[] =>
  rosterCounts(roster, hostId).came === null ? roster : roster.filter(member => wasThere(member, hostId))

interface Props {
  meeting: Pick<Activity, 'id' | 'title' | 'startsAt' | 'host'>
  /** Makes the first button the primary one. */
  accent: boolean
}

/** A meeting that the user has just hosted, to share and to gather again. */
export function Trophy({ meeting: { id, title, startsAt, host }, accent }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const today = useToday()
  const { data: recap } = useLoad(() => getRecap(id), [id])
  const { data: roster } = useLoad(async () => withHost(await loadRoster(id), host), [id])
  const headline = trophyHeadline(recap)
  const FirstAction = accent ? PrimaryAction : SecondaryAction
  const repeat = { label: 'Собрать снова', onPress: () => router.push(repeatHref(id)) }
  const share = () => shareSummaryOf(id)

  return (
    <PaperCard>
      <View style={styles.top}>
        <Text style={styles.day}>{trophyDay(startsAt, today)}</Text>
        <FaceStack people={roster && peopleOf(roster, host.id)} size={26} most={6} tone="ink" />
      </View>
      {!!headline && (
        <Text numberOfLines={1} style={styles.headline}>
          {headline}
        </Text>
      )}
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      <View style={styles.actions}>
        {trophyShareable(recap) ? (
          <>
            <FirstAction label="Поделиться в чат" onPress={share} style={styles.half} />
            <SecondaryAction {...repeat} style={styles.half} />
          </>
        ) : (
          <FirstAction share={!accent} {...repeat} />
        )}
      </View>
    </PaperCard>
  )
}

const useStyles = themedStyles(theme => ({
  // The faces come later than the buttons below.
  top: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 30 },
  day: { ...TEXT.smallLabel(theme), flex: 1 },
  headline: TEXT.stateTitle(theme),
  title: TEXT.detail(theme),
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 4 },
  // Where two of them have no room, each takes a row.
  half: { flexGrow: 1, flexBasis: 220 },
}))
