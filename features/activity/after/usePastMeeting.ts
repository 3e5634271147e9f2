/**
 * All that is read about a past meeting. It is shown in one go, so that the page settles once; what fails stays empty.
 * Whoever marks the people waits for them alone.
 */
import { getSeries, getSummary } from '@/lib/activities/after/recaps'
import { getActivity, loadCircleIds } from '@/lib/activities/api'
import { hostFirst, loadRoster, rosterCounts, withHost } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { listBills } from '@/lib/bills/api'
import { isGoneOrClosed } from '@/lib/client/api'
import { HOUR_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'

export type PastMeeting = ReturnType<typeof usePastMeeting>

export function usePastMeeting(activity: Activity, showsPeopleFirst: boolean) {
  const { id, host } = activity
  // Follows the page's loads: marks made in the debrief meanwhile would be saved over by the older ones here.
  const follow = { follows: activity }
  const roster = useLoad(() => loadRoster(id), [id], follow)
  const circleIds = useLoad(loadCircleIds, [], { hears: ['circle'], goodForMs: HOUR_MS })
  const expenses = useLoad(() => listBills(id), [id], follow)
  const series = useLoad(() => getSeries(id), [id], follow)
  const summary = useLoad(() => getSummary(id), [id], follow)
  const nextId = series.data?.next?.id
  const next = useLoad(() => getActivity(nextId ?? ''), [nextId], { ...follow, enabled: !!nextId })

  const isSettled = [roster, circleIds, expenses, series, summary].every(({ state }) => state !== 'loading')
  const known = <T>({ data }: { data?: T }): T | undefined => (isSettled ? data : undefined)
  const nextOne = !nextId || isGoneOrClosed(next.error) ? null : next.data
  const members = showsPeopleFirst ? roster.data : known(roster)
  const people = hostFirst(withHost(members ?? activity.people ?? [], host), host.id)
  return {
    people,
    isRosterLoading: roster.state === 'loading',
    /** Otherwise nobody knows who of them was there. */
    isRosterRead: !!members,
    counts: rosterCounts(people, host.id),
    circleIds: known(circleIds) ?? [],
    bills: known(expenses)?.bills ?? [],
    series: known(series),
    /** The next meeting of the series; null without one that the viewer may see, undefined while nobody can say. */
    next: known(series) && nextOne,
    summary: known(summary),
    /** What the organiser has just saved, until the roster is read again. */
    showMarks: (presentIds: ReadonlySet<string>) =>
      roster.update(members => members.map(member => ({ ...member, attended: presentIds.has(member.id) }))),
  }
}
