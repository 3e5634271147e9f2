/*
 * Shows a cancelled meeting's state with the host's reason, then parts by viewer: guests get a
 * link to other meetings, the host gets the steps for gathering people again. The host's part
 * loads the series by itself and reveals the link to stop it once the answer says that it is
 * active.
 */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { getSeries } from '@/lib/activities/after/recaps'
import { useLoad } from '@/lib/async/useLoad'
import type { Activity } from '@/lib/records'
import { firstNameOf } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { FaceRow } from '@/ui/faces/FaceRow'
import { MeetingStatePill } from '@/ui/pills/MeetingStatePill'
import { KeepRoom } from '@/ui/states/KeepRoom'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { askToStopSeries } from '../after/repeating'
import { FeedLink } from '../frame/FeedLink'

const MOST_FACES = 5

interface Props {
  activity: Activity
  isHost: boolean
  asPane: boolean
}

/** Says why there will be no meeting, and what to do instead. */
export function CancelledBlock({ activity, isHost, asPane }: Props) {
  const styles = useStyles()
  const { host, cancelReason } = activity
  // A reason of nothing but spaces becomes an empty string and counts as none, both in the pill
  // and in the host's note.
  const reason = cancelReason?.trim()
  return (
    <View style={styles.block}>
      <MeetingStatePill
        phase="after"
        label={reason ? `ОТМЕНЕНА · ${firstNameOf(host.name)}: ${reason}` : 'ОТМЕНЕНА'}
        style={styles.pill}
      />
      {isHost ? (
        <HostNextStep activity={activity} isReasonKnown={!!reason} />
      ) : (
        <FeedLink label="Другие встречи рядом ›" asPane={asPane} />
      )}
    </View>
  )
}

/**
 * A component of its own, so that the series is requested for the host alone; hooks in
 * CancelledBlock would run for guests, too.
 */
function HostNextStep({ activity, isReasonKnown }: { activity: Activity; isReasonKnown: boolean }) {
  const router = useRouter()
  const styles = useStyles()
  const { id, type, host, people = [] } = activity
  // The host is taken out before the cut: of a host and six guests five faces remain, not four.
  const guests = people.filter(person => person.id !== host.id).slice(0, MOST_FACES)
  // Undefined until there is an answer, which the comparison with true below treats like a series
  // that is not active.
  const series = useLoad(() => getSeries(id), [id]).data
  return (
    <>
      {isReasonKnown && <Text style={styles.note}>Гости получили сообщение с причиной</Text>}
      {guests.length > 0 && (
        <FaceRow align="start" faces={guests.map(guest => ({ ...guest, name: firstNameOf(guest.name) }))} />
      )}
      <PrimaryAction
        size="lg"
        label="Собрать заново на другой день ›"
        onPress={() => router.push({ pathname: '/create', params: { repeatOf: id } })}
      />
      {type !== 'trip' && <Text style={styles.note}>Фраза та же — выберите только день</Text>}
      <KeepRoom until={series?.active === true}>
        <TextLink label="Остановить серию" onPress={() => askToStopSeries(id)} />
      </KeepRoom>
    </>
  )
}

/**
 * `pill` overrides the radius of MeetingStatePill, and `note` serves both lines of the host's
 * part.
 */
const useStyles = themedStyles(theme => ({
  block: { gap: 12 },
  // A long reason takes several lines.
  pill: { borderRadius: 14 },
  note: TEXT.note(theme),
}))
