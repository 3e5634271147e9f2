/*
 * Shows a host how many guests have signed up, with a few faces and a link to the full list, or
 * with ways to invite while there are none. The roster supplies the confirmations, and the
 * activity record stands in when it can't be loaded. The meeting's phase decides whether answers
 * are due, which changes both the headline and the words under the faces. With no guests, the
 * phase sets how prominent the button is.
 */
import { useRouter } from 'expo-router'

import type { MeetingPhase } from '@/lib/activities/phases'
import { loadRoster, wasThere } from '@/lib/activities/roster'
import { activityView, hostShareAction } from '@/lib/activities/rules'
import { useLoad } from '@/lib/async/useLoad'
import { openProfile } from '@/lib/people/person'
import type { Activity, ActivityMember } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { type Face, FaceRow } from '@/ui/faces/FaceRow'
import { FailedRow } from '@/ui/states/FailedRow'
import { KeepRoom } from '@/ui/states/KeepRoom'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

/**
 * Also the threshold for the link to everybody: 5 guests have no link, 6 get five faces and the
 * link.
 */
const FACES_SHOWN = 5

const hasConfirmed = ({ membershipStatus }: ActivityMember): boolean => membershipStatus === 'confirmed'

/**
 * The order sets the priority: when answers are due, a guest who is there reads 'на месте' even if
 * they had confirmed. 'придёт' shows in every phase, while 'ждём' needs an answer to be due.
 */
function roleOf(guest: ActivityMember, isAnswerDue: boolean): string | undefined {
  if (isAnswerDue && wasThere(guest)) return 'на месте'
  if (hasConfirmed(guest)) return 'придёт'
  return isAnswerDue ? 'ждём' : undefined
}

const faceOf = (guest: ActivityMember, isAnswerDue: boolean): Face => ({
  ...guest,
  name: firstNameOf(guest.name),
  confirmed: hasConfirmed(guest),
  role: roleOf(guest, isAnswerDue),
})

interface Props {
  activity: Activity
  phase: MeetingPhase
  onShare?: () => void
}

/** Who has signed up, and from the eve on who of them has confirmed. */
export function GuestsCard({ activity, phase, onShare }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const { id, host } = activity
  // The record doesn't tell who has confirmed.
  const roster = useLoad(() => loadRoster(id), [id], { follows: activity })

  // Without the roster the record still names the first guests, and counts them all.
  const people: ActivityMember[] = roster.data ?? activity.people ?? []
  // The host is taken out so that neither the faces nor the number of confirmations includes them.
  // The inner `id` is the person's and hides the activity's.
  const guests = people.filter(({ id }) => id !== host.id)
  // The length of `guests` would be too low whenever the record names fewer people than it counts.
  const { guests: count } = activityView(activity, {}, roster.data)
  // A failed roster turns this off even on the eve: the record has no confirmations, so the card
  // would report 0 confirmed and mark guests as awaited who may have answered.
  const isAnswerDue = roster.state !== 'failed' && (phase === 'eve' || phase === 'now')
  return (
    <KeepRoom until={roster.state !== 'loading'} style={styles.card}>
      <Text style={styles.report}>
        {dotted(
          `Гостей\u00a0записалось\u00a0${count}`,
          isAnswerDue && `подтвердили\u00a0${guests.filter(hasConfirmed).length}`,
        )}
      </Text>
      {roster.state === 'failed' && <FailedRow onRetry={roster.reload} />}
      {count === 0 ? (
        <NoGuests activity={activity} phase={phase} onShare={onShare} />
      ) : (
        <FaceRow
          faces={guests.slice(0, FACES_SHOWN).map(guest => faceOf(guest, isAnswerDue))}
          onPress={face => openProfile(face.id)}
        />
      )}
      {count > FACES_SHOWN && (
        <TextLink
          label={`Все ${count} ›`}
          onPress={() => router.push({ pathname: '/activity/[id]/members', params: { id } })}
          style={styles.all}
        />
      )}
    </KeepRoom>
  )
}

function NoGuests({ activity: { id, visibility }, phase, onShare }: Props) {
  const styles = useStyles()
  const router = useRouter()
  // Once the meeting is on, marking who came matters more.
  const Action = phase === 'now' ? SecondaryAction : PrimaryAction
  // Where the share action is 'invite', a link would not open the meeting, so only the personal
  // way is offered. Otherwise the button depends on `onShare`, and without that the hint stands
  // alone.
  return hostShareAction(visibility) === 'invite' ? (
    <>
      <Text style={styles.hint}>Встреча для приглашённых — по ссылке её не откроют. Позовите лично.</Text>
      <Action
        label="Позвать лично"
        onPress={() => router.push({ pathname: '/activity/[id]/invite', params: { id } })}
      />
    </>
  ) : (
    <>
      <Text style={styles.hint}>Пока никто не записался — отправьте ссылку или позовите лично.</Text>
      {onShare && <Action label="Позвать по ссылке" onPress={onShare} />}
    </>
  )
}

const useStyles = themedStyles(theme => ({
  card: { ...outlinedCard(theme), gap: 12, padding: 16 },
  report: TEXT.sectionTitle(theme),
  hint: TEXT.note(theme),
  all: { alignSelf: 'flex-start' },
}))
