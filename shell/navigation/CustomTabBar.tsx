/** The bar under the four tabs, with the way to a new meeting in its middle. */
import type { BottomTabBarProps } from 'expo-router/js-tabs'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { NewsMiniPlayer } from '@/features/news/NewsMiniPlayer'
import { useChatUnread } from '@/lib/chats/unread'
import { badgeCount } from '@/lib/text/format'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, Fonts, SHAPE, themedStyles, Type, useTheme } from '@/ui/theme'

import { CreateButton } from './CreateButton'
import { isTab, type TabName, TABS } from './tabs'

/**
 * Sizes both the round button and the gap it lies over, so that a change here can't push the
 * button onto the tabs beside it.
 */
const CREATE_SIZE = 56

/**
 * Builds the tabs from the navigator's routes: their order is that of the routes, not of TABS, and
 * a route that TABS doesn't know gets no button.
 */
export function CustomTabBar({ state, navigation }: Pick<BottomTabBarProps, 'state' | 'navigation'>) {
  const styles = useStyles()
  const { bg } = useTheme()
  const { bottom } = useSafeAreaInsets()
  const unread = useChatUnread()
  // Looked up in the full list, because the index counts the routes without a button too. With
  // feed, hidden, map and index 2, the map is selected although it is only the second tab drawn.
  const shown = state.routes[state.index]?.name

  // Built as one list and cut after the second tab when drawn, so four tabs leave two on each side
  // of the gap. The unread count goes to the chat alone; the others get 0.
  const tabs = state.routes
    .map(({ name }) => name)
    .filter(isTab)
    .map(name => (
      <Tab
        key={name}
        name={name}
        selected={name === shown}
        unread={name === 'chat' ? unread : 0}
        onPress={() => navigation.navigate(name)}
      />
    ))
  // The space below the tabs is the larger of the safe area and 22: an inset of 34 stays 34, while
  // an inset of 0 still gives 22.
  return (
    <View style={styles.bars}>
      <NewsMiniPlayer clearance={16} />
      <View style={[styles.bar, { paddingBottom: Math.max(bottom, 22) }]}>
        {/* A tab list may hold tabs alone, so the button lies over a gap in it. */}
        <View role="tablist" style={styles.tabs}>
          {tabs.slice(0, 2)}
          <View style={{ width: CREATE_SIZE }} />
          {tabs.slice(2)}
        </View>
        <CreateButton hitSlop={12} style={({ pressed }) => [styles.create, pressed && DIMMED]}>
          <Icon name="plus" size={24} strokeWidth={3} color={bg} />
        </CreateButton>
      </View>
    </View>
  )
}

interface TabProps {
  name: TabName
  selected: boolean
  /**
   * At 0 there is neither a badge nor a spoken count.
   */
  unread: number
  onPress: () => void
}

/**
 * Draws one tab. The spoken label carries the exact count and the badge its short form, so for 100
 * messages 100 is read out and 99+ is shown. Selection shows in the ink colour, a thicker icon
 * stroke and a bold label.
 */
function Tab({ name, selected, unread, onPress }: TabProps) {
  const styles = useStyles()
  const theme = useTheme()
  const { label, icon } = TABS[name]
  return (
    <Pressable
      role="tab"
      aria-selected={selected}
      label={unread > 0 ? `${label}, непрочитанных: ${unread}` : label}
      onPress={onPress}
      // Any further to the side, the last tab would reach beyond a browser's window and make the page scroll.
      hitSlop={{ top: 12, bottom: 12, left: 4, right: 4 }}
      android_ripple={{ color: theme.ripple, borderless: true, radius: 34 }}
      style={styles.tab}
    >
      <Icon name={icon} size={22} strokeWidth={selected ? 2.2 : 2} color={selected ? theme.ink : theme.muted} />
      <Text numberOfLines={2} maxFontSizeMultiplier={1.1} style={[styles.label, selected && styles.selectedLabel]}>
        {label}
      </Text>
      {unread > 0 && (
        <View style={styles.badge}>
          <Text maxFontSizeMultiplier={1.2} style={styles.badgeText}>
            {badgeCount(unread)}
          </Text>
        </View>
      )}
    </Pressable>
  )
}

/**
 * The badge is placed by hand, so it never shifts the icon or the label when it comes and goes. In
 * a tab 64 wide, the icon of 22 spans 21 to 43; a badge that starts at 36 overlaps its right edge
 * by 7.
 */
const useStyles = themedStyles(theme => ({
  // The round button stands out over the screen, which comes after it.
  bars: { zIndex: 1 },
  bar: {
    paddingTop: 12,
    paddingHorizontal: 4,
    borderTopWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
  },
  tabs: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-around' },
  tab: { width: 64, alignItems: 'center', gap: 4 },
  label: { textAlign: 'center', fontFamily: Fonts.regular, fontSize: Type.micro, color: theme.muted },
  selectedLabel: { fontFamily: Fonts.bold, color: theme.ink },
  badge: {
    position: 'absolute',
    top: -8,
    left: 36,
    minWidth: 20,
    minHeight: 20,
    paddingHorizontal: 5,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.ink,
  },
  badgeText: { fontFamily: Fonts.bold, fontSize: Type.micro, color: theme.bg },
  create: {
    position: 'absolute',
    // Stands out above the bar.
    top: -14,
    alignSelf: 'center',
    width: CREATE_SIZE,
    height: CREATE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.ink,
  },
}))
