/*
 * Checks the sums, rows and rights of settling on small hand-made bills, without a service or a
 * screen. The `bill` helper turns short entries into a bill whose amount is the sum of its shares,
 * and the functions under test get such bills together with the person who looks at them. Sums are
 * hundredths, so 33_34 is 33.34, and a bill without a currency counts as roubles. Expected lists
 * are compared in order, so the tests also fix the order of rows, which follows the first debts.
 */
import type { Bill, BillParticipant, Currency, ShareStatus } from '../records'
import {
  allSettled,
  awaitingConfirm,
  billsResponse,
  canEditBill,
  canSettleFor,
  confirmInRows,
  confirmRows,
  mainAction,
  myDebts,
  netBalances,
  offsetPlan,
  pairParts,
  sentRows,
  settleRows,
  sharesGap,
  transferBetween,
} from './settlement'

/**
 * An entry without a status counts as unpaid; `more` carries the settlement id and the times that
 * declared transfers need.
 */
type Entry = [userId: string, share: number, status?: ShareStatus, more?: Partial<BillParticipant>]

/** A bill that `createdBy` paid; their own entry is paid from the start. */
const bill = (id: string, createdBy: string, entries: Entry[], fields: Partial<Bill> = {}): Bill => ({
  id,
  createdBy,
  title: id,
  amount: entries.reduce((sum, [, share]) => sum + share, 0),
  participants: entries.map(([userId, share, status, more]) => ({ userId, share, status, ...more })),
  ...fields,
})

const PENDING = 'pending_confirmation'

describe('balances', () => {
  const dinner = bill('dinner', 'anna', [
    ['anna', 33_34, 'paid'],
    ['me', 33_33],
    ['boris', 33_33],
  ])
  const taxi = bill('taxi', 'me', [
    ['me', 2_51, 'paid'],
    ['anna', 2_50],
    ['boris', 2_50, PENDING],
  ])
  const euros = bill('euros', 'anna', [['me', 10_01]], { currency: 'EUR' })

  // Only unpaid shares count, so boris's declared 2_50 is missing from the taxi balances. With
  // debts both ways, 33_33 less 2_50 leaves 30_83. Equal debts come to 0 and are dropped, and a
  // share of 0 never becomes a debt.
  test.each([
    ['one debt', [dinner], [['anna', 'RUB', 33_33]]],
    ['debts both ways', [dinner, taxi], [['anna', 'RUB', 30_83]]],
    ['what is declared as paid', [taxi], [['anna', 'RUB', -2_50]]],
    [
      'two currencies',
      [taxi, euros],
      [
        ['anna', 'RUB', -2_50],
        ['anna', 'EUR', 10_01],
      ],
    ],
    ['equal debts', [taxi, bill('tea', 'anna', [['me', 2_50]])], []],
    ['a share of unknown size', [bill('odd', 'anna', [['me', 0]]), { ...taxi, participants: undefined }], []],
  ])('%s', (_name, bills, balances) => {
    expect(netBalances(bills, 'me').map(({ userId, currency, amount }) => [userId, currency, amount])).toEqual(balances)
  })

  // A second creditor in the same currency adds to the sum, 33_33 + 1 = 33_34, and removes `toId`,
  // as there is no longer one person to pay. Negative balances are skipped.
  test.each([
    [
      'one creditor in each currency',
      [dinner, euros],
      [
        { currency: 'RUB', amount: 33_33, toId: 'anna' },
        { currency: 'EUR', amount: 10_01, toId: 'anna' },
      ],
    ],
    ['two creditors', [dinner, bill('tea', 'boris', [['me', 1]])], [{ currency: 'RUB', amount: 33_34 }]],
    ['only debtors', [taxi], []],
  ])('my debts: %s', (_name, bills, debts) => {
    expect(myDebts(bills, 'me')).toEqual(debts)
  })

  test('everybody’s balances add up to nothing', () => {
    const bills = [
      dinner,
      taxi,
      bill('tea', 'boris', [
        ['anna', 7],
        ['me', 1_99],
        ['boris', 2_00, 'paid'],
      ]),
    ]
    // Each unpaid share is added for its debtor and subtracted for its creditor, so the total must
    // be 0. Adding without regard to currency works only because all three bills are in roubles.
    const total = ['me', 'anna', 'boris']
      .flatMap(person => netBalances(bills, person))
      .reduce((sum, { amount }) => sum + amount, 0)
    expect(total).toBe(0)
  })

  test('an offset touches both sides’ bills of one currency', () => {
    // The euro bill and the share already paid are there to be left out: only unpaid roubles
    // between the two may be offset.
    const bills = [dinner, taxi, euros, bill('tea', 'anna', [['me', 1_00, 'paid']])]
    expect(offsetPlan(bills, 'me', 'anna', 'RUB')).toEqual({ pay: ['dinner'], close: ['taxi'] })
    expect(pairParts(bills, 'me', 'anna', 'RUB')).toEqual({ mine: 33_33, theirs: 2_50 })
  })

  test('who gets back as much as they owe is no debtor', () => {
    // Paid shares count here, unlike in the balances: anna's 33_33 to boris equals his debt to
    // her, so that pair gives no row. He is listed only for the 2_50 he declared to me, hence
    // pending.
    const bills = [dinner, taxi, bill('tea', 'boris', [['anna', 33_33, 'paid']])]
    expect(settleRows(bills)).toEqual([
      { userId: 'me', state: 'unpaid' },
      { userId: 'boris', state: 'pending' },
    ])
  })
})

test('whoever has nothing to pay is no debtor, keeps no bill open, and is confirmed with the rest', () => {
  const tickets = bill('tickets', 'me', [
    ['me', 5_00, 'paid'],
    ['anna', 5_00, 'paid'],
    ['boris', 0],
  ])
  // Two have paid, and of three people boris is taken off as blank, so 2 of 2 makes the bill
  // settled although his share is not marked.
  expect(allSettled([tickets])).toBe(true)
  expect(settleRows([tickets, bill('tea', 'me', [['boris', 1_00, 'paid']])])).toEqual([
    { userId: 'anna', state: 'paid' },
    { userId: 'boris', state: 'paid' },
  ])
  expect(canSettleFor(tickets, 'me', { userId: 'boris', share: 0 })).toBe(false)
  expect(offsetPlan([tickets], 'boris', 'me', 'RUB').pay).toEqual([])
  // A share of 0 that was declared is no longer blank. It adds nothing to the sum, but its bill
  // has to be in `billIds`, or it would stay pending after the rest is confirmed.
  const declared = [bill('tea', 'me', [['boris', 1_00, PENDING]]), bill('cake', 'me', [['boris', 0, PENDING]])]
  expect(confirmRows(declared, 'me', [])).toMatchObject([{ amount: 1_00, billIds: ['tea', 'cake'] }])
})

describe('declared transfers', () => {
  const MARKED = '2026-03-02T10:00:00.000Z'
  const RECORDED = [{ id: 's', offset: 3_00 }]
  const after = (ms: number) => new Date(Date.parse(MARKED) + ms).toISOString()

  const declared = (share: number, settlementId?: string, id = 'dinner', currency: Currency = 'RUB') =>
    bill(id, 'anna', [['me', share, PENDING, { markedPaidAt: MARKED, settlementId }]], { currency })
  const confirmed = (share: number, settlementId: string) =>
    bill('tea', 'anna', [['me', share, 'paid', { settlementId }]])
  // With one time given, marking and confirming coincide, which is how `guessOffset` recognises a
  // share settled in one go.
  const returned = (share: number, confirmedAt: string, markedPaidAt = confirmedAt) =>
    bill('taxi', 'me', [['anna', share, 'paid', { markedPaidAt, confirmedAt }]])

  // The first case has two shares of one settlement: 10_00 less 3_33 once is 6_67, twice would be
  // 3_34. A confirmed share uses the offset up first: of 3_00, a confirmed 2_00 leaves 1_00 to
  // take off 5_00. An empty list means that nothing was recorded, while null turns on the guess by
  // time, whose window includes both 0 and 120_000 ms.
  test.each([
    [
      'takes off each recorded offset once',
      [declared(5_01, 's', 'a'), declared(4_99, 's', 'b')],
      [{ id: 's', offset: 3_33 }],
      6_67,
    ],
    ['has no offset left that a confirmed share used up', [declared(2_00, 's'), confirmed(5_00, 's')], RECORDED, 2_00],
    ['… but the rest of it', [declared(5_00, 's'), confirmed(2_00, 's')], RECORDED, 4_00],
    ['never falls below nothing', [declared(5_00, 's')], [{ id: 's', offset: 7_00 }], 0],
    ['without a record takes nothing off', [declared(5_00, 's'), returned(2_00, after(0))], [], 5_00],
    ['of an older service takes off what was settled at once', [declared(5_00), returned(2_00, after(0))], null, 3_00],
    ['… or within two minutes', [declared(5_00), returned(2_00, after(120_000))], null, 3_00],
    ['… but not later', [declared(5_00), returned(2_00, after(120_001))], null, 5_00],
    ['… nor before', [declared(5_00), returned(2_00, after(-1))], null, 5_00],
    ['… nor what the debtor declared earlier', [declared(5_00), returned(2_00, after(9), after(1))], null, 5_00],
  ])('the sum %s', (_name, bills, settlements, amount) => {
    expect(transferBetween(bills, 'me', 'anna', 'RUB', settlements).amount).toBe(amount)
  })

  test('are one row for each person and currency, on both sides', () => {
    // Bills a and c share person, currency and settlement and merge into one row, 7_00 less 1_00.
    // The euro bill keeps its own row.
    const bills = [declared(5_00, 's', 'a'), declared(1_00, 't', 'b', 'EUR'), declared(2_00, 's', 'c')]
    const rows = [
      { currency: 'RUB', amount: 6_00, gross: 7_00, offset: 1_00, billIds: ['a', 'c'], settlementIds: ['s'] },
      { currency: 'EUR', amount: 1_00, gross: 1_00, offset: 0, billIds: ['b'], settlementIds: ['t'] },
    ]
    const settlements = [{ id: 's', offset: 1_00 }]
    expect(sentRows(bills, 'me', settlements)).toEqual(rows.map(row => ({ userId: 'anna', ...row })))
    expect(confirmRows(bills, 'anna', settlements)).toEqual(rows.map(row => ({ userId: 'me', ...row })))
    expect(confirmRows(bills, 'me', settlements)).toEqual([])
    // Three bills with one pending entry each give 3. The fourth also has one, but its
    // `pendingTotal` of 4 takes precedence, which makes 7.
    expect(awaitingConfirm([...bills, { ...bills[0]!, pendingTotal: 4 }], 'anna')).toBe(7)
  })
})

describe('rights', () => {
  const own: Entry = ['me', 1_00, 'paid']

  // `paidTotal` includes the payer's own share, so 1 means that no guest has paid. A total of 2
  // blocks the change even though no entry shows the second payment.
  test.each([
    ['nobody has paid', bill('b', 'me', [own, ['anna', 1_00]], { paidTotal: 1 }), true],
    ['a payment is declared', bill('b', 'me', [own, ['anna', 1_00, PENDING]], { paidTotal: 1 }), false],
    ['the service counts another payment', bill('b', 'me', [own, ['anna', 1_00]], { paidTotal: 2 }), false],
    ['it is somebody else’s', bill('b', 'anna', [['me', 1_00]]), false],
  ])('a bill can be changed when %s: %s', (_name, given, canEdit) => {
    expect(canEditBill(given, 'me')).toBe(canEdit)
  })

  test('only the payer notes a payment, and only a guest’s unpaid one', () => {
    const given = bill('b', 'me', [own, ['anna', 1_00], ['boris', 1_00, PENDING]])
    expect(given.participants!.map(entry => canSettleFor(given, 'me', entry))).toEqual([false, true, false])
    expect(canSettleFor(given, 'anna', { userId: 'anna' })).toBe(false)
  })
})

// The order of the checks decides: my own debts come before an offset, and an offset before
// confirming.
test.each([
  [{ debts: 1, even: 1, confirms: 1, inRows: false }, 'pay'],
  [{ debts: 0, even: 1, confirms: 1, inRows: false }, 'offset'],
  [{ debts: 0, even: 0, confirms: 1, inRows: false }, 'confirm'],
  [{ debts: 0, even: 0, confirms: 1, inRows: true }, 'add'],
  [{ debts: 0, even: 0, confirms: 0, inRows: false }, 'add'],
])('with %j the main button is "%s"', (situation, action) => {
  expect(mainAction(situation)).toBe(action)
})

test('the last of several transfers stays a row', () => {
  // The second number is the most transfers seen so far, which is why one remaining transfer gives
  // a row after two but not after one.
  expect([confirmInRows(2, 2), confirmInRows(1, 2), confirmInRows(1, 1), confirmInRows(0, 2)]).toEqual([
    true,
    true,
    false,
    false,
  ])
})

test('shares miss the amount by kopecks, either way', () => {
  expect(sharesGap(99_99, 100_00)).toEqual({ ok: false, gap: 1, over: 0 })
  expect(sharesGap(100_02, 100_00)).toEqual({ ok: false, gap: 0, over: 2 })
  expect(sharesGap(100_00, 100_00)).toEqual({ ok: true, gap: 0, over: 0 })
})

test('reads every shape of the bills answer', () => {
  const bills = [bill('b', 'me', [])]
  // Null and an empty list must stay apart, because `transferBetween` guesses the offset only for
  // null.
  expect(billsResponse(bills)).toEqual({ bills, settlements: null })
  expect(billsResponse({ items: bills })).toEqual({ bills, settlements: null })
  expect(billsResponse({ bills, settlements: [] })).toEqual({ bills, settlements: [] })
  expect(billsResponse(undefined)).toEqual({ bills: [], settlements: null })
})
