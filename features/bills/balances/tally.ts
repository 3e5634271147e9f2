/** Where I stand with everybody, worked out from an activity's bills, and what I can do about it. */
import {
  allSettled,
  type Balance,
  confirmInRows,
  confirmRows,
  counterpartKey,
  distinct,
  mainAction,
  myDebts,
  netBalances,
  offsetPlan,
  sentRows,
  settleRows,
} from '@/lib/bills/settlement'
import type { Bill, PersonBasics, Settlement } from '@/lib/records'

import { shortNames } from '../shared/billRules'

/** People with whom open shares run both ways in one currency, each with what is left of them. */
function counterPairs(bills: Bill[], me: string, balances: Balance[]): Balance[] {
  const counterparts = bills.flatMap(({ createdBy, currency = 'RUB', participants = [] }) =>
    participants.map(({ userId }) => ({ userId: createdBy === me ? userId : createdBy, currency })),
  )
  const net = new Map(balances.map(balance => [counterpartKey(balance), balance.amount]))
  return distinct(counterparts)
    .filter(({ userId, currency }) => {
      const { pay, close } = offsetPlan(bills, me, userId, currency)
      return pay.length > 0 && close.length > 0
    })
    .map(pair => ({ ...pair, amount: net.get(counterpartKey(pair)) ?? 0 }))
}

export type Tally = ReturnType<typeof tallyOf>

/** `settlements` is null on an older service, which can't take a declaration back. */
export function tallyOf(bills: Bill[], settlements: Settlement[] | null, me: string, maxConfirmRowsSeen = 0) {
  const balances = netBalances(bills, me)
  const debts = myDebts(bills, me)
  const mutual = counterPairs(bills, me, balances)
  const even = mutual.filter(({ amount }) => amount === 0)
  const confirms = confirmRows(bills, me, settlements)
  const sent = sentRows(bills, me, settlements)
  const inRows = confirmInRows(confirms.length, maxConfirmRowsSeen)
  const isAllSettled = allSettled(bills) && debts.length + confirms.length + sent.length === 0
  return {
    bills,
    me,
    owe: balances.filter(({ amount }) => amount > 0),
    owed: balances.filter(({ amount }) => amount < 0),
    mutual,
    even,
    confirms,
    sent,
    progress: isAllSettled ? [] : settleRows(bills),
    isAllSettled,
    undoAvailable: settlements !== null,
    inRows,
    main: mainAction({ debts: debts.length, even: even.length, confirms: confirms.length, inRows }),
  }
}

export type NameOf = (userId: string) => string

/** Short names from wherever one is known: the bills, the roster, the meeting's host. */
export function namesFrom(bills: Bill[], roster: PersonBasics[], host?: PersonBasics): NameOf {
  const entries = bills.flatMap(({ participants = [] }) => participants)
  const known = [...(host ? [host] : []), ...roster, ...entries.map(({ userId, name }) => ({ id: userId, name }))]
  const names = new Map(known.filter(({ name }) => name?.trim()).map(({ id, name }) => [id, name]))
  const userIds = [...entries.map(({ userId }) => userId), ...bills.map(({ createdBy }) => createdBy)]
  const shorten = shortNames(userIds.map(id => names.get(id)))
  return userId => {
    if (names.has(userId)) return shorten(names.get(userId))
    return userId && userId === host?.id ? 'организатор' : 'участник'
  }
}
