/** The bills that a call names, or the refusal that its caller gets. Nobody gets off a bill by leaving the meeting. */
import { allowed } from '../activities/access'
import type { StoredActivity } from '../activities/records'
import { takesPart } from '../activities/rules'
import { forbidden, found } from '../core/refusals'
import type { Account } from '../people/records'
import type { World } from '../world'
import type { StoredBill } from './records'
import { billsOf } from './rules'

export const isOn = ({ createdBy, participants }: StoredBill, userId: string): boolean =>
  createdBy === userId || participants.some(share => share.userId === userId)

/** The meeting, if the viewer takes part in it or in one of its bills. */
export const sharedMeeting = (world: World, id: string, viewer: Account): StoredActivity =>
  billsOf(world, id).some(bill => isOn(bill, viewer.id))
    ? found(world.activities.get(id))
    : allowed(world, id, viewer, takesPart)

export function seenBill(world: World, id: string, viewer: Account): StoredBill {
  const bill = found(world.bills.get(id), 'Такого счёта нет. Возможно, его удалили')
  if (!isOn(bill, viewer.id)) allowed(world, bill.activityId, viewer, takesPart)
  return bill
}

/** The bill, if the viewer has paid it. */
export function ownBill(world: World, id: string, viewer: Account): StoredBill {
  const bill = seenBill(world, id, viewer)
  if (bill.createdBy !== viewer.id) throw forbidden('Это может только тот, кто оплатил счёт')
  return bill
}
