/** What the sheet holds: the recent searches, the places that were found, or the meetings. */
import { FoundCount, Spoken } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { PillButton } from '../PillButton'
import { MeetingList } from './MeetingList'
import { LocationNotice } from './notices'
import { PlaceList } from './PlaceList'
import { RecentList } from './RecentList'
import type { SheetContentProps } from './sheetContent'

/**
 * The recent searches take precedence over any results; only without them does `placeMode` choose
 * between places and meetings. Each list gets the same props whole, so all of them work on one
 * state of the search and the meetings.
 */
export function MapSheetContent(props: SheetContentProps) {
  const styles = useStyles()
  const { q, pending, showRecent, placeMode, rows, people } = props.search
  const { shown, joined } = props.meetings
  // Has a capital letter because JSX would take a lowercase name for a built-in element. As the
  // two lists are different components, a change of mode mounts the other one anew.
  const Results = placeMode ? PlaceList : MeetingList
  // Without a search text the count gets an empty list, so meetings that are merely nearby don't
  // count as found. A text of spaces is treated as none.
  return (
    <>
      <FoundCount of={placeMode ? rows : q.trim() ? [...people, ...shown] : []} />
      <Spoken>{joined}</Spoken>
      {pending && (
        <Text numberOfLines={2} style={styles.pendingHint}>
          Нажмите «Поиск» на клавиатуре — найдём места по запросу «{q.trim()}»
        </Text>
      )}
      {showRecent ? (
        <RecentList {...props} />
      ) : (
        <>
          {placeMode && <AboveResults {...props} />}
          <Results {...props} />
        </>
      )}
    </>
  )
}

/** Of use to places alone. */
function AboveResults({ search: { searching, openOnly, setOpenOnly }, meetings }: SheetContentProps) {
  const styles = useStyles()
  // The filter is hidden while `searching` holds, but its value stays in the search state. The
  // notice depends on the user's position alone.
  return (
    <>
      {!searching && (
        <PillButton
          label="Открыто"
          selected={openOnly}
          hitSlop={{ top: 4, bottom: 4 }}
          onPress={() => setOpenOnly(!openOnly)}
          style={styles.filter}
        />
      )}
      {!meetings.me && <LocationNotice />}
    </>
  )
}

/**
 * `alignSelf` keeps the filter as wide as its label; otherwise it would stretch across the sheet.
 */
const useStyles = themedStyles(theme => ({
  pendingHint: { ...TEXT.hint(theme), flexShrink: 0, marginHorizontal: 16, marginBottom: 8 },
  filter: { alignSelf: 'flex-start', marginHorizontal: 16, marginBottom: 8 },
}))
