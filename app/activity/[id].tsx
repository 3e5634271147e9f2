import { Redirect, useLocalSearchParams } from 'expo-router'

import { ActivityDetailPane } from '@/features/activity/ActivityDetailPane'
import { isJoinStatus } from '@/lib/activities/joining'
import { isUuid } from '@/lib/text/links'
import { textParam } from '@/lib/text/params'
import { LandingWelcomeBanner, readInviter } from '@/shell/LandingWelcomeBanner'

export default function ActivityDetail() {
  const { id, welcome, inviter, guestRef } = useLocalSearchParams()
  if (!isUuid(id)) return <Redirect href="/" />
  const banner = isJoinStatus(welcome) ? (
    <LandingWelcomeBanner status={welcome} inviter={readInviter(inviter)} />
  ) : undefined
  return <ActivityDetailPane id={id} banner={banner} guestRef={textParam(guestRef)} />
}
