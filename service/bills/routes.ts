/** What a meeting cost: its bills, written, read, changed and deleted. */
import { Type } from '@sinclair/typebox'

import { BILL_MODES, type BillWrite, CURRENCIES } from '@/lib/records'

import { allowed } from '../activities/access'
import { takesPart } from '../activities/rules'
import { found, invalid, Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, FileUrl, OneOf, Text } from '../core/validation'
import type { Account } from '../people/records'
import { isOn, ownBill, seenBill, sharedMeeting } from './access'
import { tell } from './news'
import type { StoredBill } from './records'
import { billFor, billsOf, pairOf, splitBill } from './rules'

/**
 * Whole minor units, up to the largest integer that a number holds exactly. Amounts and prices
 * start at 1, but a share may be 0.
 */
const Money = (minimum: number) => Type.Integer({ minimum, maximum: Number.MAX_SAFE_INTEGER })

export const CurrencyCode = OneOf(...CURRENCIES)

const Item = Type.Object({
  title: Text(80),
  price: Money(1),
  userIds: Type.Array(Type.String(), { minItems: 1, uniqueItems: true }),
})

/**
 * Serves both creating and changing, so a change sends the whole bill. share is optional because
 * only the custom mode reads it.
 */
const body = Type.Object({
  title: Text(2000),
  amount: Money(1),
  currency: CurrencyCode,
  mode: OneOf(...BILL_MODES),
  receiptUrls: Type.Array(FileUrl),
  participants: Type.Array(Type.Object({ userId: Type.String(), share: Type.Optional(Money(0)) }), { minItems: 1 }),
  items: Type.Optional(Type.Array(Item)),
})

export const billRoutes: Routes = (app, world) => {
  /**
   * People who have left the meeting may stay on a bill, but get onto none. Those whose share is new or different hear
   * of it.
   */
  function store(former: Parameters<typeof splitBill>[0] & Partial<StoredBill>, written: BillWrite): StoredBill {
    const activity = found(world.activities.get(former.activityId))
    const mayShare = (userId: string) =>
      takesPart(activity, userId) || former.participants?.some(share => share.userId === userId)
    // splitBill builds a new object and leaves former alone, so the old shares are still there to
    // compare with below.
    const bill = splitBill(former, written)
    // Checks the shares worked out, not the participants sent, because an itemized bill takes its
    // people from its items. It comes before the bill is stored, so a refused change leaves the
    // old one in place.
    if (!bill.participants.every(({ userId }) => mayShare(userId))) throw invalid('Счёт делят только участники встречи')
    world.bills.set(bill.id, bill)
    for (const { userId, share } of bill.participants) {
      const known = former.participants?.find(other => other.userId === userId)
      // A share that goes from 20.00 to 30.00 is news, one that stays at 10.00 is not. A new
      // currency is news to everybody on the bill, even with equal numbers. For a new bill former
      // has neither participants nor a currency, so all shares count as new.
      if (share !== known?.share || bill.currency !== former.currency)
        tell(world, former.participants ? 'bill_changed' : 'bill_created', pairOf(bill, userId), bill.title, share)
    }
    return bill
  }

  function changeableBill(id: string, viewer: Account): StoredBill {
    const bill = ownBill(world, id, viewer)
    // The payer's own share is paid from the start. Without the exception, it would lock every
    // bill on which the payer has a share.
    if (bill.participants.some(({ userId, status }) => userId !== viewer.id && status !== 'unpaid'))
      throw new Refusal(409, 'PAYMENTS_STARTED', 'По этому счёту уже начали рассчитываться')
    return bill
  }

  app.get('/activities/:id/bills', { schema: byId }, async ({ params, viewer }) => {
    const activity = sharedMeeting(world, params.id, viewer)
    // Those who take part see all bills of the meeting; whoever has left sees just the ones they
    // are on.
    const bills = billsOf(world, activity.id)
      .filter(bill => takesPart(activity, viewer.id) || isOn(bill, viewer.id))
      .map(bill => billFor(world, bill))
    // The older answer has a different shape: the bills under items, and no settlements.
    if (!world.knowsSettlements) return { items: bills }
    const settlements = [...world.settlements.values()].filter(({ activityId }) => activityId === activity.id)
    // Only the id and the offset go out; the offset shares are kept for undoing a settlement.
    return { bills, settlements: settlements.map(({ id, offset }) => ({ id, offset })) }
  })

  // Asks takesPart directly and not sharedMeeting, so being on an old bill isn't enough to write a
  // new one.
  app.post('/activities/:id/bills', { schema: { ...byId, body } }, async ({ params, body, viewer }) => {
    const activity = allowed(world, params.id, viewer, takesPart)
    const bill = store({ id: world.chance.id(), activityId: activity.id, createdBy: viewer.id }, body)
    return { bill: billFor(world, bill) }
  })

  app.get('/bills/:id', { schema: byId }, async ({ params, viewer }) => ({
    bill: billFor(world, seenBill(world, params.id, viewer)),
  }))

  // The id, the meeting and the payer come from the stored bill, so a change can't move it or hand
  // it to somebody else.
  app.patch('/bills/:id', { schema: { ...byId, body } }, async ({ params, body, viewer }) => ({
    bill: billFor(world, store(changeableBill(params.id, viewer), body)),
  }))

  // Deleting has the same conditions as changing: the payer alone, and before anybody else's share
  // is declared or paid.
  app.delete('/bills/:id', { schema: byId }, async ({ params, viewer }) => {
    world.bills.delete(changeableBill(params.id, viewer).id)
  })
}
