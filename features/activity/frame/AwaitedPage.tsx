import { useKnownNext } from '@/lib/activities/mine'
import { meetingEnd, stillTogether } from '@/lib/activities/phases'
import type { useActivity } from '@/lib/activities/useActivity'
import { useBriefly } from '@/lib/async/useBriefly'
import { useNow } from '@/lib/async/useNow'

import { PageSkeleton } from './PageSkeleton'
import { StoredView } from './StoredView'
import { Unavailable } from './Unavailable'

/** How long people look at the bars although their meeting is known. */
const PATIENCE_MS = 4000

interface Props {
  id: string
  record: ReturnType<typeof useActivity>
  asPane: boolean
}

/** Stands for the page until the service has answered. */
export function AwaitedPage({ id, record, asPane }: Props) {
  const isEarly = useBriefly(record.state === 'loading', PATIENCE_MS)
  const now = useNow()
  const known = useKnownNext(id)
  // Whoever comes after the planned end still has to get in.
  const isWanted = !!known && stillTogether(meetingEnd(known.startsAt, known.endsAt), now)
  if (!isEarly && !record.isGone && isWanted) {
    return <StoredView activity={known} now={now} asPane={asPane} onRefresh={record.reload} />
  }
  if (record.state === 'loading') return <PageSkeleton asPane={asPane} />
  return <Unavailable failure={record.isGone ? 'gone' : 'network'} asPane={asPane} onRetry={record.reload} />
}
