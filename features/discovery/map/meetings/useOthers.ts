import { useIsFocused } from 'expo-router'

import { type LivePerson, useLivePeople } from '@/features/live-location/useLivePeople'
import { useAuth } from '@/lib/account/session'
import { listMyNext } from '@/lib/activities/mine'
import { type ChangedActivities, renewed } from '@/lib/activities/useChangedActivities'
import { useLoad } from '@/lib/async/useLoad'
import { DAY_MS } from '@/lib/durations'

import { hasLiveMap, liveMeetingsOf } from './meetingRules'

/** Those who share their position in the user's own meetings. They are asked for only while the tab is in front. */
export function useOthers(since: ChangedActivities): LivePerson[] {
  const { user } = useAuth()
  // `since` brings the next ones anew after each absence.
  const { data: mine = [], askedAt } = useLoad(listMyNext, [], { hears: ['feed'], goodForMs: DAY_MS })
  const meetings = liveMeetingsOf(renewed(mine, since(askedAt), hasLiveMap, hasLiveMap))
  return useLivePeople(meetings, useIsFocused()).filter(({ userId }) => userId !== user?.id)
}
