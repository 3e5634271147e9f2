import { useIsFocused } from 'expo-router'

import { type LivePerson, useLivePeople } from '@/features/live-location/useLivePeople'
import { useAuth } from '@/lib/account/session'
import { useMyNext } from '@/lib/activities/mine'

import { liveMeetingsOf } from './meetingRules'

/** Those who share their position in the user's own meetings. They are asked for only while the tab is in front. */
export function useOthers(): LivePerson[] {
  const { user } = useAuth()
  return useLivePeople(liveMeetingsOf(useMyNext().data), useIsFocused()).filter(({ userId }) => userId !== user?.id)
}
