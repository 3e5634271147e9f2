/** The rows of one section of an interest's page. */
import { router } from 'expo-router'
import type { ReactElement } from 'react'

import { ActivityCard } from '@/features/discovery/ActivityCard'
import { CommunityRow } from '@/features/discovery/CommunityRow'
import { PersonRow } from '@/features/discovery/PersonRow'
import { openActivity } from '@/lib/activities/openActivity'
import type { Community, Coordinates, InterestPage, InterestPlace, InterestSection } from '@/lib/records'
import { EntryRow, RowGap } from '@/ui/cards/EntryRow'
import { ListBody } from '@/ui/screen/ListBody'
import { ListState } from '@/ui/states/ListState'
import { Spinner } from '@/ui/states/Spinner'

import { openPlaceEntry } from '../shared/links'
import { emptySectionText, markedPlaceLine } from './interestRules'

/**
 * Maps each section to the type of its items, read from InterestPage itself, so a change to the
 * page's records reaches the rows without a second declaration.
 */
type ItemOf = { [Section in InterestSection]: InterestPage[Section]['items'][number] }

const openCommunity = ({ id }: Community) => router.push({ pathname: '/community/[id]', params: { id } })

/**
 * A place marked by users may have few details, so its second line comes from markedPlaceLine,
 * which has a fallback text.
 */
const PlaceRow = ({ place }: { place: InterestPlace }) => (
  <EntryRow icon="pin" title={place.name} detail={markedPlaceLine(place)} onPress={() => openPlaceEntry(place)} />
)

/**
 * A table and not a switch: a section added to InterestSection won't compile until it has a row
 * here. Only the activities use `me`; the others leave the second argument out.
 */
const ROWS: { [Section in InterestSection]: (item: ItemOf[Section], me: Coordinates | null) => ReactElement } = {
  activities: (activity, me) => <ActivityCard activity={activity} me={me} onPress={openActivity} />,
  people: person => <PersonRow person={person} />,
  places: place => <PlaceRow place={place} />,
  communities: community => <CommunityRow community={community} onPress={openCommunity} />,
}

/**
 * The type parameter ties `items` to `section`, so people can't be passed under 'places'.
 */
interface Props<Section extends InterestSection> {
  tag: string
  section: Section
  items: ItemOf[Section][]
  me: Coordinates | null
  loadingMore: boolean
  onEndReached: () => void
}

/**
 * Holds no state. The parent owns the items and the paging, and this list only reports that its
 * end is near and shows a spinner under the rows while loadingMore is true.
 */
export function SectionList<Section extends InterestSection>({
  tag,
  section,
  items,
  me,
  loadingMore,
  onEndReached,
}: Props<Section>) {
  // An item without an id is keyed by its index, so such keys hold only while the order does, and
  // more items should be appended at the end. The threshold of 0.4 asks for them when less than
  // 0.4 of the visible height is left below.
  return (
    <ListBody
      data={items}
      keyExtractor={({ id }, index) => id ?? `${index}`}
      renderItem={({ item }) => ROWS[section](item, me)}
      ItemSeparatorComponent={RowGap}
      ListEmptyComponent={<ListState emptyTitle="Пока пусто" emptyHint={emptySectionText(section, tag)} />}
      ListFooterComponent={loadingMore ? <Spinner style={{ marginTop: 16 }} /> : null}
      onEndReached={onEndReached}
      onEndReachedThreshold={0.4}
    />
  )
}
