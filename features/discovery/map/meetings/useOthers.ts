import { useIsFocused } from 'expo-router'

import { type LivePerson, useLivePeople } from '@/features/live-location/useLivePeople'
import { useAuth } from '@/lib/account/session'
import { listMyActivities } from '@/lib/activities/mine'
import { useLoad } from '@/lib/async/useLoad'

import { GOOD_FOR_MS, liveMeetingsOf } from './meetingRules'

/** Those who share their position in the user's own meetings. They are asked for only while the tab is in front. */
export function useOthers(): LivePerson[] {
  const { user } = useAuth()
  const { data: meetings = [] } = useLoad(async () => liveMeetingsOf(await listMyActivities()), ['activities'], {
    goodForMs: GOOD_FOR_MS,
  })
  return useLivePeople(meetings, useIsFocused()).filter(({ userId }) => userId !== user?.id)
}
