/** The page of one place. While `picking`, it hands the place to the creation form instead of showing its meetings. */
import { useRef } from 'react'
import { type ScrollView, StyleSheet, View } from 'react-native'

import { useBriefly } from '@/lib/async/useBriefly'
import { useLoad } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { listPlaceInterests } from '@/lib/people/interestPages'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { FailedRow } from '@/ui/states/FailedRow'
import { KeepRoom } from '@/ui/states/KeepRoom'

import { HistoryBlock } from './history/HistoryBlock'
import { MeetingsHere } from './meetings/MeetingsHere'
import { useJoining } from './meetings/useJoining'
import { MeetAction, PickAction } from './page/BottomAction'
import { Contacts } from './page/Contacts'
import { OpeningHours } from './page/OpeningHours'
import { PoiCard } from './page/PoiCard'
import { idKind, type PlaceLink } from './page/resolvePlace'
import { Strip } from './page/Strip'
import { usePageScroll } from './page/usePageScroll'
import { usePlace } from './page/usePlace'
import { PlaceShelf } from './shelf/PlaceShelf'

/**
 * `picking` is split off, so `link` holds just what usePlace needs to find the place. The mode
 * changes the footer action, the strip and whether the lower blocks wait for the meetings.
 */
export function Poi({ picking, ...link }: PlaceLink & { picking: boolean }) {
  // Marks and reviews are kept under the id that the page was opened with, whichever place it turns out to be.
  const { id } = link
  // One moment is shared by the card, the meetings, the opening hours and the bottom action, so
  // they can't disagree on what is open or already past.
  const now = useNow()
  const place = usePlace(link, picking)
  // `failed` names the part that didn't load, and each part shows its own retry row where its
  // content would stand: 'meetings' above the meetings, 'history' under the shelf. Both rows call
  // the same retry.
  const { details, point, title, known, history, meetings, failed, retry } = place
  // A meeting may be at somebody's home, and what is marked there shows strangers the way.
  const isPublic = idKind(id) !== 'activity' || !!place.resolvedId
  // isPublic governs the showing, not the loading. For an id of kind 'activity' with no resolvedId
  // it is false: the card gets no interests, and the shelf, the history and, unless picking, the
  // bottom bar are left out. Once resolvedId is set they appear.
  const interests = useLoad(() => listPlaceInterests(id), [id])
  // A single joining state goes to both the bottom action and the meeting rows, so a join begun in
  // one is seen in the other. It takes the reload of the meetings to refresh them.
  const joining = useJoining(meetings.reload)
  // The meetings stand above what can be pressed already.
  const isBelowHeld = useBriefly(!picking && meetings.state === 'loading', 1000)
  // The same ref must reach usePageScroll and ScrollBody, or the hook would have no view to
  // scroll.
  const view = useRef<ScrollView>(null)
  // A layout is reported relative to its parent, which is why the body, the card and the name each
  // report their own: the name's place on the page takes all three. It decides when the header
  // changes from «Место» to the title.
  const { titleShown, viewProps, reveal, onBodyLayout, onCardLayout, onNameLayout } = usePageScroll(view)

  return (
    <Screen
      header={<Header title={titleShown ? title : 'Место'} />}
      footer={
        (picking || isPublic) && (
          <BottomBar>
            {picking ? (
              <PickAction placeId={id} place={place} />
            ) : (
              <MeetAction place={place} joining={joining} now={now} />
            )}
          </BottomBar>
        )
      }
    >
      <ScrollBody ref={view} {...viewProps} style={styles.page}>
        <Strip placeId={id} title={title} point={point} photos={details?.photos} picking={picking} />
        <View onLayout={onBodyLayout} style={styles.body}>
          <PoiCard
            place={place}
            interests={isPublic ? interests.data : undefined}
            now={now}
            onLayout={onCardLayout}
            onNameLayout={onNameLayout}
          />
          <Contacts placeId={id} place={place} />
          {failed === 'meetings' && <FailedRow onRetry={retry} />}
          <MeetingsHere meetings={meetings.data} joining={joining} now={now} />
          {details && !isBelowHeld && <OpeningHours hours={details} now={now} onUnfolded={reveal} />}
          {isPublic && (
            <KeepRoom until={!isBelowHeld} style={styles.below}>
              <PlaceShelf placeId={id} known={known} interests={interests} />
              {failed === 'history' && <FailedRow onRetry={retry} />}
              {history.data && <HistoryBlock placeId={id} history={history.data} />}
            </KeepRoom>
          )}
        </View>
      </ScrollBody>
    </Screen>
  )
}

/**
 * The page has no side padding, so the strip can reach the screen's edges. The body brings the 20
 * back for everything under it.
 */
const styles = StyleSheet.create({
  page: { gap: 16, paddingHorizontal: 0 },
  body: { gap: 16, paddingHorizontal: 20 },
  below: { gap: 16 },
})
