/** The first tab: the user's week, and on demand all meetings nearby with a search and filters; for some, the news. */
import { useRouter } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { ActivityDetailPane } from '@/features/activity/ActivityDetailPane'
import { NewsFeed } from '@/features/news/NewsFeed'
import { groupWeek } from '@/lib/activities/feed/weekPlan'
import { openActivity } from '@/lib/activities/openActivity'
import { useNow } from '@/lib/async/useNow'
import type { Activity } from '@/lib/records'
import { hintActivityViewSource } from '@/lib/telemetry/analytics'
import { formatFullDate } from '@/lib/text/format'
import { Segmented } from '@/ui/choices/Segmented'
import { useLayout } from '@/ui/screen/layout'
import { ListBesidePane } from '@/ui/screen/ListBesidePane'
import { Screen } from '@/ui/screen/Screen'

import { ShownBeside } from './cards/shownBeside'
import { WeekHeader } from './cards/week/WeekHeader'
import { WeekSkeleton } from './cards/week/WeekSkeleton'
import { hasActiveFilters } from './feed/feedFilters'
import { FeedListPane } from './feed/FeedListPane'
import { SearchRow } from './feed/search/SearchRow'
import { joinFromWeek, toggleJoin } from './feed/toggleJoin'
import { useActivityMenu } from './feed/useActivityMenu'
import { useDebriefGate } from './feed/useDebriefGate'
import { useFeed } from './feed/useFeed'
import { useFeedMode } from './feed/useFeedMode'
import { useUnreadNotifications } from './feed/useUnreadNotifications'
import { WeekPane } from './feed/WeekPane'

const MODES = [
  { key: 'meet', label: 'Встречи' },
  { key: 'news', label: 'Новости' },
] as const

/**
 * Three flags choose the view: showsNews comes from the mode hook, while isSearching and showsAll
 * live here. They are independent, so each way out has to reset the ones it concerns.
 */
export function FeedScreen() {
  const { top } = useSafeAreaInsets()
  const { wide } = useLayout()
  const router = useRouter()
  const now = useNow()
  const unread = useUnreadNotifications()
  const debriefs = useDebriefGate()
  const feed = useFeed()
  const { hasNews, showsNews, chooseMode, showMeetings } = useFeedMode()
  const [isSearching, setIsSearching] = useState(false)
  const [showsAll, setShowsAll] = useState(false)
  /** The meeting beside the list on a wide window. */
  const [selectedId, setSelectedId] = useState<string>()
  // The count in the header and the week pane read this same plan, worked out again from the
  // loaded meetings and the current time at each render, so the two can't disagree.
  const plan = groupWeek(feed.activities, now)

  // On a wide window a tap only changes the selection and the pane follows, with no navigation.
  // The analytics hint goes first in both cases.
  const open = ({ id }: Activity) => {
    hintActivityViewSource('feed')
    if (wide) setSelectedId(id)
    else openActivity({ id })
  }
  // The search can be opened from the news too. Neither the search row nor the list is rendered
  // while the news shows, so the mode has to change as well.
  const openSearch = () => {
    showMeetings()
    setIsSearching(true)
  }
  // Dropping showsAll too brings the user back to the week, even if they had opened the full list
  // before searching. Filters are not reset here: with one still active, the list stays.
  const closeSearch = () => {
    setIsSearching(false)
    setShowsAll(false)
    feed.search('')
  }
  const menu = useActivityMenu({
    ...feed,
    onHide: feed.hide,
    // Without this the pane would stay on a meeting that is gone. Deleting another one leaves the
    // open meeting alone.
    onDeleted: id => {
      if (id === selectedId) setSelectedId(undefined)
    },
  })

  const modeSwitch = (
    <Segmented tabs compact options={MODES} value={showsNews ? 'news' : 'meet'} onChange={chooseMode} />
  )

  const renderBody = () => {
    if (showsNews) return <NewsFeed leading={modeSwitch} />
    // Any one of the three is enough for the list; the week needs all of them off.
    const showsList = isSearching || showsAll || hasActiveFilters(feed.filters)
    // The list itself says that it is searching, under its filters.
    if (feed.loading && !(showsList && feed.hasBegun)) {
      // Whoever has just opened the search waits for something else than the week.
      if (isSearching && !feed.searchText.trim()) return null
      // Reached on a first load, for example with showsAll set and hasBegun false, or with a typed
      // search. A search of blanks only has already returned null above.
      return (
        <View style={styles.skeleton}>
          <WeekSkeleton />
        </View>
      )
    }
    // Who still has a meeting to look back on is refused.
    const join = showsList || debriefs.joinBlocked ? toggleJoin : joinFromWeek
    // The promise is dropped on purpose, so that the handler returns nothing. The router's push
    // goes along for the join to navigate with.
    const onJoin = (activity: Activity) => void join(activity, router.push)
    const shared = { feed, debriefs, onOpen: open, onJoin }
    if (showsList) {
      return <FeedListPane {...shared} menuOpenerFor={menu.openerFor} onCloseSearch={closeSearch} />
    }
    return <WeekPane {...shared} plan={plan} now={now} onShowAll={() => setShowsAll(true)} />
  }

  // The switch has one place at a time: here above the meetings, or inside the news as its leading
  // element. During a search it is hidden.
  const header = (
    <View style={[styles.header, { paddingTop: top + 6 }]}>
      {isSearching && !showsNews ? (
        <SearchRow text={feed.searchText} onChange={feed.search} onCancel={closeSearch} />
      ) : (
        <WeekHeader
          dateLabel={formatFullDate(new Date(now))}
          title={showsNews ? 'Новости' : undefined}
          count={showsNews ? 0 : plan.mine.length}
          unread={unread}
          onSearch={openSearch}
          onBell={() => router.push('/notifications')}
        />
      )}
      {hasNews && !showsNews && !isSearching && modeSwitch}
    </View>
  )
  // On a narrow window no card is marked as open, though selectedId is kept. The key on the pane
  // remounts it for each meeting, so no state of one leaks into the next.
  return (
    <ShownBeside value={wide ? selectedId : undefined}>
      <ListBesidePane
        hint={showsNews ? '' : 'Выберите встречу слева'}
        pane={selectedId && <ActivityDetailPane key={selectedId} id={selectedId} asPane />}
      >
        <Screen tab header={header}>
          {renderBody()}
          {menu.sheets}
        </Screen>
      </ListBesidePane>
    </ShownBeside>
  )
}

const styles = StyleSheet.create({
  header: { gap: 8, paddingHorizontal: 20, paddingBottom: 8 },
  skeleton: { flex: 1, overflow: 'hidden', paddingTop: 10, paddingHorizontal: 20 },
})
