/*
 * Offers the meetings found for a newcomer: the first as a large card, the others as rows, and
 * last a row for creating one's own. Nothing is loaded here; the meetings and the failure flag are
 * props, and `onRetry` asks the parent for them again. Both kinds of join button go through
 * `join`, which lets one request run at a time. Joining, the next button and the create row all
 * leave by `onLeave`, so the parent can finish the first steps before the route changes.
 */
import type { Href } from 'expo-router'
import { useRef, useState } from 'react'
import { View } from 'react-native'

import { StepShell } from '@/features/onboarding/StepShell'
import { firstMeetingMeta, firstMeetingSubtitle, goingOf } from '@/lib/activities/feed/firstMeeting'
import { joinActivity } from '@/lib/activities/joining'
import { whenOf } from '@/lib/activities/phases'
import { useToday } from '@/lib/async/useNow'
import { notifyFailure } from '@/lib/client/problems'
import type { Activity } from '@/lib/records'
import { firstNameOf } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { PaperCard } from '@/ui/cards/PaperCard'
import { Avatar } from '@/ui/faces/Avatar'
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Pressable } from '@/ui/Pressable'
import { FailedRow } from '@/ui/states/FailedRow'
import { Text } from '@/ui/Text'
import { DIMMED, DISABLED, outlinedPill, outlinedRow, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

import type { FirstMeetings } from './findFirstMeetings'

interface Props extends FirstMeetings {
  interests: readonly string[]
  onRetry: () => void
  /** Ends the first steps; the route opens above the feed. */
  onLeave: (next?: Href) => Promise<void>
}

/**
 * Handles the rejection, so `join` carries on after it and frees the buttons for another try.
 */
const tellFailure = (error: unknown): void =>
  notifyFailure('Не удалось записаться', error, 'Попробуйте ещё раз или откройте встречу.')

export function FirstMeetingsScreen({
  failed,
  meetings,
  isNearDevice,
  isPlaceKnown,
  interests,
  onRetry,
  onLeave,
}: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Read once and handed down, so the card and the rows reckon their times from the same day.
  const today = useToday()
  // The meeting being joined, or null. Any id disables all the join buttons, but the large card
  // shows its spinner only for its own.
  const [joiningId, setJoiningId] = useState<string | null>(null)
  // The buttons are disabled only with the next drawing: a second press can come before it.
  const isJoining = useRef(false)
  // An empty list gives `first` undefined and `others` empty. Then only the create row is left,
  // worded without "Или", and the next button becomes the primary one.
  const [first, ...others] = meetings
  const hasMeetings = first !== undefined

  // The ref is set before anything is awaited, so a second press in the same moment returns at the
  // first line. The state beside it is for drawing only.
  const join = async ({ id }: Activity) => {
    if (isJoining.current) return
    isJoining.current = true
    setJoiningId(id)
    const openMeeting = () => onLeave({ pathname: '/activity/[id]', params: { id } })
    // The two handlers stand side by side on purpose: `tellFailure` hears of a failed join, but
    // not of a failure while leaving. Leaving is awaited too, so the buttons stay locked until it
    // is through.
    await joinActivity(id, { quiet: true }).then(openMeeting, tellFailure)
    isJoining.current = false
    setJoiningId(null)
  }

  // The shell goes on by itself after any answer but false, and would count the step as submitted.
  // `onLeave` has already led away, so the answer is false. Awaiting it keeps the shell's button
  // loading meanwhile.
  const leaveForFeed = async () => {
    await onLeave()
    return false
  }

  // After a failed load there is no subtitle, since it is worded from the meetings. The rows show
  // the same short word on each button, so their labels add the title to tell them apart for a
  // screen reader.
  return (
    <StepShell
      step="done"
      title="Ваша первая встреча"
      subtitle={failed ? undefined : firstMeetingSubtitle(meetings, interests, isNearDevice, isPlaceKnown)}
      onNext={leaveForFeed}
      nextLabel="К неделе"
      nextTone={hasMeetings ? 'secondary' : 'primary'}
    >
      <View style={styles.list}>
        {failed && <FailedRow text="Встречи не загрузились" onRetry={onRetry} />}
        {first && <MainMeeting meeting={first} today={today} joiningId={joiningId} onJoin={join} />}
        {others.map(meeting => (
          <View key={meeting.id} style={styles.row}>
            <View style={styles.words}>
              <Text numberOfLines={1} style={styles.rowTitle}>
                {meeting.title}
              </Text>
              <Text numberOfLines={2} style={styles.detail}>
                {firstMeetingMeta(meeting, isNearDevice, today)}
              </Text>
            </View>
            <Pressable
              label={`Пойду: ${meeting.title}`}
              disabled={joiningId !== null}
              hitSlop={6}
              onPress={() => join(meeting)}
              style={({ pressed }) => [styles.pill, pressed && DIMMED, joiningId !== null && DISABLED]}
            >
              <Text style={styles.pillLabel}>Пойду</Text>
            </Pressable>
          </View>
        ))}
        <Pressable
          label={null}
          onPress={() => onLeave('/create')}
          style={({ pressed }) => [styles.row, styles.own, pressed && DIMMED]}
        >
          <View style={styles.words}>
            <Text style={styles.rowTitle}>{hasMeetings ? 'Или соберите свою' : 'Соберите свою'}</Text>
            <Text style={styles.detail}>Одна фраза — и ссылка для своих</Text>
          </View>
          <ForwardIcon color={ink} />
        </Pressable>
      </View>
    </StepShell>
  )
}

interface MainMeetingProps {
  meeting: Activity
  today: number
  joiningId: string | null
  onJoin: (meeting: Activity) => Promise<void>
}

/**
 * `loading` compares ids while `disabled` takes any id: when a row's meeting is being joined, this
 * button is disabled without a spinner.
 */
function MainMeeting({ meeting, today, joiningId, onJoin }: MainMeetingProps) {
  const styles = useStyles()
  const { id, title, place, host } = meeting
  return (
    <PaperCard>
      <View style={styles.top}>
        <Text style={styles.when}>{whenOf(meeting, today)}</Text>
        <Text style={styles.detail}>{goingOf(meeting)}</Text>
      </View>
      <Text numberOfLines={2} style={styles.title}>
        {title}
      </Text>
      <Text numberOfLines={1} style={styles.detail}>
        {place}
      </Text>
      <View style={styles.bottom}>
        <Avatar {...host} size={28} tone="ink" />
        <Text numberOfLines={1} style={[styles.detail, styles.words]}>
          ведёт {firstNameOf(host.name)}
        </Text>
        <PrimaryAction
          size="sm"
          testID="first-meeting-join"
          label="Пойду"
          loading={joiningId === id}
          disabled={joiningId !== null}
          onPress={() => onJoin(meeting)}
        />
      </View>
    </PaperCard>
  )
}

/**
 * `words` takes the free width, so long titles are cut and the buttons keep their size. `own`
 * comes after `row` in the style array, which lets its dashed border win.
 */
const useStyles = themedStyles(theme => ({
  list: { gap: 14 },
  top: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  when: TEXT.label(theme),
  title: { ...TEXT.cardTitle(theme), lineHeight: 25 },
  detail: { ...TEXT.detail(theme), lineHeight: 20 },
  bottom: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginTop: 4,
    paddingTop: 12,
    borderTopWidth: SHAPE.borderWidth,
    borderTopColor: theme.line,
  },
  words: { flex: 1, gap: 2 },
  row: outlinedRow(theme),
  rowTitle: { ...TEXT.strong(theme), lineHeight: 20 },
  pill: { ...outlinedPill(theme), paddingVertical: 8, paddingHorizontal: 14 },
  pillLabel: TEXT.label(theme),
  own: { borderStyle: 'dashed' },
}))
