/**
 * The runs of calls behind the buttons that settle. Each tells of its own failures, and the bills are loaded again after
 * it. An older service lacks the calls for a pair of people: then a run falls back on those that every service has.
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
  myDebts,
  offsetPlan,
  pairParts,
  transferBetween,
  type TransferRow,
} from '@/lib/bills/settlement'
import { offsetRouteMissing, settleErrorText, settleRouteMissing } from '@/lib/bills/settlementTexts'
import { ApiError } from '@/lib/client/api'
import { notifyRefusal } from '@/lib/client/problems'
import { ifAnswered, makeSure, unlessSilent } from '@/lib/client/whatBecameOf'
import type { Bill } from '@/lib/records'
import { formatMoney } from '@/lib/text/format'
import { notify } from '@/ui/toast/toast'

import { warnOfNewSum } from '../shared/otherSum'

const PAY_FAILED = 'Не удалось отметить оплату'
const OFFSET_FAILED = 'Не удалось зачесть'

function notifyFailed(title: string, error: unknown): void {
  if (!hasChangedElsewhere(error)) notifyRefusal(title, error, 'Проверьте соединение и\u00a0нажмите ещё раз.')
}

/** Whose bills are settled. */
interface Party {
  activityId: string
  me: string
}

/** Waits for every call. Of several failures it rejects with one that a reload doesn't explain. */
async function together(calls: Promise<void>[]): Promise<void> {
  const results = await Promise.allSettled(calls)
  const failures = results.flatMap(result => (result.status === 'rejected' ? [result.reason] : []))
  if (failures.length > 0) throw failures.find(reason => !hasChangedElsewhere(reason)) ?? failures[0]
}

/** Tries every pair, one after another. Answers those for which the service knows no such call. */
async function inTurn(
  pairs: Balance[],
  send: (pair: Counterpart) => Promise<void>,
  isRouteMissing: (error: unknown) => boolean,
  failTitle: string,
): Promise<Balance[]> {
  const unserved: Balance[] = []
  for (const pair of pairs) {
    await send(pair).catch(error => {
      if (isRouteMissing(error)) unserved.push(pair)
      else notifyFailed(failTitle, error)
    })
  }
  return unserved
}

/** Marks my shares one by one, then closes those that were owed to me in return. */
async function settleLegacy(bills: Bill[], me: string, pairs: Counterpart[], failTitle: string): Promise<void> {
  const plans = pairs.map(({ userId, currency }) => ({ userId, ...offsetPlan(bills, me, userId, currency) }))
  try {
    await together(plans.flatMap(({ pay }) => pay.map(id => changeShare(id, me, 'mark-paid'))))
  } catch (error) {
    return notifyFailed(failTitle, error)
  }
  await together(plans.flatMap(({ userId, close }) => close.map(id => changeShare(id, userId, 'settle')))).catch(
    error => {
      const words = settleErrorText(error, 'участника')
      if (words !== 'refresh') notify(words.title, words.body)
    },
  )
}

/** A press is meant for the bills on the screen, which may have changed. Tells when they can't be read. */
async function billsNow({ activityId }: Party, failTitle: string): Promise<Bill[] | undefined> {
  try {
    return (await unlessSilent(listBills(activityId))).bills
  } catch (error) {
    notifyFailed(failTitle, error)
  }
}

/** Sent twice, a declaration would take in what has been added meanwhile: without an answer the bills are asked. */
async function isDeclared({ activityId, me }: Party, pair: Counterpart, before: Bill[]): Promise<boolean> {
  const toPay = (bills: Bill[]) => offsetPlan(bills, me, pair.userId, pair.currency).pay
  const left = toPay((await listBills(activityId)).bills)
  return toPay(before).every(id => !left.includes(id))
}

/**
 * People come back from their bank with the sums that they saw here: any other is named first, and nothing declared.
 * Answers whether that was so.
 */
export async function settleWith(party: Party, pairs: Balance[], failTitle = PAY_FAILED): Promise<boolean> {
  const { activityId, me } = party
  const bills = await billsNow(party, failTitle)
  if (!bills) return false

  const owedTo = ({ userId, currency }: Counterpart) => {
    const { mine, theirs } = pairParts(bills, me, userId, currency)
    return mine - theirs
  }
  const changed = pairs.find(pair => pair.amount !== owedTo(pair))
  if (changed) {
    const { amount, currency } = changed
    const now = Math.max(0, owedTo(changed))
    if (myDebts(bills, me).length > 0) warnOfNewSum(formatMoney(amount, currency), formatMoney(now, currency))
    return true
  }

  const send = (pair: Counterpart) => makeSure(settleWithPerson(activityId, pair), () => isDeclared(party, pair, bills))
  await settleLegacy(bills, me, await inTurn(pairs, send, settleRouteMissing, failTitle), failTitle)
  return false
}

/** Leaves out whoever is no longer even: the reload shows what is to be transferred now. */
export async function offsetAll(party: Party, pairs: Balance[]): Promise<void> {
  const bills = await billsNow(party, OFFSET_FAILED)
  if (!bills) return

  const isEven = ({ userId, currency }: Counterpart) => {
    const { mine, theirs } = pairParts(bills, party.me, userId, currency)
    return mine > 0 && mine === theirs
  }
  const send = (pair: Counterpart) =>
    makeSure(changePair(party.activityId, pair, 'offset'), () => isDeclared(party, pair, bills))
  const unserved = await inTurn(pairs.filter(isEven), send, offsetRouteMissing, OFFSET_FAILED)
  if (unserved.length > 0) await settleWith(party, unserved, OFFSET_FAILED)
}

/** What waits for an answer by now: of mine to take back, of the other side to confirm or refuse. */
async function transferNow({ activityId, me }: Party, kind: 'confirm' | UndoKind, { userId, currency }: Counterpart) {
  const { bills, settlements } = await unlessSilent(listBills(activityId))
  const [payerId, payeeId] = kind === 'unmark' ? [me, userId] : [userId, me]
  return transferBetween(bills, payerId, payeeId, currency, settlements)
}

type Sums = Pick<TransferRow, 'amount' | 'gross'>

/** An answer is meant for the transfer that the screen shows. Another one that waits by now is shown first. */
const isSame = (now: Sums, { amount, gross }: Sums): boolean => now.amount === amount && now.gross === gross

export async function confirmRow(party: Party, row: TransferRow): Promise<void> {
  try {
    const now = await transferNow(party, 'confirm', row)
    // The same sum may have been declared for another bill since.
    if (isSame(now, row)) await together(now.billIds.map(id => changeShare(id, row.userId, 'confirm')))
  } catch (error) {
    notifyFailed('Не удалось подтвердить', error)
  }
}

const CONFIRMED: Record<UndoKind, [title: string, message: string]> = {
  unmark: ['Перевод уже подтверждён', 'Отменить его нельзя\u00a0— получатель успел ответить.'],
  reject: ['Часть перевода вы уже подтвердили', 'Поэтому отклонить остальное нельзя.'],
}

export async function doRevert(party: Party, kind: UndoKind, row: TransferRow): Promise<void> {
  const isGone = async () => (await transferNow(party, kind, row)).gross === 0
  try {
    const now = await transferNow(party, kind, row)
    // Where none waits any more, the service still says why it can't be taken back.
    if (now.gross > 0 && !isSame(now, row)) return
    await makeSure(changePair(party.activityId, row, kind), isGone)
  } catch (error) {
    const code = error instanceof ApiError ? error.code : ''
    // The row goes with the reload, which says enough. One that stays needs a word.
    if (code === 'NOTHING_PENDING' || (code === 'ALREADY_PAID' && (await ifAnswered(isGone())))) return
    if (['SETTLEMENT_CONFIRMED', 'ALREADY_PAID'].includes(code)) notify(...CONFIRMED[kind])
    else notifyFailed('Не удалось отправить', error)
  }
}
