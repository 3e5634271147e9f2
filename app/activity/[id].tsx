import { Redirect, useLocalSearchParams } from 'expo-router'

import { ActivityDetailPane } from '@/features/activity/ActivityDetailPane'
import { readInviter } from '@/lib/account/landingWelcome'
import type { JoinStatus } from '@/lib/records'
import { isUuid } from '@/lib/text/links'
import { textParam } from '@/lib/text/params'
import { LandingWelcomeBanner } from '@/shell/LandingWelcomeBanner'

export default function ActivityDetail() {
  const { id, welcome, inviter, guestRef } = useLocalSearchParams()
  if (!isUuid(id)) return <Redirect href="/" />
  // Anybody may have written the address: what it says of the viewer must be so.
  const greet = (status?: JoinStatus) =>
    status && status === welcome && <LandingWelcomeBanner status={status} inviter={readInviter(inviter)} />
  return <ActivityDetailPane id={id} greet={greet} guestRef={textParam(guestRef)} />
}
