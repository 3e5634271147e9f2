/** Keeps the tour cards that a short way through the first steps has left out, to show each of them once, later. */
import { DEFERRED_TOUR } from '@/lib/account/onboarding'
import { cacheGet, cacheSet } from '@/lib/storage/cache'

const DEFERRED_KEY = 'tour-deferred'

/** A place whose card waits for the first visit: a meeting's chat, a new bill, the circle of people. */
export type TourSpot = (typeof DEFERRED_TOUR)[number]

export const deferTour = (): Promise<void> => cacheSet(DEFERRED_KEY, DEFERRED_TOUR)

export function remainingAfter(deferred: readonly TourSpot[] | null | undefined, spot: TourSpot) {
  const spots = deferred ?? []
  return { show: spots.includes(spot), rest: spots.filter(other => other !== spot) }
}

/** Resolves to whether the spot's card is to be shown now; the spot has left the list by then. */
export async function takeTourSpot(spot: TourSpot): Promise<boolean> {
  const deferred = await cacheGet<TourSpot[]>(DEFERRED_KEY)
  if (deferred && !Array.isArray(deferred)) return false
  const { show, rest } = remainingAfter(deferred, spot)
  if (show) await cacheSet(DEFERRED_KEY, rest)
  return show
}
