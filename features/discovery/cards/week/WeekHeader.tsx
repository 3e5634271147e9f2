import { View } from 'react-native'

import { meetingsCount } from '@/lib/activities/feed/weekPlan'
import { RoundButton } from '@/ui/buttons/RoundButton'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { outlinedPill, SHAPE, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  dateLabel: string
  /** How many meetings the user has. */
  count: number
  /** Unread notifications. */
  unread: number
  onSearch: () => void
  onBell: () => void
  title?: string
}

/** The top of the first tab. */
export function WeekHeader({ dateLabel, count, unread, onSearch, onBell, title = 'Ваша неделя' }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.header}>
      <View style={styles.line}>
        <Text numberOfLines={1} style={styles.date}>
          {dateLabel}
        </Text>
        <RoundButton
          testID="feed-search"
          icon="search"
          iconSize={20}
          label="Поиск и фильтры"
          onPress={onSearch}
          sinks
        />
        <View>
          <RoundButton
            icon="bell"
            iconSize={20}
            label={unread > 0 ? `Уведомления, непрочитанных: ${unread}` : 'Уведомления'}
            onPress={onBell}
            sinks
          />
          {unread > 0 && <View style={styles.dot} />}
        </View>
      </View>
      <View style={styles.line}>
        <Text
          role="heading"
          maxFontSizeMultiplier={1.2}
          numberOfLines={1}
          adjustsFontSizeToFit
          minimumFontScale={0.7}
          style={styles.title}
        >
          {title}
        </Text>
        {/* All that tells a screen reader of a join further down. */}
        <LiveRegion>
          {count > 0 && (
            <View testID="feed-week-count" style={styles.count}>
              <Text style={styles.countText}>{meetingsCount(count)}</Text>
            </View>
          )}
        </LiveRegion>
      </View>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  header: { gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  date: { ...TEXT.detail(theme), flex: 1 },
  dot: {
    position: 'absolute',
    top: -2,
    right: -2,
    width: 14,
    height: 14,
    borderRadius: SHAPE.radiusPill,
    borderWidth: 2,
    borderColor: theme.bg,
    backgroundColor: theme.ink,
    pointerEvents: 'none',
  },
  title: { ...TEXT.headline(theme), flex: 1 },
  count: { ...outlinedPill(theme), paddingVertical: 3, paddingHorizontal: 10 },
  countText: TEXT.smallLabel(theme),
}))
