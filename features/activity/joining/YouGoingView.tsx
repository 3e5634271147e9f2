/*
 * Lays out the cover that follows joining: a heading with the weekday, the facts, cards with
 * things to do now, and a bar with the button to finish. YouGoingView decides whether the invite
 * and recognition cards apply, while ReminderCard decides for itself from the phone's permission
 * and holds the only state here. The activity is only read and passed on to the helpers that
 * invite, keep a seat or fill the calendar.
 */
import type { ReactNode } from 'react'
import { ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { addToCalendar } from '@/lib/activities/calendar'
import { weekdayIn } from '@/lib/activities/feed/weekPlan'
import { goWithFriend, inviteOneFriend } from '@/lib/activities/invitations'
import { opensByLink } from '@/lib/activities/rules'
import { seatsPhrase } from '@/lib/activities/seats'
import { guestInvitePreview } from '@/lib/activities/texts'
import { useLoad } from '@/lib/async/useLoad'
import { openAppSettings } from '@/lib/device/app/appSettings'
import { areNotificationsAllowed, askForNotifications } from '@/lib/device/background/notifications'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf, formatClock, formatDayLong } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { PaperCard } from '@/ui/cards/PaperCard'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Cover } from '@/ui/screen/Cover'
import { useContentColumn } from '@/ui/screen/layout'
import { Text } from '@/ui/Text'
import { DIMMED, SHAPE, TEXT, themedStyles, useTheme, WORDS_AND_BUTTON } from '@/ui/theme'

interface Props {
  activity: Activity
  /** Free seats. */
  left: number
  /**
   * The view doesn't hide itself on this press: whoever renders it must take it away.
   */
  onDone: () => void
}

/** Covers the activity's page right after joining and offers what is best done now. */
export function YouGoingView({ activity, left, onDone }: Props) {
  const styles = useStyles()
  const theme = useTheme()
  // Given to both the scrolled content and the bottom bar, so that their edges line up.
  const column = useContentColumn()
  // The top inset is added to the padding of 24, while the bottom one competes with a minimum of
  // 16: an inset of 34 gives 34, and an inset of 0 gives 16.
  const { top, bottom } = useSafeAreaInsets()
  const { title, startsAt, place, howToFind, host, myPlusOne } = activity
  // Serves both as the label of the cover and as the visible heading, so the two can't drift
  // apart. The preposition comes with the weekday, as in «в пятницу».
  const heading = `Вы идёте ${weekdayIn(startsAt)}`

  // The invite card needs an activity that opens by link, and either a free seat or a plus-one
  // record of the viewer's. With left at 0 and no such record it is gone; with the record it stays
  // even in a full meeting. The double negations turn an empty string into false, because React
  // Native can't render a bare string outside a Text.
  return (
    <Cover testID="you-going" label={heading}>
      <ScrollView
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.content, styles.inset, column, { paddingTop: top + 24 }]}
      >
        <View aria-hidden style={styles.badge}>
          <Icon name="check" size={30} strokeWidth={3.2} color={theme.bg} />
        </View>
        <Text role="heading" style={styles.heading}>
          {heading}
        </Text>
        <Text style={styles.facts}>{dotted(title, formatClock(startsAt), place)}</Text>

        {opensByLink(activity) && (left > 0 || !!myPlusOne) && <InviteCard activity={activity} left={left} />}

        <PaperCard>
          <TitleRow title="В календарь" note={formatDayLong(startsAt)}>
            <SecondaryAction
              size="sm"
              testID="you-going-calendar"
              label="Добавить"
              onPress={() => addToCalendar(activity)}
            />
          </TitleRow>
        </PaperCard>

        {!!howToFind && (
          <PaperCard>
            <Text style={styles.cardTitle}>Как нас узнать</Text>
            <Text style={styles.strong}>{howToFind}</Text>
            {!!firstNameOf(host.name) && <Text style={styles.muted}>Напишите в чат встречи, если не найдёте.</Text>}
          </PaperCard>
        )}

        <ReminderCard />
      </ScrollView>

      <BottomBar style={{ paddingHorizontal: 0, paddingBottom: Math.max(bottom, 16) }}>
        <View style={[styles.inset, column]}>
          <SecondaryAction size="lg" testID="you-going-done" label="Готово" onPress={onDone} />
        </View>
      </BottomBar>
    </Cover>
  )
}

/**
 * Here left may be 0, as a plus-one record alone is enough to show the card. The note on seats is
 * then dropped instead of counting none.
 */
function InviteCard({ activity, left }: Omit<Props, 'onDone'>) {
  const styles = useStyles()
  const { myPlusOne, status } = activity
  // Both are only displayed: the button hands the activity itself to inviteOneFriend, so a change
  // to this preview doesn't change what is sent.
  const { text, link } = guestInvitePreview(activity)
  // A seat can be kept only before the start, and only while none is held and no friend has joined
  // on it. With held true the link goes, but the invite button above it stays.
  const canKeepSeat = !!myPlusOne && !myPlusOne.held && !myPlusOne.guestJoined && status === 'upcoming'

  return (
    <PaperCard>
      <TitleRow title="Позвать одного" note={left > 0 ? `осталось ${seatsPhrase(left)}` : undefined}>
        <PrimaryAction size="sm" testID="you-going-invite" label="Позвать" onPress={() => inviteOneFriend(activity)} />
      </TitleRow>
      <View style={styles.quote}>
        <Text style={styles.quoteText}>{text}</Text>
        <Text numberOfLines={1} style={styles.muted}>
          {link}
        </Text>
      </View>
      {canKeepSeat && (
        <TextLink
          label="Иду с другом — придержать место ›"
          spoken="Иду с другом — придержать место"
          hitSlop={6}
          onPress={() => goWithFriend(activity)}
          style={styles.link}
        />
      )}
    </PaperCard>
  )
}

/** Shown only while the phone would not remind of the meeting. */
function ReminderCard() {
  const styles = useStyles()
  // Undefined until the first read is done. The read is repeated when the app comes back to the
  // front, which is how a switch flipped in the settings reaches this card; the setter records a
  // grant without another read.
  const { data: notificationsOn, set: setNotificationsOn } = useLoad(areNotificationsAllowed, [], { onResume: true })

  const turnOn = async () => {
    // A refusal and a failed request end alike, in the settings, since the catch turns an error
    // into false. That branch sets no state: the card stays until the read on return finds the
    // permission.
    if (await askForNotifications().catch(() => false)) setNotificationsOn(true)
    else await openAppSettings()
  }

  // Compared with false on purpose: a plain negation would also match undefined and flash the card
  // before the permission is known.
  if (notificationsOn !== false) return null
  return (
    <Pressable
      testID="you-going-notify"
      label={null}
      onPress={turnOn}
      style={({ pressed }) => [styles.dashed, pressed && DIMMED]}
    >
      <TitleRow title="Напомним заранее" note="уведомления выключены">
        <Text style={styles.strong}>Включить ›</Text>
      </TitleRow>
    </Pressable>
  )
}

/**
 * The children stand beside the words. Two cards put a button there, but ReminderCard puts plain
 * text, because its whole surface is already the thing to press. A missing or empty note takes up
 * no line.
 */
function TitleRow({ title, note, children }: { title: string; note?: string; children: ReactNode }) {
  const styles = useStyles()
  return (
    <View style={styles.titleRow}>
      <View style={styles.titles}>
        <Text style={styles.cardTitle}>{title}</Text>
        {!!note && <Text style={styles.muted}>{note}</Text>}
      </View>
      {children}
    </View>
  )
}

/**
 * Where a lineHeight follows a spread text style, the order matters: placed before the spread, it
 * would lose to any lineHeight the shared style has.
 */
const useStyles = themedStyles(theme => ({
  inset: { paddingHorizontal: 20 },
  content: { gap: 14, paddingBottom: 24 },
  badge: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.ink,
  },
  heading: { ...TEXT.hero(theme), lineHeight: 34 },
  facts: TEXT.lead(theme),
  titleRow: { ...WORDS_AND_BUTTON, columnGap: 12, rowGap: 6 },
  titles: { flex: 1, minWidth: 120, gap: 2 },
  cardTitle: TEXT.title(theme),
  strong: { ...TEXT.strong(theme), lineHeight: 21 },
  muted: { ...TEXT.meta(theme), lineHeight: 19 },
  quote: { gap: 4, padding: 12, borderRadius: SHAPE.radiusField, backgroundColor: theme.panel },
  quoteText: TEXT.body(theme),
  link: { alignSelf: 'flex-start', paddingTop: 4 },
  dashed: {
    padding: 16,
    borderRadius: SHAPE.radiusCard + 4,
    borderWidth: SHAPE.borderWidth,
    borderStyle: 'dashed',
    borderColor: theme.line,
  },
}))
