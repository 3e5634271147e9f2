/** An activity's bills with what they mean for me, loaded whenever their screen comes to the front. */
import { useIsFocused } from 'expo-router'
import { useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { getActivity } from '@/lib/activities/api'
import { isOrganising, loadRoster } from '@/lib/activities/roster'
import { isHostOf, isJoined } from '@/lib/activities/rules'
import { useLoad } from '@/lib/async/useLoad'
import { listBills } from '@/lib/bills/api'
import { confirmRows } from '@/lib/bills/settlement'
import { isGoneOrClosed } from '@/lib/client/api'

import { usePeople } from '../shared/usePeople'
import { namesFrom, tallyOf } from './tally'

export function useBills(activityId: string) {
  const me = useAuth().user?.id ?? ''
  const [maxConfirmRowsSeen, setMaxConfirmRowsSeen] = useState(0)
  const { state, data, error, ...loaded } = useLoad(() => listBills(activityId), [activityId, me], {
    hears: ['bills'],
    // Unlike `onFocus`, this also drops the answers that are under way when the screen is left.
    enabled: useIsFocused(),
    onResume: true,
    onLoaded: ({ bills, settlements }) =>
      setMaxConfirmRowsSeen(seen => Math.max(seen, confirmRows(bills, me, settlements).length)),
  })

  const afterBills = { enabled: state !== 'loading' }
  const { data: activity, error: activityError } = useLoad(() => getActivity(activityId), [activityId], afterBills)
  const members = useLoad(() => loadRoster(activityId), [activityId], afterBills)

  const { bills = [], settlements = null } = (!isGoneOrClosed(error) && data) || {}
  const roster = usePeople(bills, members)
  return {
    ...loaded,
    isLoading: state === 'loading',
    error,
    tally: tallyOf(bills, settlements, me, maxConfirmRowsSeen),
    activity,
    /** They still settle the bills that they are on, but can't add any. */
    hasLeft:
      isGoneOrClosed(activityError) ||
      (!!activity && !isJoined(activity) && !isOrganising(activity) && !isHostOf(activity, me)),
    roster,
    nameOf: namesFrom(bills, roster, activity?.host),
  }
}
