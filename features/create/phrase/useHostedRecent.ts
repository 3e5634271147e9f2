import { listMyActivities } from '@/lib/activities/mine'
import { useLoad } from '@/lib/async/useLoad'
import type { Activity } from '@/lib/records'
import { toMs } from '@/lib/text/format'

const OFFERED = 3

const latestHosted = async (): Promise<Activity[]> =>
  (await listMyActivities('host').catch(() => []))
    .filter(({ type, status }) => type !== 'trip' && status !== 'cancelled')
    .sort((a, b) => toMs(b.startsAt) - toMs(a.startsAt))
    .slice(0, OFFERED)

/** The user's own meetings that are offered for a repeat; undefined until they are read. */
export const useHostedRecent = (): Activity[] | undefined => useLoad(latestHosted, [], { once: true }).data
