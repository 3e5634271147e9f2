/** What hosts see on the page of their own activity, in place of what it tells the guests. */
import { useRouter } from 'expo-router'
import { useState } from 'react'
import { View } from 'react-native'

import { hostLiveLine, meetingPhase } from '@/lib/activities/phases'
import { visibilityLabel } from '@/lib/activities/texts'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { TextLink } from '@/ui/buttons/TextLink'
import { PressableCard } from '@/ui/cards/PressableCard'
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { InviteFaces } from './invite/InviteFaces'
import { AccessSheet } from './panel/AccessSheet'
import { BlockRow } from './panel/BlockRow'
import { GuestsCard } from './panel/GuestsCard'
import { TEXT_FIELDS, type TextFieldName, TEXTS } from './panel/hostTexts'
import { TextEditSheet } from './panel/TextEditSheet'

/**
 * The panel reads no clock: now comes from the caller in milliseconds, and both the live line and
 * the phase of the guest card follow from it.
 */
interface Props {
  activity: Activity
  now: number
  onShare?: () => void
}

/**
 * Stacks what the host acts on: the live strip, guests, requests, people to invite, then a row for
 * each text and for access. Pressing a row sets editing, and the sheet whose part matches becomes
 * visible, so no more than one is open. The sheets stay mounted while closed.
 */
export function HostViewPanel({ activity, now, onShare }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const router = useRouter()
  // Holds an object rather than the bare name, because each opening then has an identity of its
  // own. If the host closes "purpose" during a save and opens it again, the name is the same but
  // the object is new, so the late onClose changes nothing. Inside that updater now means the
  // current editing value, not the time.
  const [editing, setEditing] = useState<{ part: TextFieldName | 'access' }>()
  // A missing status counts as upcoming, so the people to invite are shown; a missing pendingCount
  // hides the row of requests.
  const { id, startsAt, endsAt, status = 'upcoming', visibility, requiresApproval, pendingCount = 0 } = activity
  // When this is empty the whole strip goes, and with it the link to the check-in.
  const liveLine = hostLiveLine(startsAt, endsAt, new Date(now))

  // A save that ends late closes no sheet that was opened since.
  const sheet = { activity, onClose: () => setEditing(now => (now === editing ? undefined : now)) }

  // The rules are a list and are joined into one line for their row, while the other texts are
  // shown as they are. An activity without a visibility label reads "Все", followed by a note on
  // approval where that is required.
  return (
    <View style={styles.panel}>
      {!!liveLine && (
        <View style={styles.live}>
          <Text style={styles.liveLine}>{liveLine}</Text>
          <TextLink label="Отметить, кто пришёл ›" onPress={() => router.push(`/checkin/${encodeURIComponent(id)}`)} />
        </View>
      )}
      <GuestsCard activity={activity} phase={meetingPhase(startsAt, endsAt, now)} onShare={onShare} />
      {pendingCount > 0 && (
        <PressableCard
          label={`Заявки · ${pendingCount}`}
          onPress={() => router.push({ pathname: '/activity/[id]/requests', params: { id } })}
          style={styles.requests}
        >
          <Text style={styles.requestsLabel}>Заявки · {pendingCount}</Text>
          <ForwardIcon color={ink} />
        </PressableCard>
      )}
      {(status === 'upcoming' || status === 'ongoing') && (
        <InviteFaces
          activity={activity}
          title="Ещё не позвали"
          caption="из вашего круга и с прошлых встреч — позвать лично, не рассылкой"
        />
      )}
      {TEXT_FIELDS.map(field => (
        <BlockRow
          key={field}
          label={TEXTS[field].title}
          value={field === 'rules' ? dotted(...(activity.rules ?? [])) : activity[field]}
          hint={TEXTS[field].hint}
          onPress={() => setEditing({ part: field })}
        />
      ))}
      <BlockRow
        label="Доступ"
        value={dotted(visibilityLabel(visibility) ?? 'Все', requiresApproval && 'заявки одобряете вы')}
        onPress={() => setEditing({ part: 'access' })}
      />
      {TEXT_FIELDS.map(field => (
        <TextEditSheet key={field} visible={editing?.part === field} field={field} {...sheet} />
      ))}
      <AccessSheet visible={editing?.part === 'access'} {...sheet} />
    </View>
  )
}

/**
 * Aligning the live strip to the start keeps the link as wide as its words instead of stretching
 * it across the card.
 */
const useStyles = themedStyles(theme => ({
  panel: { gap: 12 },
  live: { ...outlinedCard(theme), alignItems: 'flex-start', gap: 6, padding: 16 },
  liveLine: TEXT.cardTitle(theme),
  requests: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingVertical: 14,
    paddingHorizontal: 16,
  },
  requestsLabel: TEXT.title(theme),
}))
