import { Redirect, useLocalSearchParams } from 'expo-router'

import { ActivityDetailPane } from '@/features/activity/ActivityDetailPane'
import { isJoinStatus } from '@/features/activity/joining'
import { isUuid } from '@/lib/text/links'
import { LandingWelcomeBanner } from '@/shell/LandingWelcomeBanner'

const textOr = <T,>(value: unknown, other: T): string | T => (typeof value === 'string' ? value : other)

export default function ActivityDetail() {
  const { id, welcome, inviter, guestRef } = useLocalSearchParams()
  if (!isUuid(id)) return <Redirect href="/" />
  const banner = isJoinStatus(welcome) && <LandingWelcomeBanner status={welcome} inviter={textOr(inviter, null)} />
  return <ActivityDetailPane id={id} banner={banner} guestRef={textOr(guestRef, undefined)} />
}
