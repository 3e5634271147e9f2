/** Bills as records, and what they ask of a person. */
import { itemizedShares, sumMinor } from '@/lib/bills/split'
import type { Bill, BillMode, BillWrite, Minor } from '@/lib/records'

import { Refusal } from '../core/refusals'
import { basicsOf } from '../people/rules'
import type { World } from '../world'
import type { Pair, StoredBill } from './records'

/**
 * In the order in which the bills were first stored: a Map keeps the place of a key that is set
 * again, so an edited bill doesn't move.
 */
export const billsOf = (world: World, activityId: string): StoredBill[] =>
  [...world.bills.values()].filter(bill => bill.activityId === activityId)

/**
 * The payer is the creditor of every share on the bill, so the debtor is all that has to be named.
 */
export const pairOf = ({ activityId, createdBy, currency }: StoredBill, debtorId: string): Pair => ({
  activityId,
  debtorId,
  creditorId: createdBy,
  currency,
})

const mismatch = (message: string): Refusal => new Refusal(400, 'SHARES_MISMATCH', message)

/**
 * One way of sharing per mode, each giving a map from user to share. A mode added to BillMode
 * without an entry here fails to compile.
 */
const SHARES = {
  // Treats the whole bill as a single item that everybody shares, so both modes divide by the same
  // rule.
  equal: ({ amount, participants }) =>
    itemizedShares([{ price: amount, userIds: participants.map(({ userId }) => userId) }]),
  // A share left out counts as 0. The shares may add up to less than the amount, and the rest is
  // then nobody's debt: 1.00 of 100.00 passes, 100.01 doesn't.
  custom({ amount, participants }) {
    const shares = new Map(participants.map(({ userId, share = 0 }) => [userId, share]))
    if (sumMinor([...shares.values()]) > amount) throw mismatch('Сумма долей больше суммы счёта')
    return shares
  },
  // The participants sent are ignored here: who is on the bill follows from the items.
  itemized({ amount, items = [] }) {
    if (sumMinor(items.map(({ price }) => price)) !== amount) throw mismatch('Позиции не сходятся с суммой счёта')
    return itemizedShares(items)
  },
} satisfies Record<BillMode, (written: BillWrite) => Map<string, Minor>>

/** The bill with everybody's share worked out. The payer's own is paid from the start. */
export const splitBill = (
  { id, activityId, createdBy }: Pick<StoredBill, 'id' | 'activityId' | 'createdBy'>,
  written: BillWrite,
): StoredBill => ({
  ...written,
  id,
  activityId,
  createdBy,
  items: written.items ?? [],
  participants: Array.from(SHARES[written.mode](written), ([userId, share]) => ({
    userId,
    share,
    status: userId === createdBy ? 'paid' : 'unpaid',
  })),
})

/**
 * A declared share counts as pending, not as paid, so it keeps the bill open. With two shares
 * paid, one declared and one unpaid, paidTotal is 2 of 4, pendingTotal is 1 and the status is
 * 'open'.
 */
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
      // The person's id is dropped because the share already carries it as userId.
      const { id, ...person } = basicsOf(world, share.userId)
      return { ...person, ...share }
    }),
  }
}

/** Bills on which they have something to pay, or with a payment that waits for their word. */
export const billsToAct = (world: World, activityId: string, userId: string): number =>
  billsOf(world, activityId).filter(bill =>
    bill.participants.some(share =>
      bill.createdBy === userId
        ? share.status === 'pending_confirmation'
        : share.userId === userId && share.status === 'unpaid' && share.share > 0,
    ),
  ).length
