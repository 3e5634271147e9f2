/** The bill that a call names, or the refusal that its caller gets. */
import { allowed } from '../activities/access'
import { takesPart } from '../activities/rules'
import { forbidden, found } from '../core/refusals'
import type { Account } from '../people/records'
import type { World } from '../world'
import type { StoredBill } from './records'

export function seenBill(world: World, id: string, viewer: Account): StoredBill {
  const bill = found(world.bills.get(id), 'Такого счёта нет. Возможно, его удалили')
  allowed(world, bill.activityId, viewer, takesPart)
  return bill
}

/** The bill, if the viewer has paid it. */
export function ownBill(world: World, id: string, viewer: Account): StoredBill {
  const bill = seenBill(world, id, viewer)
  if (bill.createdBy !== viewer.id) throw forbidden('Это может только тот, кто оплатил счёт')
  return bill
}
