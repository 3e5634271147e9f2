/** The steps of a share from unpaid to paid, alone or with all that two people owe each other. */
import { sumMinor } from '@/lib/bills/split'
import type { Minor, ShareStatus } from '@/lib/records'

import { Refusal } from '../core/refusals'
import type { World } from '../world'
import type { Pair, StoredShare } from './records'
import { billsOf } from './rules'

export const billChanged = (): Refusal => new Refusal(409, 'BILL_CHANGED', 'Счёт изменился. Откройте его заново')

export function declare(world: World, share: StoredShare, settlementId?: string): void {
  Object.assign(share, { status: 'pending_confirmation', markedPaidAt: world.clock.iso(), settlementId })
}

/** A share that nobody has declared is marked and confirmed in the same moment. */
export function payOff(world: World, share: StoredShare): void {
  const now = world.clock.iso()
  Object.assign(share, { status: 'paid', markedPaidAt: share.markedPaidAt ?? now, confirmedAt: now })
}

function reopen(share: StoredShare): void {
  Object.assign(share, { status: 'unpaid', markedPaidAt: undefined, confirmedAt: undefined, settlementId: undefined })
}

const sharesBetween = (world: World, pair: Pair, status: ShareStatus): StoredShare[] =>
  billsOf(world, pair.activityId)
    .filter(({ createdBy, currency }) => createdBy === pair.creditorId && currency === pair.currency)
    .flatMap(({ participants }) => participants)
    .filter(share => share.userId === pair.debtorId && share.status === status)

const totalOf = (shares: StoredShare[]): Minor => sumMinor(shares.map(({ share }) => share))

/** Declares all that the debtor owes, offsets what they are owed in return, and answers what is left to transfer. */
export function settlePair(world: World, pair: Pair, { id = world.chance.id(), evenOnly = false } = {}): Minor {
  const owed = sharesBetween(world, pair, 'unpaid')
  const owedBack = sharesBetween(world, { ...pair, debtorId: pair.creditorId, creditorId: pair.debtorId }, 'unpaid')
  const offset = totalOf(owedBack)
  const transfer = totalOf(owed) - offset
  if (owed.length === 0 || transfer < 0 || (evenOnly && transfer > 0)) throw billChanged()

  world.settlements.set(id, { id, offset, activityId: pair.activityId, offsetShares: owedBack })
  for (const share of owed) declare(world, share, id)
  for (const share of owedBack) payOff(world, share)
  return transfer
}

const UNDO_REFUSALS = {
  SETTLEMENT_CONFIRMED: 'Получатель уже подтвердил перевод',
  ALREADY_PAID: 'Эта доля уже оплачена',
  NOTHING_PENDING: 'Отметки о переводе уже нет',
}

/** Opens the declared shares again, with all that was offset against them. */
export function undoDeclaration(world: World, pair: Pair): void {
  const refuse = (code: keyof typeof UNDO_REFUSALS) => new Refusal(409, code, UNDO_REFUSALS[code])
  const pending = sharesBetween(world, pair, 'pending_confirmation')
  const paid = sharesBetween(world, pair, 'paid')
  const isAllPaid = paid.length > 0 && pending.length === 0 && sharesBetween(world, pair, 'unpaid').length === 0

  const settlementIds = new Set((isAllPaid ? paid : pending).flatMap(({ settlementId }) => settlementId ?? []))
  if (paid.some(({ settlementId = '' }) => settlementIds.has(settlementId))) throw refuse('SETTLEMENT_CONFIRMED')
  if (isAllPaid) throw refuse('ALREADY_PAID')
  if (pending.length === 0) throw refuse('NOTHING_PENDING')

  pending.forEach(reopen)
  for (const id of settlementIds) {
    world.settlements.get(id)?.offsetShares.forEach(reopen)
    world.settlements.delete(id)
  }
}
