/*
 * Pins who gets a row on a long bill, in what order, and how the rest are counted. The bills are
 * made by crowd: forty people with their index as id, '0' being the payer, and a status chosen for
 * each index.
 */
import type { Bill, ShareStatus } from '@/lib/records'

import { listedEntries, receiptsOf, restLine } from './billRules'

const crowd = (statusOf: (index: number) => ShareStatus): Bill => ({
  id: 'bill',
  createdBy: '0',
  title: 'Автобус',
  amount: 4000_00,
  participants: Array.from({ length: 40 }, (_, index) => ({ userId: String(index), status: statusOf(index) })),
})
const listed = (bill: Bill, me: string) => listedEntries(bill, me).map(({ userId }) => userId)

// Here 21 have paid, 17 owe and 2 wait. The 19 open shares all get rows and 11 paid ones fill up
// the thirty. The payer looking on has no row, so 40 − 30 − 1 leaves 9; a stranger is not among
// the forty, which leaves 10.
test('of a long list the payer sees those first who wait for an answer, and everybody who owes them', () => {
  const bill = crowd(index => (index >= 38 ? 'pending_confirmation' : index > 20 ? 'unpaid' : 'paid'))
  expect(listed(bill, '0').slice(0, 3)).toEqual(['38', '39', '1'])
  expect(listed(bill, '0')).toHaveLength(30)
  expect(listed(bill, '0')).toContain('37')
  expect(listed(bill, '1').slice(0, 2)).toEqual(['0', '2'])
  expect(restLine(bill, '0')).toBe('и ещё 9 участников · оплатили 21 из 40')
  expect(restLine(bill, 'nobody')).toBe('и ещё 10 участников · оплатили 21 из 40')
  // All 39 others owe, so the list grows past thirty rather than hide a debtor.
  expect(
    listed(
      crowd(() => 'unpaid'),
      '0',
    ),
  ).toHaveLength(39)
})

// Of 31 people 30 have rows and the last is the viewer, so no line about the rest may appear.
test('nobody is hidden when only the viewer has no row', () => {
  const bill = crowd(() => 'unpaid')
  expect(restLine({ ...bill, participants: bill.participants!.slice(0, 31) }, '1')).toBeNull()
})

// Unlike on an open bill, the viewer has a row here, and the limit of thirty doesn't hold.
test('a settled bill lists everybody, me first, and counts nobody twice', () => {
  const bill = crowd(() => 'paid')
  expect(listed(bill, '7')).toHaveLength(40)
  expect(listed(bill, '7')[0]).toBe('7')
  expect(restLine(bill, '7')).toBeNull()
})

// An empty receiptUrls must not hide the single receiptUrl.
test('an older record has its one receipt elsewhere', () => {
  expect(receiptsOf({ ...crowd(() => 'paid'), receiptUrls: [], receiptUrl: 'old' })).toEqual(['old'])
})
