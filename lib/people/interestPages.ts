/** Interests at the service: the user's own, the page of each, and the marks that people give to places. */
import { listFrom, recordFrom, withLists } from '../client/answers'
import { api, path, withQuery } from '../client/api'
import type { InterestPage, InterestSection, InterestSummary, PlaceInterest, PlacePoint } from '../records'

/** In the order of the tabs. */
export const SECTIONS = ['activities', 'people', 'places', 'communities'] as const satisfies InterestSection[]

export const SECTION_TITLE: Record<InterestSection, string> = {
  activities: 'Встречи',
  people: 'Люди',
  places: 'Места',
  communities: 'Сообщества',
}

/**
 * The empty sections all share this one object, across pages too, so a change made to it in place
 * would show in each of them.
 */
const NO_ITEMS = { items: [], nextCursor: null }

const emptyInterest = (tag: string): InterestPage => ({
  tag,
  counts: { activities: 0, people: 0, places: 0, communities: 0 },
  activities: NO_ITEMS,
  people: NO_ITEMS,
  places: NO_ITEMS,
  communities: NO_ITEMS,
})

export const listMyInterests = async (): Promise<InterestSummary[]> =>
  listFrom((await api.get<{ items?: InterestSummary[] } | undefined>(path`/me/interests`))?.items)

/**
 * What the service sends replaces the empty page key by key, and a key it leaves out keeps its
 * empty value. The merge is shallow: an answer with counts replaces all four numbers, not just
 * those it names.
 */
export const getInterest = async (tag: string): Promise<InterestPage> => ({
  ...emptyInterest(tag),
  ...(await api.get<InterestPage>(path`/interests/${tag}`)),
})

/**
 * The type parameter ties the result to the section asked for, so 'people' gives a page of people.
 */
export async function getInterestSection<Section extends InterestSection>(
  tag: string,
  section: Section,
  cursor?: string | null,
): Promise<InterestPage[Section]> {
  // An empty cursor is turned into null, just as a missing one is, so the first page is asked for
  // in one way only.
  const target = withQuery(path`/interests/${tag}/${section}`, { cursor: cursor || null })
  return withLists(recordFrom(await api.get<InterestPage[Section]>(target)), 'items')
}

/**
 * The list lies under `interests` here, while the user's own come under `items`.
 */
export const listPlaceInterests = async (placeId: string): Promise<PlaceInterest[]> =>
  listFrom((await api.get<{ interests?: PlaceInterest[] } | undefined>(path`/places/${placeId}/interests`))?.interests)

export const addPlaceInterest = (placeId: string, mark: PlacePoint & { tag: string }): Promise<void> =>
  api.post(path`/places/${placeId}/interests`, mark, { repeatable: true })

/**
 * The tag goes into the path here, while adding sends it in the body with the point.
 */
export const removePlaceInterest = (placeId: string, tag: string): Promise<void> =>
  api.delete(path`/places/${placeId}/interests/${tag}`, { repeatable: true })
