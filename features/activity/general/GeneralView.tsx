/*
 * Builds the page for an activity out of a single `page` object and hands its activity and view
 * flags down to the sections, several of which decide for themselves whether to draw anything.
 * Drawing happens in two passes: the introduction, access cards and trip plan come first, then the
 * roster, description, topics and phase blocks. The search text and the scroll position of the
 * topics live here because blocks far apart in the column need them. The dock sits outside the
 * scrolled column and gets the same `isOnBill` that sets the column's bottom padding.
 */
import { useRouter } from 'expo-router'
import { useDeferredValue, useRef, useState } from 'react'
import { type ScrollView, StyleSheet, View } from 'react-native'

import { dotted } from '@/lib/text/dotted'
import { useReducedMotion } from '@/ui/gestures/useReducedMotion'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'

import { PageTopBar } from '../frame/PageTopBar'
import type { ActivityPage } from '../frame/usePage'
import { Description } from '../introduction/HostWords'
import { Introduction } from '../introduction/Introduction'
import { ActivityDock } from '../joining/ActivityDock'
import { useIsOnBill } from '../joining/ownBills'
import { Roster } from '../people/Roster'
import { ActivityTopics } from '../topics/ActivityTopics'
import { TripPlan } from '../trip/TripPlan'
import { PrivatePlaceCard, RequestCard, SecretCard } from './AccessCards'
import { BigButton } from './BigButton'
import { CancelledBlock } from './CancelledBlock'
import { PhaseBlocks } from './PhaseBlocks'

/** The whole activity in one column, with the dock at the bottom. */
export function GeneralView({ page }: { page: ActivityPage }) {
  const router = useRouter()
  const reducedMotion = useReducedMotion()
  const column = useRef<ScrollView>(null)
  // Written by `onLayout` and read when the topic form opens. A ref is enough, since nothing drawn
  // depends on it; it stays 0 for trips, which have no topics block.
  const topicsY = useRef(0)
  // Shared by `Roster` and `PhaseBlocks`, so a name typed in one list also filters the other.
  const [query, setQuery] = useState('')
  // The top fills the screen; drawn alone, it is there sooner.
  const showsRest = useDeferredValue(true, false)

  const { activity, view, meId, banner } = page
  // With 3 pending the requests button reads «Заявки · 3»; with 0 or no count `dotted` gets
  // `false` and the bare word remains.
  const { id, type, pendingCount = 0 } = activity
  const { isHost, joined, cancelled, isOpen } = view
  const isInside = joined || isHost
  const isOnBill = useIsOnBill(activity, isInside)

  // Leaves 24 points of air above the topics: a block at 600 scrolls to 576, one at 10 stops at 0
  // and not at -14. With reduced motion the column jumps without animation.
  const scrollToTopics = () =>
    column.current?.scrollTo({ y: Math.max(0, topicsY.current - 24), animated: !reducedMotion })

  // The dock lies over the page, so the padding keeps the last block reachable: 200 for people
  // inside or on a bill, whose dock can hold a row of tiles besides the bar, and 130 for the rest.
  // A taller dock needs larger numbers here.
  return (
    <Screen header={<PageTopBar page={page} moreIcon="more" />}>
      <ScrollBody ref={column} style={[styles.column, { paddingBottom: isInside || isOnBill ? 200 : 130 }]}>
        {banner && <View style={styles.banner}>{banner}</View>}
        <Introduction page={page} />
        <SecretCard activity={activity} />
        <PrivatePlaceCard activity={activity} />
        {cancelled && <CancelledBlock activity={activity} isHost={isHost} asPane={page.asPane} />}
        {isOpen && <RequestCard activity={activity} view={view} />}
        {type === 'trip' && <TripPlan page={page} />}
        {showsRest && (
          <>
            <Roster activity={activity} view={view} meId={meId} query={query} onQuery={setQuery} />
            {isHost && isOpen && activity.requiresApproval && (
              <BigButton
                icon="user"
                label={dotted('Заявки', pendingCount > 0 && `${pendingCount}`)}
                onPress={() => router.push({ pathname: '/activity/[id]/requests', params: { id } })}
              />
            )}
            <Description activity={activity} />
            {type !== 'trip' && (
              <View onLayout={({ nativeEvent }) => (topicsY.current = nativeEvent.layout.y)}>
                <ActivityTopics
                  activityId={id}
                  canAdd={isInside && isOpen}
                  isHost={isHost}
                  meId={meId}
                  openAdd={page.membership.hasJustJoined}
                  activityType={type}
                  onFormOpen={scrollToTopics}
                />
              </View>
            )}
            <PhaseBlocks page={page} query={query} onQuery={setQuery} />
          </>
        )}
      </ScrollBody>
      <ActivityDock
        activity={activity}
        view={view}
        phase={page.phase}
        membership={page.membership}
        guestRef={page.guestRef}
        isOnBill={isOnBill}
      />
    </Screen>
  )
}

const styles = StyleSheet.create({
  // It brings its own distance to the edges.
  banner: { marginHorizontal: -20, marginBottom: 6 },
  column: { gap: 14 },
})
