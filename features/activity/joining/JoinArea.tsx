/*
 * Draws the one wide control of the dock from the viewer's standing. The cases are tried in a
 * fixed order: a finished activity, the acting host, any other host, and then everyone else. The
 * first two give a flat pill with nothing to press and the third a dimmed likeness of the guests'
 * button. The last is a live button, with words and action named by joinButton and handlers
 * supplied by membership.
 */
import { View } from 'react-native'

import { joinLabel } from '@/lib/activities/joining'
import type { ActivityView } from '@/lib/activities/rules'
import type { Activity } from '@/lib/records'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { TextWithSigns } from '@/ui/TextWithSigns'
import { DISABLED, Fonts, hardShadow, outlinedPill, PRESSED, SHAPE, themedStyles } from '@/ui/theme'

import { joinButton } from './joinButton'
import type { Membership } from './useMembership'

interface Props {
  activity: Activity
  view: ActivityView
  membership: Membership
  guestRef?: string
}

/** The main area of the dock: joins, takes the join back, or says what there is instead. */
export function JoinArea({ activity, view, membership, guestRef }: Props) {
  const styles = useStyles()
  const { isHost, isActingHost, joined, finished } = view

  // Has to come first, or a host would still be shown as organising a meeting that is over. Past a
  // trip, somebody who joined or hosted reads «Вы были», and anybody else «Поездка прошла».
  if (finished) {
    const past = activity.type === 'trip' ? 'Поездка прошла' : 'Встреча прошла'
    return <StatePill label={joined || isHost ? 'Вы были' : past} />
  }
  if (isActingHost) return <StatePill label="Вы организатор ✓" spoken="Вы организатор" />
  if (isHost) {
    return (
      <View
        accessible
        role="img"
        aria-label="Пойду — так кнопку видят гости"
        aria-disabled
        style={[styles.button, styles.primary, DISABLED]}
      >
        <Text style={[styles.label, styles.primaryLabel]}>{joinLabel()}</Text>
      </View>
    )
  }

  // Without a spoken form the label is read out. A pending request has both: it shows «Заявка
  // отправлена» but is announced as «Отозвать заявку», which is what a press does.
  const { label, spoken = label, press } = joinButton(activity, guestRef)
  const takesIn = press === 'join'
  const { busy, join, leave, leaveQueue, leaveAtOnce } = membership
  // Keys must match the values of press in joinButton. Withdrawing a request goes straight to
  // leaveAtOnce, while leaveQueue asks first and leave asks when there is a question to ask.
  const presses = { join, leave, leaveQueue, withdraw: leaveAtOnce }
  return (
    <Pressable
      // The second half of a double tap must not take back what the first has done.
      key={press}
      label={spoken}
      disabled={busy || !press}
      aria-busy={busy}
      onPress={press && presses[press]}
      style={({ pressed }) => [
        styles.button,
        takesIn && styles.primary,
        pressed && PRESSED,
        (busy || !press) && DISABLED,
      ]}
    >
      <TextWithSigns style={[styles.label, takesIn && styles.primaryLabel]}>{label}</TextWithSigns>
    </Pressable>
  )
}

/**
 * Read out as a single image, so `spoken` can leave out a sign such as the tick that `label`
 * shows.
 */
function StatePill({ label, spoken = label }: { label: string; spoken?: string }) {
  const styles = useStyles()
  return (
    <View accessible role="img" aria-label={spoken} style={styles.pill}>
      <TextWithSigns style={styles.label}>{label}</TextWithSigns>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  button: {
    ...outlinedPill(theme),
    flex: 1,
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: 8,
    paddingHorizontal: 18,
    backgroundColor: theme.surface,
    ...hardShadow(theme, SHAPE.shadow.cta),
  },
  primary: { backgroundColor: theme.btn },
  pill: {
    flex: 1,
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 18,
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.panel,
  },
  label: { textAlign: 'center', fontFamily: Fonts.bold, fontSize: 16, color: theme.ink },
  primaryLabel: { color: theme.btnInk },
}))
