/** One meeting in a list: what it is, when, where and with whom, and the button to join it. */
import { memo } from 'react'
import { StyleSheet, View } from 'react-native'

import { categoryOf } from '@/lib/activities/rules'
import { standingOf } from '@/lib/activities/standing'
import { proofLines } from '@/lib/activities/texts'
import { useNow } from '@/lib/async/useNow'
import type { Activity, Coordinates } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { Icon, type IconName } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { hardShadow, outlinedCard, SHAPE, TEXT, themedStyles, useTheme, WORDS_AND_BUTTON } from '@/ui/theme'

import { CardHost } from './cards/CardHost'
import { metaLine, seatsLabel } from './cards/cardTexts'
import { JoinButton } from './cards/JoinButton'
import { useIsShownBeside } from './cards/shownBeside'

/** Gets the meeting, so that all cards of a list can share one function. */
type Action = (activity: Activity) => void

interface Props {
  activity: Activity
  /** Opens the meeting. */
  onPress: Action
  /** Joins or leaves it. */
  onJoin?: Action
  onHost?: Action
  onMore?: Action
  hideDistance?: boolean
  /** The distance counts from there: the list was not searched around a point. */
  me?: Coordinates | null
  /** A past meeting has to be looked back on first. */
  joinBlocked?: boolean
}

/** Keeps nothing of its meeting: a list reuses it for others. */
export const ActivityCard = memo(function ActivityCard({
  activity,
  onPress,
  onJoin,
  onHost,
  onMore,
  hideDistance = false,
  me,
  joinBlocked = false,
}: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const now = useNow()
  const isShown = useIsShownBeside(activity.id)
  const { title, community, reason, purpose } = activity
  const category = categoryOf(activity.type).label
  const meta = metaLine(activity, hideDistance, now, me)
  const isOver = ['cancelled', 'over'].includes(standingOf(activity, { now }))
  const seats = isOver ? null : seatsLabel(activity)
  const proof = isOver ? '' : dotted(...proofLines(activity))
  const spoken = [title, category, meta, seats?.text, community?.name, reason, purpose, proof]
  return (
    <View style={styles.card}>
      {/* Lies under the whole card, so that the other buttons stay buttons of their own. */}
      <Pressable
        label={spoken.filter(Boolean).join(', ')}
        aria-selected={isShown}
        onPress={() => onPress(activity)}
        style={({ pressed }) => [StyleSheet.absoluteFill, styles.ground, (pressed || isShown) && styles.marked]}
      />
      <View aria-hidden style={styles.words}>
        <View style={[styles.top, onMore && styles.besideMore]}>
          <Text maxFontSizeMultiplier={1.4} style={styles.category}>
            {category}
          </Text>
          {seats && (
            <View style={[styles.seats, seats.urgent && styles.urgent]}>
              <Text maxFontSizeMultiplier={1.4} style={[styles.seatsText, seats.urgent && styles.urgentText]}>
                {seats.text}
              </Text>
            </View>
          )}
        </View>
        <Text balanced maxFontSizeMultiplier={1.6} numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        <Text maxFontSizeMultiplier={1.4} numberOfLines={2} style={styles.detail}>
          {meta}
        </Text>
        {community && <IconLine icon="users" text={community.name} />}
        {!!reason && <IconLine icon="check" text={reason} />}
        {!!purpose && (
          <Text maxFontSizeMultiplier={1.4} numberOfLines={2} style={[styles.detail, styles.purpose]}>
            {purpose}
          </Text>
        )}
        {/* The app's own words, which mean little when they break off. */}
        {!!proof && <IconLine icon="users" text={proof} lines={0} />}
      </View>
      {onMore && (
        <Pressable label="Действия со встречей" hitSlop={11} onPress={() => onMore(activity)} style={styles.more}>
          <Icon name="more" size={20} color={ink} strokeWidth={3} />
        </Pressable>
      )}
      <View style={styles.foot}>
        <CardHost host={activity.host} onPress={onHost && (() => onHost(activity))} />
        <JoinButton activity={activity} now={now} onOpen={onPress} onJoin={onJoin} blocked={joinBlocked} />
      </View>
    </View>
  )
})

function IconLine({ icon, text, lines = 1 }: { icon: IconName; text: string; lines?: number }) {
  const styles = useStyles()
  const { muted } = useTheme()
  return (
    <View style={styles.iconLine}>
      <Icon name={icon} size={16} color={muted} />
      <Text maxFontSizeMultiplier={1.4} numberOfLines={lines} style={[styles.detail, styles.besideIcon]}>
        {text}
      </Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: {
    ...outlinedCard(theme),
    gap: 6,
    marginBottom: 12,
    paddingVertical: 12,
    paddingHorizontal: 16,
    backgroundColor: theme.surface,
    ...hardShadow(theme, SHAPE.shadow.card),
  },
  ground: { borderRadius: SHAPE.radiusCard - SHAPE.borderWidth },
  marked: { backgroundColor: theme.panel },
  words: { gap: 6, pointerEvents: 'none' },
  top: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  besideMore: { marginRight: 32 },
  // As high as the seats beside it, which not every card has: the dots stand on this line.
  category: { ...TEXT.smallLabel(theme), lineHeight: 24, color: theme.muted },
  seats: {
    paddingVertical: 2,
    paddingHorizontal: 10,
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.ink,
  },
  seatsText: { ...TEXT.badge(theme), lineHeight: 16 },
  urgent: { backgroundColor: theme.ink },
  urgentText: { color: theme.bg },
  title: { ...TEXT.cardTitle(theme), lineHeight: 25 },
  detail: { ...TEXT.note(theme), lineHeight: 19 },
  purpose: { color: theme.ink },
  iconLine: { flexDirection: 'row', alignItems: 'flex-start', gap: 6 },
  besideIcon: { flex: 1 },
  more: { position: 'absolute', top: 14, right: 14 },
  foot: { ...WORDS_AND_BUTTON, gap: 10, marginTop: 4, pointerEvents: 'box-none' },
}))
