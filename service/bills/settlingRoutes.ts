/** Who has paid whom: declaring, confirming, offsetting and taking back. */
import { Type } from '@sinclair/typebox'

import type { SettlementPair } from '@/lib/records'

import { forbidden, invalid, Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byIdAndUser } from '../core/validation'
import type { Account } from '../people/records'
import { ownBill, seenBill, sharedMeeting } from './access'
import { tell } from './news'
import type { StoredBill, StoredShare } from './records'
import { CurrencyCode } from './routes'
import { pairOf } from './rules'
import { billChanged, declare, payOff, settlePair, undoDeclaration } from './settling'

/**
 * The currency belongs to the pair: what two people owe each other is settled per currency, so
 * euros and roubles between them take two calls.
 */
const withPair = { ...byId, body: Type.Object({ userId: Type.String(), currency: CurrencyCode }) }

/**
 * A person without a share gets the same refusal as a share in the wrong state, so the handlers
 * can read `status` without a null check.
 */
function shareOf({ participants }: StoredBill, userId: string): StoredShare {
  const share = participants.find(entry => entry.userId === userId)
  if (!share) throw billChanged()
  return share
}

export const settlingRoutes: Routes = (app, world) => {
  // ── One share ──

  app.post('/bills/:id/participants/:userId/mark-paid', { schema: byIdAndUser }, async ({ params, viewer }) => {
    const bill = seenBill(world, params.id, viewer)
    // The path can name anybody, so this line ties the call to the viewer; the rest of the handler
    // then works with `viewer.id`.
    if (params.userId !== viewer.id) throw forbidden('Отметить можно только свою долю')
    const share = shareOf(bill, viewer.id)
    // A repeated tap ends quietly here, so neither the declaration nor its news is made twice.
    if (share.status !== 'unpaid') return
    declare(world, share)
    tell(world, 'bill_marked', pairOf(bill, viewer.id), bill.title, share.share)
  })

  app.post('/bills/:id/participants/:userId/confirm', { schema: byIdAndUser }, async ({ params, viewer }) => {
    const bill = ownBill(world, params.id, viewer)
    const share = shareOf(bill, params.userId)
    // Confirming needs an earlier declaration. An unpaid share is refused, a paid one returns
    // without a second piece of news, and what remains goes to `payOff`.
    if (share.status === 'unpaid') throw billChanged()
    if (share.status === 'paid') return
    payOff(world, share)
    tell(world, 'bill_confirmed', pairOf(bill, share.userId), bill.title)
  })

  /** For the calls that an older service lacks. */
  async function preHandler(): Promise<void> {
    if (!world.knowsSettlements) throw new Refusal(404, 'ROUTE_NOT_FOUND', 'Нет такого маршрута')
  }

  app.post(
    '/bills/:id/participants/:userId/settle',
    { schema: byIdAndUser, preHandler },
    async ({ params, viewer }) => {
      const bill = ownBill(world, params.id, viewer)
      const share = shareOf(bill, params.userId)
      // The reverse of confirming: this call takes a share straight from unpaid to paid, and one
      // that is already declared or paid is refused.
      if (share.status !== 'unpaid') throw billChanged()
      payOff(world, share)
      tell(world, 'bill_confirmed', pairOf(bill, share.userId), bill.title)
    },
  )

  // ── Two people in one currency ──

  /** The viewer's debts to the other person, and the other way round. */
  function between(activityId: string, viewer: Account, { userId, currency }: SettlementPair) {
    // Runs before the check for oneself, so a refusal about the meeting comes first.
    const { title } = sharedMeeting(world, activityId, viewer)
    if (userId === viewer.id) throw invalid('С собой рассчитываться не нужно')
    return {
      title,
      mine: { activityId, currency, debtorId: viewer.id, creditorId: userId },
      theirs: { activityId, currency, debtorId: userId, creditorId: viewer.id },
    }
  }

  app.post(
    '/activities/:id/bills/settle-with/:userId',
    { schema: { ...byIdAndUser, body: Type.Object({ currency: CurrencyCode }) }, preHandler },
    async ({ params, body, viewer }) => {
      const { title, mine } = between(params.id, viewer, { ...body, userId: params.userId })
      // `settlePair` is evaluated before `tell` is entered, so a refusal there leaves no news. Its
      // result goes where mark-paid passes the amount of the share.
      tell(world, 'bill_marked', mine, title, settlePair(world, mine))
    },
  )

  app.post('/activities/:id/bills/offset', { schema: withPair, preHandler }, async ({ params, body, viewer }) => {
    const { title, mine } = between(params.id, viewer, body)
    // The result is dropped here, so unlike settle-with this news carries no amount.
    settlePair(world, mine, { evenOnly: true })
    tell(world, 'bill_marked', mine, title)
  })

  app.post('/activities/:id/bills/unmark', { schema: withPair, preHandler }, async ({ params, body, viewer }) => {
    // Takes back the viewer's own declaration, hence `mine`, with the viewer as debtor. Reject
    // runs the same function on `theirs`, where the viewer is the creditor.
    undoDeclaration(world, between(params.id, viewer, body).mine)
  })

  app.post('/activities/:id/bills/reject', { schema: withPair, preHandler }, async ({ params, body, viewer }) => {
    const { title, theirs } = between(params.id, viewer, body)
    undoDeclaration(world, theirs)
    tell(world, 'bill_rejected', theirs, title)
  })
}
