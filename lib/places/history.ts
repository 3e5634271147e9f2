/** Who has been at a place and what they wrote of it: the calls, and the numbers in words. */
import { succeeds } from '../async/succeeds'
import { recordFrom, withLists } from '../client/answers'
import { api, path } from '../client/api'
import { makeSure } from '../client/whatBecameOf'
import type { PlaceHistory } from '../records'
import { dotted } from '../text/dotted'
import { counted } from '../text/format'

export const REVIEW_MAX = 2000

export async function loadPlaceHistory(placeId: string): Promise<PlaceHistory> {
  const answer = await api.get<PlaceHistory>(path`/places/${placeId}/history`)
  // Set after the spread, so that this `stats` replaces the one that the answer brought along.
  return { ...withLists(answer, 'reviews'), stats: recordFrom(answer, 'stats') }
}

/**
 * Hands `makeSure` the post and a check that reloads the history and looks for the viewer's own
 * review with exactly this text; one stored in altered form would not match.
 */
export const saveReview = (placeId: string, text: string): Promise<boolean> =>
  succeeds(
    makeSure(api.post(path`/places/${placeId}/reviews`, { text }), async () =>
      (await loadPlaceHistory(placeId)).reviews.some(review => review.mine && review.text === text),
    ),
  )

/** 0 takes the vote back. */
export const voteReview = (reviewId: string, value: 1 | -1 | 0): Promise<boolean> =>
  succeeds(api.post(path`/places/reviews/${reviewId}/vote`, { value }, { repeatable: true }))

/** 45 мин, 1 ч, 1 ч 31 мин */
export function dwellLabel(seconds?: number | null): string | null {
  // 0 and NaN count as no stay, just like null, while 29 seconds still reads "0 мин".
  if (!seconds || seconds < 0) return null
  // Rounded before hours are split off: 5430 s is 90.5 min, hence 91 and "1 ч 31 мин"; 3599 s
  // gives 60 and "1 ч", not "60 мин".
  const minutes = Math.round(seconds / 60)
  if (minutes < 60) return `${minutes} мин`
  const hours = `${Math.floor(minutes / 60)} ч`
  return minutes % 60 === 0 ? hours : `${hours} ${minutes % 60} мин`
}

export function statsLine({ people, visits, avgDwellSeconds, measuredVisits }: PlaceHistory['stats']): string {
  // null drops the whole last part, the number of measured visits included.
  const dwell = dwellLabel(avgDwellSeconds)
  return dotted(
    counted(people, 'человек', 'человека', 'человек'),
    counted(visits, 'посещение', 'посещения', 'посещений'),
    dwell && `в среднем ${dwell} (замеров: ${measuredVisits})`,
  )
}
