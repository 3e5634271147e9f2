/*
 * Draws one meeting as a card that opens it, with either the faces of its people or a button to
 * repeat it, never both. Two clocks are at work: now, given by the caller, tells past from coming,
 * while today comes from a hook and names the day. Both go to whenLine for the second line of
 * text.
 */
import { router } from 'expo-router'
import { View } from 'react-native'

import { repeatHref } from '@/lib/activities/after/recaps'
import type { MySide } from '@/lib/activities/mine'
import { useToday } from '@/lib/async/useNow'
import type { Activity } from '@/lib/records'
import { RowButton } from '@/ui/buttons/RowButton'
import { FaceStack } from '@/ui/faces/FaceStack'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import { isPast, whenLine } from './meetings'

interface Props {
  activity: Activity
  /** On the host's side every past meeting can be repeated, on the guest's only an owned one. */
  tab: MySide
  /** Tells past from coming. The day's name follows the clock by itself. */
  now: number
  /**
   * Takes off the margin above and cuts the vertical padding from 14 to 10, for a parent that sets
   * its own gaps.
   */
  compact?: boolean
}

export function MyActivityRow({ activity, tab, now, compact = false }: Props) {
  const styles = useStyles()
  const today = useToday()
  const { id, title, myRole, people } = activity
  // A meeting that began four hours ago with no end given is past. On the guest's side its owner
  // gets the button and a mere guest does not; on the host's side myRole is not asked.
  const canRepeat = isPast(activity, now) && (myRole === 'owner' || tab === 'host')
  // The repeat button is a sibling of the pressable part, not a child, so pressing it does not
  // open the meeting as well. The id is encoded so that a slash or a question mark in it cannot
  // change the route.
  return (
    <View style={[styles.card, !compact && styles.spaced]}>
      <Pressable
        label={null}
        onPress={() => router.navigate(`/activity/${encodeURIComponent(id)}`)}
        style={({ pressed }) => [styles.meeting, compact && styles.compact, pressed && DIMMED]}
      >
        <View style={styles.words}>
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <Text numberOfLines={2} style={styles.when}>
            {whenLine(activity, now, today)}
          </Text>
        </View>
        {!canRepeat && <FaceStack people={people} size={26} most={3} tone="ink" />}
      </Pressable>
      {canRepeat && (
        <RowButton label="Повторить" spoken={`Повторить: ${title}`} onPress={() => router.navigate(repeatHref(id))} />
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: { ...outlinedCard(theme), flexDirection: 'row', alignItems: 'center', gap: 10, paddingRight: 14 },
  spaced: { marginTop: 10 },
  meeting: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 14, paddingLeft: 16 },
  compact: { paddingVertical: 10 },
  words: { flex: 1, gap: 2 },
  title: TEXT.strong(theme),
  when: TEXT.meta(theme),
}))
