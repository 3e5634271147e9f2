/**
 * Who owes whom for an activity's bills. Money moves outside the app: a debtor declares a transfer, the payer of the
 * bill confirms it, and what two people owe each other is offset. Sums are whole hundredths; currencies never mix.
 */
import { listFrom } from '../client/answers'
import type { Bill, BillParticipant, Currency, Minor, Settlement, ShareStatus } from '../records'
import { sumMinor } from './split'

// ───────────── Bills ─────────────

interface BillsRecord {
  bills?: Bill[]
  items?: Bill[]
  settlements?: Settlement[]
}

type BillsAnswer = Bill[] | BillsRecord | null | undefined

export const billsFrom = (answer: BillsAnswer): Bill[] => listFrom<Bill, 'bills' | 'items'>(answer, 'bills', 'items')

/** An older service records no settlements: `settlements` is null then. */
export const billsResponse = (answer: BillsAnswer): { bills: Bill[]; settlements: Settlement[] | null } => ({
  bills: billsFrom(answer),
  settlements: (!Array.isArray(answer) && answer?.settlements) || null,
})

export type PayState = 'unpaid' | 'pending' | 'paid'

export function payState(status?: ShareStatus): PayState {
  if (status === 'pending_confirmation') return 'pending'
  return status === 'paid' ? 'paid' : 'unpaid'
}

/** Until somebody has paid or declared a payment. The payer's own share is paid from the start. */
export function canEditBill({ createdBy, participants = [], paidTotal = 0 }: Bill, me: string): boolean {
  if (!me || createdBy !== me) return false
  const others = participants.filter(({ userId }) => userId !== me)
  const isOwnPaid = participants.some(({ userId, status }) => userId === me && status === 'paid')
  return others.every(({ status }) => payState(status) === 'unpaid') && paidTotal === (isOwnPaid ? 1 : 0)
}

/** A share that was left blank: nobody is asked for it, though the service waits for its payment, too. */
export const owesNothing = ({ share, status }: BillParticipant): boolean => share === 0 && payState(status) === 'unpaid'

/** The payer may note that a guest has paid without declaring it. */
export const canSettleFor = ({ createdBy }: Bill, me: string, entry: BillParticipant): boolean =>
  createdBy === me && entry.userId !== me && payState(entry.status) === 'unpaid' && !owesNothing(entry)

export const peopleCount = ({ participantsTotal, participants = [] }: Bill): number =>
  participantsTotal ?? participants.length

/** How many have paid, of those who have something to pay. */
export function paidCount(bill: Bill): { paid: number; of: number } {
  const { paidTotal, participants = [] } = bill
  return {
    paid: paidTotal ?? participants.filter(({ status }) => status === 'paid').length,
    of: peopleCount(bill) - participants.filter(owesNothing).length,
  }
}

export function isSettled(bill: Bill): boolean {
  const { paid, of } = paidCount(bill)
  return bill.status === 'settled' || (peopleCount(bill) > 0 && paid === of)
}

export const allSettled = (bills: Bill[]): boolean => bills.length > 0 && bills.every(isSettled)

/** How far the shares miss the amount of their bill, either way. */
export const sharesGap = (sum: Minor, amount: Minor): { ok: boolean; gap: Minor; over: Minor } => ({
  ok: sum === amount,
  gap: Math.max(0, amount - sum),
  over: Math.max(0, sum - amount),
})

/** How many people wait for me to confirm their payments. */
export const awaitingConfirm = (bills: Bill[], me: string): number =>
  bills
    .filter(({ createdBy }) => createdBy === me)
    .reduce(
      (sum, { pendingTotal, participants = [] }) =>
        sum + (pendingTotal ?? participants.filter(({ status }) => payState(status) === 'pending').length),
      0,
    )

// ───────────── Debts ─────────────

/** A share of a bill, owed to the one who paid it. */
interface Debt extends Pick<BillParticipant, 'settlementId' | 'markedPaidAt' | 'confirmedAt'> {
  billId: string
  debtorId: string
  creditorId: string
  currency: Currency
  share: Minor
  state: PayState
}

/** The payer's own share is no debt, nor is a blank one. */
const debtsOf = (bills: Bill[]): Debt[] =>
  bills.flatMap(({ id, createdBy, currency = 'RUB', participants = [] }) =>
    participants
      .filter(entry => createdBy && entry.userId !== createdBy && !owesNothing(entry))
      .map(({ userId, share = 0, status, settlementId, markedPaidAt, confirmedAt }) => ({
        billId: id,
        debtorId: userId,
        creditorId: createdBy,
        currency,
        share,
        state: payState(status),
        settlementId,
        markedPaidAt,
        confirmedAt,
      })),
  )

/** A payment that nobody has confirmed yet counts as owed. */
export const hasDebts = (bills: Bill[]): boolean => debtsOf(bills).some(({ state }) => state !== 'paid')

const debtsBetween = (debts: Debt[], debtorId: string, creditorId: string, currency: Currency): Debt[] =>
  debts.filter(debt => debt.debtorId === debtorId && debt.creditorId === creditorId && debt.currency === currency)

const withState = (debts: Debt[], state: PayState): Debt[] => debts.filter(debt => debt.state === state)
const sumOf = (debts: Debt[]): Minor => sumMinor(debts.map(({ share }) => share))
const billIdsOf = (debts: Debt[]): string[] => [...new Set(debts.map(({ billId }) => billId))]

// ───────────── Balances ─────────────

export interface Counterpart {
  userId: string
  currency: Currency
}

export const counterpartKey = ({ userId, currency }: Counterpart): string => `${currency} ${userId}`

/** What I owe a person; negative when they owe me. */
export interface Balance extends Counterpart {
  amount: Minor
}

export function netBalances(bills: Bill[], me: string): Balance[] {
  const balances = new Map<string, Balance>()
  const add = (counterpart: Counterpart, amount: Minor) => {
    const key = counterpartKey(counterpart)
    balances.set(key, { ...counterpart, amount: (balances.get(key)?.amount ?? 0) + amount })
  }
  for (const { debtorId, creditorId, currency, share } of withState(debtsOf(bills), 'unpaid')) {
    if (debtorId === me) add({ userId: creditorId, currency }, share)
    if (creditorId === me) add({ userId: debtorId, currency }, -share)
  }
  return [...balances.values()].filter(({ amount }) => amount !== 0)
}

interface MyDebt {
  currency: Currency
  amount: Minor
  /** Missing when I owe several people. */
  toId?: string
}

/** All I owe, one entry for each currency. */
export function myDebts(bills: Bill[], me: string): MyDebt[] {
  const debts = new Map<Currency, MyDebt>()
  for (const { userId, currency, amount } of netBalances(bills, me)) {
    if (amount < 0) continue
    const known = debts.get(currency)
    debts.set(currency, known ? { currency, amount: known.amount + amount } : { currency, amount, toId: userId })
  }
  return [...debts.values()]
}

type Sum = Pick<Balance, 'currency' | 'amount'>

/** Without regard to who owes whom. */
export function sumByCurrency(entries: Sum[]): Sum[] {
  const sums = new Map<Currency, Minor>()
  for (const { currency, amount } of entries) sums.set(currency, (sums.get(currency) ?? 0) + Math.abs(amount))
  return Array.from(sums, ([currency, amount]) => ({ currency, amount }))
}

/** What two people still owe each other. */
function unpaidBetween(bills: Bill[], me: string, other: string, currency: Currency): { mine: Debt[]; theirs: Debt[] } {
  const unpaid = withState(debtsOf(bills), 'unpaid')
  return { mine: debtsBetween(unpaid, me, other, currency), theirs: debtsBetween(unpaid, other, me, currency) }
}

export function pairParts(
  bills: Bill[],
  me: string,
  other: string,
  currency: Currency,
): { mine: Minor; theirs: Minor } {
  const { mine, theirs } = unpaidBetween(bills, me, other, currency)
  return { mine: sumOf(mine), theirs: sumOf(theirs) }
}

/** The bills that an offset with another person touches: those I am to pay, those where their share is to be closed. */
export function offsetPlan(
  bills: Bill[],
  me: string,
  other: string,
  currency: Currency,
): { pay: string[]; close: string[] } {
  const { mine, theirs } = unpaidBetween(bills, me, other, currency)
  return { pay: billIdsOf(mine), close: billIdsOf(theirs) }
}

interface SettleRow {
  userId: string
  state: PayState
}

/** How far everybody is who owes somebody more than they get back. */
export function settleRows(bills: Bill[]): SettleRow[] {
  const debts = debtsOf(bills)
  const states = new Map<string, PayState[]>()
  for (const { debtorId, creditorId, currency, state } of debts) {
    const owed = sumOf(debtsBetween(debts, debtorId, creditorId, currency))
    const owedBack = sumOf(debtsBetween(debts, creditorId, debtorId, currency))
    if (owed > owedBack) states.set(debtorId, [...(states.get(debtorId) ?? []), state])
  }
  const leastPaid = (of: PayState[]): PayState =>
    (['unpaid', 'pending'] as const).find(state => of.includes(state)) ?? 'paid'
  return Array.from(states, ([userId, of]) => ({ userId, state: leastPaid(of) }))
}

// ───────────── Declared transfers ─────────────

/** What a person declared as paid and the other side has not confirmed yet. */
interface Transfer {
  /** What really changes hands: `gross` without `offset`. */
  amount: Minor
  gross: Minor
  /** The part covered by what the other side owed in return. */
  offset: Minor
  billIds: string[]
  settlementIds: string[]
}

const LEGACY_OFFSET_WINDOW_MS = 120_000

const toMs = (time = ''): number => Date.parse(time)

/** Without recorded settlements: what was marked and confirmed in one go just after the transfer was declared. */
function guessOffset(declared: Debt[], returned: Debt[]): Minor {
  const marks = declared.map(({ markedPaidAt }) => toMs(markedPaidAt)).filter(Number.isFinite)
  if (marks.length === 0) return 0
  const lastMark = Math.max(...marks)
  return sumOf(
    withState(returned, 'paid').filter(({ markedPaidAt, confirmedAt }) => {
      const sinceMark = toMs(confirmedAt) - lastMark
      return toMs(markedPaidAt) === toMs(confirmedAt) && sinceMark >= 0 && sinceMark <= LEGACY_OFFSET_WINDOW_MS
    }),
  )
}

export function transferBetween(
  bills: Bill[],
  payerId: string,
  payeeId: string,
  currency: Currency,
  settlements?: Settlement[] | null,
): Transfer {
  const debts = debtsOf(bills)
  const toPayee = debtsBetween(debts, payerId, payeeId, currency)
  const declared = withState(toPayee, 'pending')
  const settlementIds = [...new Set(declared.flatMap(({ settlementId }) => settlementId ?? []))]
  /** Shares that are confirmed one by one use the offset up first. */
  const offsetLeft = (id: string): Minor => {
    const { offset = 0 } = settlements?.find(settlement => settlement.id === id) ?? {}
    const confirmed = withState(toPayee, 'paid').filter(({ settlementId }) => settlementId === id)
    return Math.max(0, offset - sumOf(confirmed))
  }

  const gross = sumOf(declared)
  const offset = settlements
    ? settlementIds.reduce((sum, id) => sum + offsetLeft(id), 0)
    : guessOffset(declared, debtsBetween(debts, payeeId, payerId, currency))
  return { amount: Math.max(0, gross - offset), gross, offset, billIds: billIdsOf(declared), settlementIds }
}

export type TransferRow = Counterpart & Transfer

/** Each person and currency once, in the order of their first debts. */
export const distinct = (counterparts: Counterpart[]): Counterpart[] => [
  ...new Map(counterparts.map(counterpart => [counterpartKey(counterpart), counterpart])).values(),
]

/** Transfers to me that I am to confirm. */
export function confirmRows(bills: Bill[], me: string, settlements?: Settlement[] | null): TransferRow[] {
  const toMe = withState(debtsOf(bills), 'pending').filter(({ creditorId }) => creditorId === me)
  return distinct(toMe.map(({ debtorId, currency }) => ({ userId: debtorId, currency }))).map(payer => ({
    ...payer,
    ...transferBetween(bills, payer.userId, me, payer.currency, settlements),
  }))
}

/** My transfers that others are to confirm. */
export function sentRows(bills: Bill[], me: string, settlements?: Settlement[] | null): TransferRow[] {
  const byMe = withState(debtsOf(bills), 'pending').filter(({ debtorId }) => debtorId === me)
  return distinct(byMe.map(({ creditorId, currency }) => ({ userId: creditorId, currency }))).map(payee => ({
    ...payee,
    ...transferBetween(bills, me, payee.userId, payee.currency, settlements),
  }))
}

// ───────────── What to offer ─────────────

/** Several transfers to confirm are rows, and the last one of several stays a row. A single one is the main button. */
export const confirmInRows = (count: number, mostSeen: number): boolean => count >= 2 || (count === 1 && mostSeen >= 2)

interface Situation {
  /** How many debts I have. */
  debts: number
  /** How many people owe me just what I owe them. */
  even: number
  /** How many transfers wait for me. */
  confirms: number
  /** Whether those have rows of their own. */
  inRows: boolean
}

export function mainAction({ debts, even, confirms, inRows }: Situation): 'pay' | 'offset' | 'add' | 'confirm' {
  if (debts > 0) return 'pay'
  if (even > 0) return 'offset'
  return confirms === 1 && !inRows ? 'confirm' : 'add'
}
