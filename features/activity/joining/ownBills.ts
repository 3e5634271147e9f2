/** The way to a meeting's bills, also for those who aren't in any more: others may owe them money, or they owe it. */
import { router } from 'expo-router'

import { useAuth } from '@/lib/account/session'
import { useLoad } from '@/lib/async/useLoad'
import { listBills } from '@/lib/bills/api'
import type { Activity, Bill } from '@/lib/records'

import type { ActionTileProps } from './ActionTile'

/** Whoever has one of these may have been in, and may have paid or eaten something there. */
const OUTSIDE = ['left', 'pending', 'waitlisted'] as const

export const billsTile = ({ id, billsToAct }: Activity): ActionTileProps => ({
  icon: 'bill',
  label: 'Расходы',
  badge: billsToAct,
  onPress: () => router.push(`/bills/${encodeURIComponent(id)}`),
})

/** Whether somebody who isn't in has paid a bill or shares one. It is known late, and read only where it may be so. */
export function useIsOnBill({ id, myMembershipStatus, billsToAct = 0 }: Activity, isIn: boolean): boolean {
  const me = useAuth().user?.id
  const mayBe = !isIn && (billsToAct > 0 || OUTSIDE.some(status => status === myMembershipStatus))
  const { data } = useLoad(() => listBills(id), [id, me], { enabled: mayBe, hears: ['bills'] })
  const isMine = ({ createdBy, participants = [] }: Bill) =>
    createdBy === me || participants.some(({ userId }) => userId === me)
  return mayBe && !!data?.bills.some(isMine)
}
