import type { FlashListRef } from '@shopify/flash-list'
import { useEffect, useMemo, useRef } from 'react'
import { RefreshControl, View } from 'react-native'

import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import { openProfile } from '@/lib/people/person'
import type { Activity } from '@/lib/records'
import { ListScroller } from '@/ui/lists/ListScroller'
import { ListBody } from '@/ui/screen/ListBody'
import { SearchFailed } from '@/ui/states/SearchFailed'
import { Spinner } from '@/ui/states/Spinner'
import { FoundCount } from '@/ui/states/Spoken'
import { themedStyles } from '@/ui/theme'

import { ActivityCard } from '../ActivityCard'
import { LoadFailure } from './empty/LoadFailure'
import { NothingFound } from './empty/NothingFound'
import { FeedDebriefCard } from './FeedDebriefCard'
import { FeedNotices } from './FeedNotices'
import { FilterBar } from './FilterBar'
import { FoundOthersList } from './search/FoundOthersList'
import { useFoundOthers } from './search/useFoundOthers'
import type { DebriefGate } from './useDebriefGate'
import type { FeedView } from './useFeed'

interface Props {
  feed: FeedView
  debriefs: DebriefGate
  onOpen: (activity: Activity) => void
  onJoin: (activity: Activity) => void
  /** Gives what opens the menu of a meeting, if it has one. */
  menuOpenerFor: (activity: Activity) => ((activity: Activity) => void) | undefined
  onCloseSearch: () => void
}

/** All meetings nearby, or those that were searched for, under the filters. */
export function FeedListPane({ feed, debriefs, onOpen, onJoin, menuOpenerFor, onCloseSearch }: Props) {
  const styles = useStyles()
  const { searchText, question, category, pull, hasMore, loadMore } = feed
  const list = useRef<FlashListRef<Activity>>(null)
  const others = useFoundOthers(searchText)
  const hideDistance = feed.geoNotice !== null
  // With each new array the list asks for a further page.
  const activities = useMemo(
    () => feed.activities.filter(({ type }) => category === 'all' || type === category),
    [feed.activities, category],
  )

  // Another choice of meetings is read from its beginning.
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [question, category])

  const isEmpty = activities.length === 0
  // Until it has had a row, the list itself does not ask for more.
  useEffect(() => {
    if (isEmpty && hasMore) void loadMore()
  }, [activities, isEmpty, hasMore, loadMore])

  // Meetings at the user's preferred times go in front, also when they come later: a press on «Пойду» gave a seat away.
  const hasMoved = useShieldAfterMove(String([feed.stale, ...activities.map(({ id }) => id)])) !== undefined
  const join = (activity: Activity) => hasMoved || onJoin(activity)

  const openHost = ({ host: { id } }: Activity) => openProfile(id)

  const renderCard = ({ item }: { item: Activity }) => (
    <ActivityCard
      activity={item}
      hideDistance={hideDistance}
      joinBlocked={debriefs.joinBlocked}
      onPress={onOpen}
      onJoin={join}
      onHost={openHost}
      onMore={menuOpenerFor(item)}
    />
  )

  const header = (
    <View style={styles.header}>
      <FilterBar {...feed} />
      <FoundCount of={searchText && !feed.loading ? [...others.people, ...others.communities, ...activities] : []} />
      <FeedNotices {...feed} />
      <FeedDebriefCard {...debriefs} />
      <FoundOthersList text={searchText} others={others} />
    </View>
  )
  const spinner = <Spinner style={styles.more} />
  // A category may have its first meeting on a further page.
  const isComing = feed.loading || hasMore
  const empty = isComing ? (
    spinner
  ) : feed.failed || feed.lacksPage ? (
    <LoadFailure onRetry={pull.onRefresh} />
  ) : others.failed ? (
    <SearchFailed onRetry={others.retry} />
  ) : (
    <NothingFound
      {...feed}
      foundOthers={others.people.length + others.communities.length > 0}
      hideDistance={hideDistance}
      onCloseSearch={onCloseSearch}
    />
  )
  return (
    <ListBody
      ref={list}
      data={activities}
      keyExtractor={({ id }) => id}
      renderItem={renderCard}
      renderScrollComponent={ListScroller}
      ListHeaderComponent={header}
      ListEmptyComponent={empty}
      ListFooterComponent={feed.loadingMore && !isEmpty ? spinner : null}
      onEndReached={loadMore}
      onEndReachedThreshold={0.5}
      refreshControl={<RefreshControl {...pull} />}
      style={styles.content}
    />
  )
}

const useStyles = themedStyles(() => ({
  content: { paddingBottom: 130 },
  header: { gap: 14, paddingBottom: 14 },
  more: { marginVertical: 16 },
}))
