/*
 * Offers the pills for someone already in the meeting, picked by role, status, link access and the
 * state of the seat for a friend. That seat, `myPlusOne`, moves between three states: free to
 * claim, held for a friend, or taken by a friend who has joined. Claiming and releasing share one
 * busy flag, so while either request runs neither can be pressed.
 */
import { View } from 'react-native'

import { addToCalendar } from '@/lib/activities/calendar'
import { goWithFriend, inviteOneFriend, releasePlusOne } from '@/lib/activities/invitations'
import { opensByLink } from '@/lib/activities/rules'
import { isFull } from '@/lib/activities/seats'
import { useBusy } from '@/lib/async/useBusy'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { Activity } from '@/lib/records'
import { Icon, type IconName } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedPill, PRESSED, TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  activity: Activity
  isHost: boolean
}

/** What people in the meeting can do before it: calendar, a friend, a seat for the friend. */
export function JoinedActions({ activity, isHost }: Props) {
  const styles = useStyles()
  const [busy, whileBusy] = useBusy()
  const { status, myPlusOne, waitlistCount = 0 } = activity
  // Nothing is left to arrange once the meeting is over or called off. The hooks above have to
  // stay above this return.
  if (status === 'completed' || status === 'cancelled') return null

  const hasLink = opensByLink(activity)
  // Undefined for hosts and during the meeting, which hides both seat pills at once, even if the
  // activity still carries a `myPlusOne`.
  const seat = !isHost && status !== 'ongoing' ? myPlusOne : undefined

  // Asks only when the meeting is full, since then the seat can't simply be taken again. The
  // question comes before `whileBusy`, so a refusal sends nothing and never sets the busy flag.
  const release = async () => {
    const question = {
      title: 'Отпустить место для друга?',
      message: waitlistCount > 0 ? 'Место сразу получит первый из очереди.' : 'Других свободных мест нет.',
      confirm: 'Отпустить',
      danger: true,
    }
    if (isFull(activity) && !(await askUser(question))) return
    await whileBusy(() => releasePlusOne(activity.id))
  }

  return (
    <View style={styles.row}>
      <ActionPill icon="calendar" label="В календарь" onPress={() => addToCalendar(activity)} />
      {!isHost && hasLink && (
        <ActionPill icon="share" label="Позвать одного" onPress={() => inviteOneFriend(activity)} />
      )}
      {seat?.held && <ActionPill icon="close" label="Место для друга · отпустить" disabled={busy} onPress={release} />}
      {hasLink && seat && !seat.held && !seat.guestJoined && (
        <ActionPill
          icon="userPlus"
          label="Иду с другом"
          disabled={busy}
          onPress={() => whileBusy(() => goWithFriend(activity))}
        />
      )}
    </View>
  )
}

/**
 * `onPress` may return anything, so handlers that give back a promise can be passed as they are.
 */
interface ActionPillProps {
  icon: IconName
  label: string
  onPress: () => unknown
  disabled?: boolean
}

function ActionPill({ icon, label, onPress, disabled }: ActionPillProps) {
  const styles = useStyles()
  const theme = useTheme()
  return (
    <Pressable
      label={label}
      onPress={onPress}
      disabled={disabled}
      style={({ pressed }) => [styles.pill, pressed && PRESSED]}
    >
      <Icon name={icon} size={16} color={theme.ink} />
      <Text numberOfLines={1} style={styles.label}>
        {label}
      </Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  pill: {
    ...outlinedPill(theme),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    maxWidth: '100%',
    minHeight: 40,
    paddingHorizontal: 14,
    backgroundColor: theme.surface,
  },
  label: { ...TEXT.label(theme), flexShrink: 1 },
}))
