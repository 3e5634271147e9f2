/**
 * The runs of calls behind the buttons that settle. Each tells of its own failures, and answers whether the bills have
 * changed, here or elsewhere, and are to be loaded again. An older service lacks the calls for a pair of people: then
 * a run falls back on those that every service has.
 */
import {
  changePair,
  changeShare,
  hasChangedElsewhere,
  listBills,
  settleWithPerson,
  type UndoKind,
} from '@/lib/bills/api'
import {
  type Balance,
  type Counterpart,
  offsetPlan,
  pairParts,
  transferBetween,
  type TransferRow,
} from '@/lib/bills/settlement'
import { offsetRouteMissing, settleErrorText, settleRouteMissing } from '@/lib/bills/settlementTexts'
import { ApiError, isRefusal } from '@/lib/client/api'
import { notifyRefusal } from '@/lib/client/problems'
import { makeSure, unlessSilent } from '@/lib/client/whatBecameOf'
import type { Bill } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

import { warnOfNewSum } from '../shared/otherSum'

const PAY_FAILED = 'Не удалось отметить оплату'
const OFFSET_FAILED = 'Не удалось зачесть'

const notifyFailed = (title: string, error: unknown): void =>
  notifyRefusal(title, error, 'Проверьте соединение и\u00a0нажмите ещё раз.')

/** Whose bills are settled. */
interface Party {
  activityId: string
  me: string
  /** As they were before the press. */
  bills: Bill[]
}

/** Waits for every call. `failure` is the first one that a reload doesn't explain. */
async function together(calls: Promise<void>[]) {
  const results = await Promise.allSettled(calls)
  const refusals = results.filter(result => result.status === 'rejected')
  const failures = refusals.filter(({ reason }) => !hasChangedElsewhere(reason))
  return { isDone: refusals.length === 0, hasChanged: failures.length < results.length, failure: failures[0] }
}

/** Tries every pair, one after another. `unserved` are those for which the service knows no such call. */
async function inTurn(
  pairs: Balance[],
  send: (pair: Counterpart) => Promise<void>,
  isRouteMissing: (error: unknown) => boolean,
  failTitle: string,
) {
  let hasChanged = false
  const unserved: Balance[] = []
  for (const pair of pairs) {
    const outcome = await together([send(pair)])
    hasChanged ||= outcome.hasChanged
    if (isRouteMissing(outcome.failure?.reason)) unserved.push(pair)
    else if (outcome.failure) notifyFailed(failTitle, outcome.failure.reason)
  }
  return { hasChanged, unserved }
}

/** Marks my shares one by one, then closes those that were owed to me in return. */
async function settleLegacy(bills: Bill[], me: string, pairs: Counterpart[], failTitle: string): Promise<boolean> {
  const plans = pairs.map(({ userId, currency }) => ({ userId, ...offsetPlan(bills, me, userId, currency) }))

  const marking = await together(plans.flatMap(({ pay }) => pay.map(id => changeShare(id, me, 'mark-paid'))))
  if (marking.failure) notifyFailed(failTitle, marking.failure.reason)
  if (!marking.isDone) return marking.hasChanged

  const { failure } = await together(
    plans.flatMap(({ userId, close }) => close.map(id => changeShare(id, userId, 'settle'))),
  )
  const words = failure ? settleErrorText(failure.reason, 'участника') : 'refresh'
  if (words !== 'refresh') notify(words.title, words.body)
  return true
}

/** Sent twice, a declaration would take in what has been added meanwhile: without an answer the bills are asked. */
async function isDeclared({ activityId, me, bills }: Party, { userId, currency }: Counterpart): Promise<boolean> {
  const toPay = (known: Bill[]) => offsetPlan(known, me, userId, currency).pay
  const left = toPay((await listBills(activityId)).bills)
  return toPay(bills).every(id => !left.includes(id))
}

/** People come back from their bank with the sums that they saw here: any other is shown first, and not declared. */
export async function settleWith(party: Party, pairs: Balance[], failTitle = PAY_FAILED): Promise<boolean> {
  const { activityId, me } = party
  const known = await unlessSilent(listBills(activityId)).catch(error => notifyFailed(failTitle, error))
  if (!known) return false
  const { bills } = known

  const owed = pairs.map(({ userId, currency }) => {
    const { mine, theirs } = pairParts(bills, me, userId, currency)
    return mine - theirs
  })
  if (pairs.some(({ amount }, index) => amount !== owed[index])) {
    if (owed.some(amount => amount > 0)) warnOfNewSum()
    return true
  }

  const send = (pair: Counterpart) =>
    makeSure(settleWithPerson(activityId, pair), () => isDeclared({ ...party, bills }, pair))
  const { hasChanged, unserved } = await inTurn(pairs, send, settleRouteMissing, failTitle)
  return (unserved.length > 0 && (await settleLegacy(bills, me, unserved, failTitle))) || hasChanged
}

/** The service itself refuses an offset that is no longer even. */
export async function offsetAll(party: Party, pairs: Balance[]): Promise<boolean> {
  const send = (pair: Counterpart) =>
    makeSure(changePair(party.activityId, pair, 'offset'), () => isDeclared(party, pair))
  const { hasChanged, unserved } = await inTurn(pairs, send, offsetRouteMissing, OFFSET_FAILED)
  return (unserved.length > 0 && (await settleWith(party, unserved, OFFSET_FAILED))) || hasChanged
}

/** What waits for an answer by now: of mine to take back, of the other side to confirm or refuse. */
async function transferNow({ activityId, me }: Party, kind: 'confirm' | UndoKind, { userId, currency }: Counterpart) {
  const { bills, settlements } = await unlessSilent(listBills(activityId))
  const [payerId, payeeId] = kind === 'unmark' ? [me, userId] : [userId, me]
  return transferBetween(bills, payerId, payeeId, currency, settlements)
}

/** An answer is meant for the transfer that the screen shows. Another one that waits by now is shown first. */
async function isReplaced(party: Party, kind: 'confirm' | UndoKind, row: TransferRow): Promise<boolean> {
  const { amount, gross } = await transferNow(party, kind, row)
  return gross > 0 && (amount !== row.amount || gross !== row.gross)
}

export async function confirmRow(party: Party, row: TransferRow): Promise<boolean> {
  const tellFailure = (error: unknown) => notifyFailed('Не удалось подтвердить', error)
  try {
    if (await isReplaced(party, 'confirm', row)) return true
  } catch (error) {
    tellFailure(error)
    return false
  }
  const { userId, billIds } = row
  const { hasChanged, failure } = await together(billIds.map(id => changeShare(id, userId, 'confirm')))
  if (failure) tellFailure(failure.reason)
  return hasChanged
}

const CONFIRMED: Record<UndoKind, [title: string, message: string]> = {
  unmark: ['Перевод уже подтверждён', 'Отменить его нельзя\u00a0— получатель успел ответить.'],
  reject: ['Часть перевода вы уже подтвердили', 'Поэтому отклонить остальное нельзя.'],
}

export async function doRevert(party: Party, kind: UndoKind, row: TransferRow): Promise<boolean> {
  const isPending = async () => (await transferNow(party, kind, row)).gross > 0
  try {
    if (await isReplaced(party, kind, row)) return true
    await changePair(party.activityId, row, kind)
    return true
  } catch (error) {
    const code = error instanceof ApiError ? error.code : ''
    const isOver = ['NOTHING_PENDING', 'ALREADY_PAID'].includes(code)
    // The row goes with the reload, which says enough. One that stays needs a word.
    if ((isOver || !isRefusal(error)) && !(await isPending().catch(() => true))) return true
    const isConfirmed = ['SETTLEMENT_CONFIRMED', 'ALREADY_PAID'].includes(code)
    if (isConfirmed) notify(...CONFIRMED[kind])
    else notifyFailed('Не удалось отправить', error)
    return isConfirmed || isOver
  }
}
