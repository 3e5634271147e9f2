/** Bills as records, and what they ask of a person. */
import type { Bill } from '@/lib/records'

import { basicsOf } from '../people/rules'
import type { World } from '../world'
import type { StoredBill } from './records'

export function billFor(world: World, bill: StoredBill): Bill {
  const { items, participants, ...own } = bill
  const withStatus = (wanted: string) => participants.filter(({ status }) => status === wanted).length
  const paidTotal = withStatus('paid')
  return {
    ...own,
    items: bill.mode === 'itemized' ? items : undefined,
    status: paidTotal === participants.length ? 'settled' : 'open',
    participantsTotal: participants.length,
    paidTotal,
    pendingTotal: withStatus('pending_confirmation'),
    participants: participants.map(share => {
      const { id, ...person } = basicsOf(world, share.userId)
      return { ...person, ...share }
    }),
  }
}

/** Bills with an unpaid share of theirs, or with a payment that waits for their word. */
export const billsToAct = (world: World, activityId: string, userId: string): number =>
  [...world.bills.values()].filter(
    bill =>
      bill.activityId === activityId &&
      bill.participants.some(share =>
        bill.createdBy === userId
          ? share.status === 'pending_confirmation'
          : share.userId === userId && share.status === 'unpaid',
      ),
  ).length
