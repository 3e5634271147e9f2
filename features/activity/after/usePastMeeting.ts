/** All that is read about a past meeting. It comes in one go, so that the page settles once; what fails stays empty. */
import { getSeries, getShareSummary } from '@/lib/activities/after/recaps'
import { loadCircleIds } from '@/lib/activities/api'
import { hostFirst, loadRoster, rosterCounts, withHost } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { listBills } from '@/lib/bills/api'
import type { Activity } from '@/lib/records'

async function readAll(id: string) {
  const [roster, circleIds, expenses, series, summary] = await Promise.all([
    loadRoster(id).catch(() => null),
    loadCircleIds().catch(() => []),
    listBills(id).catch(() => null),
    getSeries(id),
    getShareSummary(id),
  ])
  return { roster, circleIds, bills: expenses?.bills, series, summary }
}

export type PastMeeting = ReturnType<typeof usePastMeeting>

export function usePastMeeting(activity: Activity) {
  const { id, host } = activity
  // Follows the page's loads: marks made in the debrief meanwhile would be saved over by the older ones here.
  const { data, reload, amend } = useLoad(() => readAll(id), [id], { revision: activity })
  const { roster, circleIds = [], bills = [], series, summary } = data ?? {}
  const people = hostFirst(withHost(roster ?? activity.people ?? [], host), host.id)
  return {
    people,
    /** The people come with their marks and check-ins. */
    hasRoster: !!roster,
    counts: rosterCounts(people, host.id),
    circleIds,
    bills,
    series,
    summary,
    reload,
    endSeries: () => amend(known => ({ ...known, series: known.series && { ...known.series, active: false } })),
  }
}
