/*
 * Builds one scrolling list whose rows are meetings; everything else goes into its header or
 * footer. Without a search text the header holds the nearest meeting as a card. With one, the
 * matching people and the notice about places stand above the meetings, or below them once the
 * search is submitted and has found some. Joining goes through the same callback from the card and
 * the rows.
 */
import { useNow } from '@/lib/async/useNow'
import type { Activity } from '@/lib/records'

import { PersonRow } from '../../PersonRow'
import { openLiveMap } from '../links'
import { hasLiveMap, nearestByTime } from '../meetings/meetingRules'
import { PillButton } from '../PillButton'
import { SheetList } from '../sheet/SheetList'
import { ListTitle } from './ListTitle'
import { MeetingRow } from './MeetingRow'
import { NearestCard } from './NearestCard'
import { NoMeetings } from './NoMeetings'
import { GreyNotice } from './notices'
import type { SheetContentProps } from './sheetContent'

/** The meetings nearby, led by the one that starts soonest; while the user types, the people and meetings that match. */
export function MeetingList(props: SheetContentProps) {
  const { q, searching, submitted, placesFailed, people, onPersonState } = props.search
  const { shown, ledBy, me, onJoin } = props.meetings
  // One moment for the choice of the nearest, its card and all rows, so that they can't disagree.
  const now = useNow()
  const isFiltered = q.trim() !== ''
  // A search text of spaces is no filter, so the card stays.
  const nearest = isFiltered ? undefined : nearestByTime(shown, now)
  // They stay above the others, as while places were looked for.
  const leads = submitted && shown.length > 0

  // Goes into either the header or the footer, as `leads` decides. A submitted search without
  // meetings keeps it in the header, above the empty state.
  const others = (
    <>
      {isFiltered && placesFailed && <GreyNotice text="Поиск мест сейчас недоступен — встречи ищем" />}
      {people.length > 0 && <ListTitle>Люди</ListTitle>}
      {people.map(person => (
        <PersonRow key={person.id} person={person} state={person.circle ?? 'none'} onStateChange={onPersonState} />
      ))}
    </>
  )
  // The key gives another nearest meeting a card of its own, without the state of the one before.
  const header = (
    <>
      {nearest && <NearestCard key={nearest.id} activity={nearest} now={now} me={me} onJoin={onJoin} />}
      {!leads && others}
      {(searching || submitted) && shown.length > 0 && <ListTitle>Встречи</ListTitle>}
    </>
  )
  const renderRow = ({ item }: { item: Activity }) => (
    <MeetingRow
      activity={item}
      now={now}
      onJoin={onJoin}
      trailing={hasLiveMap(item) && <LiveMapButton activity={item} />}
    />
  )

  // The nearest is taken out of the rows, as the card already shows it. If it is the only meeting,
  // the list is empty though there is something to see, so the empty state is left out. While the
  // user searches, the list has no height limit from here.
  return (
    <SheetList
      // Begins at its top again.
      key={ledBy}
      maxHeight={searching ? undefined : props.heights.restingListMax}
      data={shown.filter(activity => activity !== nearest)}
      keyExtractor={({ id }) => id}
      renderItem={renderRow}
      ListHeaderComponent={header}
      ListEmptyComponent={nearest ? null : <NoMeetings {...props} />}
      ListFooterComponent={leads ? others : null}
    />
  )
}

function LiveMapButton({ activity }: { activity: Activity }) {
  // The label is the same in each row; the spoken text tells the buttons apart by the meeting's
  // title.
  const spoken = `Участники встречи «${activity.title}» на карте`
  return <PillButton label="Кто где" spoken={spoken} hitSlop={8} onPress={() => openLiveMap(activity)} />
}
