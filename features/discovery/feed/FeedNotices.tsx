import { useToday } from '@/lib/async/useNow'
import { dayAndMonth, formatClock } from '@/lib/text/format'

import { BlackBanner } from '../cards/week/BlackBanner'
import { GeoNotice } from './GeoNotice'
import type { FeedView } from './useFeed'

type Props = Pick<FeedView, 'stale' | 'loadedAt' | 'geoNotice' | 'pull'>

function shownWeek(loadedAt: Props['loadedAt'], today: number): string {
  if (!loadedAt) return 'сохранённое'
  return loadedAt < today ? `сохранённое ${dayAndMonth(new Date(loadedAt))}` : `на ${formatClock(loadedAt)}`
}

/** What the user should know of the meetings below: they are old, or not those around the user. */
export function FeedNotices({ stale, loadedAt, geoNotice, pull }: Props) {
  const shown = shownWeek(loadedAt, useToday())
  return (
    <>
      {stale && (
        <BlackBanner
          text={`Не удалось обновить — показываем ${shown}`}
          action={{ label: 'Обновить', onPress: pull.onRefresh }}
        />
      )}
      {!!geoNotice && <GeoNotice notice={geoNotice} />}
    </>
  )
}
