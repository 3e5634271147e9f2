/*
 * Shows found places in a scrolling list whose header holds up to three matching meetings. Places
 * come page by page: nearing the end of the list asks the search for more, and a spinner in the
 * footer stands for either the first load or a further one. Meetings and places scroll together
 * because the meetings are part of the header.
 */
import { StyleSheet } from 'react-native'

import { useNow } from '@/lib/async/useNow'
import { parseCoords } from '@/lib/geo/geometry'
import { Spinner } from '@/ui/states/Spinner'

import type { PlaceRow } from '../search/searchRules'
import { SheetList } from '../sheet/SheetList'
import { FoundPlace } from './FoundPlace'
import { ListTitle } from './ListTitle'
import { MeetingRow } from './MeetingRow'
import { EmptyLine } from './notices'
import type { SheetContentProps } from './sheetContent'

const MEETINGS_MAX = 3

/** The places that were found, under the first few meetings that match too. */
export function PlaceList({ search, meetings: { shown, onJoin }, heights }: SheetContentProps) {
  const { q, rows, loadingPlaces, loadingMore, anchored, chooseRow } = search
  const now = useNow()
  // A blank query matches nothing here: with five meetings shown, "бар" takes the first three and
  // "  " takes none, so the meetings title is left out too.
  const matching = q.trim() ? shown.slice(0, MEETINGS_MAX) : []

  const header = (
    <>
      {matching.length > 0 && <ListTitle>Встречи</ListTitle>}
      {matching.map(activity => (
        <MeetingRow key={activity.id} activity={activity} now={now} onJoin={onJoin} />
      ))}
      <ListTitle>Места</ListTitle>
    </>
  )
  const renderRow = ({ item }: { item: PlaceRow }) => <FoundPlace row={item} onPress={chooseRow} />
  // Typed coordinates name a point, not a place, so an empty list then tells the user how to open
  // it.
  const noRows = parseCoords(q) ? 'Похоже на координаты — нажмите «Искать», чтобы открыть точку.' : 'Ничего не найдено.'

  return (
    <SheetList
      maxHeight={anchored ? undefined : heights.resultsListMax}
      data={rows}
      renderItem={renderRow}
      ListHeaderComponent={header}
      ListEmptyComponent={loadingPlaces ? null : <EmptyLine>{noRows}</EmptyLine>}
      ListFooterComponent={loadingPlaces || loadingMore ? <Spinner style={styles.more} /> : null}
      onEndReached={search.loadMorePlaces}
      onEndReachedThreshold={0.5}
      onScrollBeginDrag={search.endTypingOnDrag}
    />
  )
}

const styles = StyleSheet.create({
  more: { marginVertical: 16 },
})
