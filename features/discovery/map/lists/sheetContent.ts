import type { MapSearch } from '../search/useMapSearch'
import type { ListHeights } from '../sheet/sheetHeights'
import type { SheetMeetings } from '../useMapTab'

/** What each of the sheet's lists is drawn from. */
export interface SheetContentProps {
  search: MapSearch
  meetings: SheetMeetings
  heights: ListHeights
  /** Gives the search field the keyboard. */
  focusSearch: () => void
}
