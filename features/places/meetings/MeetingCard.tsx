/*
 * Draws one meeting as a card with two separate touch targets: the whole card opens it, and a
 * small button leaves it or asks to join. The kind, the time and the viewer's state are worked out
 * from the activity and `now` at each drawing, and the state then chooses both the words and the
 * button. Nothing is kept or sent here: presses go to the parent through callbacks.
 */
import { StyleSheet, View } from 'react-native'

import { visibilityLabel } from '@/lib/activities/texts'
import { hereWhen, meetingCardState } from '@/lib/places/lines'
import type { Activity } from '@/lib/records'
import { folded } from '@/lib/text/folded'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { FaceStack } from '@/ui/faces/FaceStack'
import { Pressable } from '@/ui/Pressable'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { CATEGORY_BY_TYPE, outlinedCard, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { MarkPill } from '../shared/MarkPill'
import { whoGoesLine } from './meetingTexts'

interface Props {
  activity: Activity
  /**
   * Passed in and not read from the clock, so the card moves on, say from joinable to ended, only
   * when the parent draws it with a later time.
   */
  now: number
  /**
   * Shows only on the button that asks to join; leaving and opening take no notice of it.
   */
  busy: boolean
  onOpen: () => void
  onJoin: () => unknown
  /**
   * Called on a press of the mark that says the viewer is going. The card itself asks for no
   * confirmation.
   */
  onLeave: () => void
}

/** A meeting at the place, with what the viewer is to it. */
export function MeetingCard({ activity, now, busy, onOpen, onJoin, onLeave }: Props) {
  const styles = useStyles()
  // A type without a category falls back on the meeting's own title, so the heading is not left
  // without a kind.
  const kind = CATEGORY_BY_TYPE[activity.type]?.label ?? activity.title
  // A title that only repeats the kind is dropped, or the card would say it twice. After the
  // fallback above the two are the same text, and it stands once, as the heading.
  const title = folded(activity.title.trim()) === folded(kind) ? '' : activity.title
  const when = hereWhen(activity, now)
  const state = meetingCardState(activity, now)
  // For a full meeting the notice takes the place of the count and the host, both on the card and
  // in the spoken label.
  const whoGoes = state === 'full' ? 'мест нет' : whoGoesLine(activity)
  const access = visibilityLabel(activity.visibility)
  // The pressable's label speaks the kind, time, title and who goes in one go, and
  // `filter(Boolean)` leaves no stray stop for an empty title. The same lines are therefore
  // `aria-hidden`, or a screen reader would meet them twice. Only `going` and `approval` bring a
  // button; a state not named here shows none.
  return (
    <LiveRegion style={styles.card}>
      {/* Lies under the whole card, so that the action stays a button of its own. */}
      <Pressable
        label={[`${kind}, ${when}`, title, whoGoes].filter(Boolean).join('. ')}
        onPress={onOpen}
        style={({ pressed }) => [StyleSheet.absoluteFill, pressed && styles.pressed]}
      />
      <View style={styles.words}>
        <View aria-hidden style={styles.lines}>
          <Text numberOfLines={1} style={styles.title}>{`${kind} · ${when}`}</Text>
          {!!title && (
            <Text numberOfLines={2} style={styles.name}>
              {title}
            </Text>
          )}
          <Text numberOfLines={1} style={styles.meta}>
            {whoGoes}
          </Text>
        </View>
        {!!activity.people?.length && <FaceStack people={activity.people} />}
        {!!access && <Text style={styles.meta}>{access}</Text>}
        {state === 'hosting' && <Text style={styles.hosting}>Вы зовёте</Text>}
        {state === 'pending' && <Text style={styles.meta}>Заявка отправлена</Text>}
      </View>
      {state === 'going' && (
        <MarkPill filled icon="check" label="Вы идёте" spoken="Вы идёте, нажмите чтобы изменить" onPress={onLeave} />
      )}
      {state === 'approval' && <SecondaryAction size="sm" label="Попроситься" loading={busy} onPress={onJoin} />}
    </LiveRegion>
  )
}

/**
 * The words lie above the pressable, and `pointerEvents: 'none'` lets touches through to it.
 * Without that, a tap on the text would not open the meeting.
 */
const useStyles = themedStyles(theme => ({
  card: { ...outlinedCard(theme), alignItems: 'flex-start', gap: 10, padding: 16 },
  pressed: { borderRadius: SHAPE.radiusField, backgroundColor: theme.panel },
  words: { alignSelf: 'stretch', alignItems: 'flex-start', gap: 8, pointerEvents: 'none' },
  lines: { maxWidth: '100%', gap: 2 },
  title: TEXT.title(theme),
  name: TEXT.strong(theme),
  meta: TEXT.meta(theme),
  hosting: {
    ...TEXT.label(theme),
    borderRadius: SHAPE.radiusPill,
    overflow: 'hidden',
    paddingVertical: 6,
    paddingHorizontal: 14,
    backgroundColor: theme.ink,
    color: theme.bg,
  },
}))
