/** Interests at the service. What can't be read comes as empty, unless the reading is `strict`; writes reject. */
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

const NO_ITEMS = { items: [], nextCursor: null }

const emptyInterest = (tag: string): InterestPage => ({
  tag,
  counts: { activities: 0, people: 0, places: 0, communities: 0 },
  activities: NO_ITEMS,
  people: NO_ITEMS,
  places: NO_ITEMS,
  communities: NO_ITEMS,
})

export const listMyInterests = (): Promise<InterestSummary[]> =>
  api
    .get<{ items?: InterestSummary[] }>(path`/me/interests`)
    .then(({ items }) => listFrom(items))
    .catch(() => [])

export const getInterest = (tag: string): Promise<InterestPage> =>
  api.get<InterestPage>(path`/interests/${tag}`).then(
    answer => ({ ...emptyInterest(tag), ...answer }),
    () => emptyInterest(tag),
  )

export const getInterestSection = <Section extends InterestSection>(
  tag: string,
  section: Section,
  cursor?: string | null,
): Promise<InterestPage[Section]> =>
  api
    .get<InterestPage[Section]>(withQuery(path`/interests/${tag}/${section}`, { cursor: cursor || null }))
    .then(answer => withLists(recordFrom(answer), 'items'))
    .catch(() => NO_ITEMS)

export function listPlaceInterests(placeId: string, { strict = false } = {}): Promise<PlaceInterest[]> {
  const reading = api
    .get<{ interests?: PlaceInterest[] } | undefined>(path`/places/${placeId}/interests`)
    .then(answer => listFrom(answer?.interests))
  return strict ? reading : reading.catch(() => [])
}

export const addPlaceInterest = (placeId: string, mark: PlacePoint & { tag: string }): Promise<void> =>
  api.post(path`/places/${placeId}/interests`, mark)

export const removePlaceInterest = (placeId: string, tag: string): Promise<void> =>
  api.delete(path`/places/${placeId}/interests/${tag}`)
