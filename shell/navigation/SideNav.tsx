/** Stands at the left of a wide window, in place of the tab bar. */
import { useGlobalSearchParams, useNavigationContainerRef, usePathname, useRouter, useSegments } from 'expo-router'
import { ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useAuth } from '@/lib/account/session'
import { useChatUnread } from '@/lib/chats/unread'
import { displayCity } from '@/lib/geo/cities'
import { badgeCount } from '@/lib/text/format'
import { Avatar } from '@/ui/faces/Avatar'
import { Icon, type IconName } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { closeScreens } from '@/ui/screen/goBack'
import { SIDE_NAV_W } from '@/ui/screen/layout'
import { Text } from '@/ui/Text'
import { DIMMED, Fonts, hardShadow, outlinedPill, PRESSED, SHAPE, TEXT, themedStyles, Type, useTheme } from '@/ui/theme'

import { CreateButton } from './CreateButton'
import { TABS } from './tabs'

/**
 * One row of the navigation. The routes are a closed set, so a mistyped path in ITEMS fails the
 * type check.
 */
interface Item {
  route: '/feed' | '/map' | '/chat' | '/communities' | '/profile'
  label: string
  icon: IconName
  /** The item is lit on every path that begins so. */
  prefix: string
}

/**
 * The tabs take label and icon from TABS and so are named as in the bar; the communities are no
 * tab and bring their own. Their prefix is cut short to cover '/communities' as well as a path
 * such as '/community/5'. No prefix begins another one, so at most one row is lit at a time; keep
 * it so when adding a row.
 */
const ITEMS: Item[] = [
  { route: '/feed', prefix: '/feed', ...TABS.feed },
  { route: '/map', prefix: '/map', ...TABS.map },
  { route: '/chat', prefix: '/chat', ...TABS.chat },
  { route: '/communities', prefix: '/communit', label: 'Сообщества', icon: 'users' },
  { route: '/profile', prefix: '/profile', ...TABS.profile },
]

/**
 * Draws the panel from the word mark down to the user's own row. The destinations and that last
 * row share `open`, which chooses the way by where the user is now.
 */
export function SideNav() {
  const styles = useStyles()
  const theme = useTheme()
  const { top, bottom } = useSafeAreaInsets()
  const { user } = useAuth()
  const pathname = usePathname()
  // With an editId, '/create' doesn't count as the form of a new meeting, so the create button
  // still pushes one.
  const { editId } = useGlobalSearchParams()
  const router = useRouter()
  const container = useNavigationContainerRef()
  // The name of a route group is part of the segments but not of the pathname, so only the
  // segments can tell a tab from a screen opened over the tabs.
  const isInTabs = useSegments()[0] === '(tabs)'
  const unread = useChatUnread()

  // Within the tabs, or towards the communities, a plain navigate is enough. From any other
  // screen, the work is handed to closeScreens as a callback: the screens above the tabs are
  // dismissed first, and the tab is changed afterwards.
  const open = (route: Item['route']) => {
    if (isInTabs || route === '/communities') return router.navigate(route)
    return closeScreens(() => {
      // The stack is looked for in the first root route. A nested state may not exist yet; the
      // list is then empty and the search below gives -1.
      const screens = container.getRootState().routes[0]?.state?.routes ?? []
      // Finds the uppermost tabs in the stack. With '(tabs)' and two screens over it, the index is
      // 0 and 3 - 1 - 0 = 2 screens are dismissed, which leaves the tabs in front.
      const tabs = screens.map(({ name }) => name).lastIndexOf('(tabs)')
      // No tabs lie beneath, so there is nothing to go back to. Here dismissTo puts the
      // destination in place of the current screen if it isn't in the history.
      if (tabs < 0) return router.dismissTo(route)
      // The tabs lie beneath whatever was opened from them: the way there is back.
      router.dismiss(screens.length - 1 - tabs)
      // In a step of its own, or the browser would write the new tab's address over that of the former one.
      setTimeout(() => router.navigate(route))
    })
  }
  // The top inset is added to the padding, while at the bottom the larger of the two wins: insets
  // of 20 and 34 give 38 above and 34 below.
  return (
    <View role="navigation" style={[styles.panel, { paddingTop: top + 18, paddingBottom: Math.max(bottom, 18) }]}>
      <View style={styles.brand}>
        <View role="img" aria-label="Velmora" style={styles.wordMark}>
          <Text style={styles.word}>Vel</Text>
          <View style={styles.wordBlock}>
            <Text style={[styles.word, styles.wordOnBlock]}>mora</Text>
          </View>
        </View>
        {!!user?.city && <Text style={styles.city}>{displayCity(user.city).toUpperCase()}</Text>}
      </View>

      <CreateButton
        // It stays beside the form, and another one would hide what is filled in there.
        isAtForm={pathname === '/create' && !editId}
        style={({ pressed }) => [styles.create, pressed && PRESSED]}
      >
        <Icon name="plus" size={18} strokeWidth={2.4} color={theme.btnInk} />
        <Text style={styles.createLabel}>Создать встречу</Text>
      </CreateButton>

      <ScrollView contentContainerStyle={styles.items} alwaysBounceVertical={false}>
        {ITEMS.map(item => (
          <NavRow
            key={item.route}
            item={item}
            active={pathname.startsWith(item.prefix)}
            unread={item.route === '/chat' ? unread : 0}
            onPress={() => open(item.route)}
          />
        ))}
      </ScrollView>

      <Pressable
        label="Мой профиль"
        onPress={() => open('/profile')}
        style={({ pressed }) => [styles.user, pressed && DIMMED]}
      >
        <Avatar {...user} name={user?.name ?? ''} colorHex={user?.colorHex ?? theme.btn} size={34} />
        <Text numberOfLines={1} style={styles.userName}>
          {user?.name || 'Профиль'}
        </Text>
      </Pressable>
    </View>
  )
}

interface NavRowProps {
  item: Item
  active: boolean
  /**
   * At 0 the row draws an empty slot as wide as the smallest badge, so the label keeps its room
   * when such a badge comes or goes.
   */
  unread: number
  onPress: () => void
}

/**
 * Draws one destination. The count is given as a hint rather than in the label, so the row keeps
 * the same name whatever the number. The active row swaps the colours: ink behind, the background
 * colour for icon, label and the badge's border.
 */
function NavRow({ item, active, unread, onPress }: NavRowProps) {
  const styles = useStyles()
  const theme = useTheme()
  return (
    <Pressable
      label={item.label}
      accessibilityHint={unread > 0 ? `непрочитанных: ${unread}` : undefined}
      aria-selected={active}
      onPress={onPress}
      style={({ pressed }) => [styles.item, active && styles.activeItem, pressed && DIMMED]}
    >
      <View style={styles.icon}>
        <Icon name={item.icon} size={19} color={active ? theme.bg : theme.ink} />
      </View>
      <Text numberOfLines={1} style={[styles.label, active && styles.activeLabel]}>
        {item.label}
      </Text>
      {unread > 0 ? (
        <View style={[styles.badge, active && styles.activeBadge]}>
          <Text style={styles.badgeText}>{badgeCount(unread)}</Text>
        </View>
      ) : (
        <View style={styles.slot} />
      )}
    </Pressable>
  )
}

/**
 * The order of the spreads matters: in `create`, what follows outlinedPill overrides it, and
 * hardShadow, coming last, overrides what stands before it.
 */
const useStyles = themedStyles(theme => ({
  panel: {
    width: SIDE_NAV_W,
    gap: 22,
    paddingHorizontal: 18,
    borderRightWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.bg,
  },
  brand: { gap: 6 },
  wordMark: { flexDirection: 'row', alignItems: 'baseline', gap: 2 },
  word: { fontFamily: Fonts.black, fontSize: 23, color: theme.ink },
  wordBlock: { paddingHorizontal: 6, backgroundColor: theme.fillStrong },
  wordOnBlock: { color: theme.fillInk },
  city: { ...TEXT.caption(theme), letterSpacing: 1 },
  create: {
    ...outlinedPill(theme),
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    backgroundColor: theme.btn,
    ...hardShadow(theme, SHAPE.shadow.cta),
  },
  createLabel: { ...TEXT.strong(theme), color: theme.btnInk },
  items: { gap: 4 },
  item: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 14,
    paddingRight: 10,
    borderRadius: SHAPE.radiusPill,
    outlineOffset: -6,
  },
  activeItem: { backgroundColor: theme.ink },
  icon: { width: 20, alignItems: 'center' },
  label: { ...TEXT.plain(theme), flex: 1 },
  activeLabel: { fontFamily: Fonts.bold, color: theme.bg },
  slot: { width: 24 },
  badge: {
    ...outlinedPill(theme),
    minWidth: 24,
    minHeight: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fillStrong,
  },
  activeBadge: { borderColor: theme.bg },
  badgeText: { fontFamily: Fonts.bold, fontSize: Type.micro, color: theme.fillInk },
  user: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 10,
    borderRadius: SHAPE.radiusField,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
  },
  userName: { ...TEXT.strong(theme), flex: 1 },
}))
