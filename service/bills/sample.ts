/** Bills of the sample world: split in all three ways; owing, being owed, even, declared by either side and settled. */
import { sumMinor } from '@/lib/bills/split'
import type { BillWrite, Currency, Minor } from '@/lib/records'

import { meetingId, type MeetingKey } from '../activities/sample/meetings'
import { idFor } from '../core/ids'
import { personId, type PersonKey } from '../people/sample'
import type { World } from '../world'
import { splitBill } from './rules'
import { declare, payOff, settlePair } from './settling'

type Split = Pick<BillWrite, 'mode' | 'amount' | 'participants' | 'items'>

/**
 * Takes the share of each person, not the total, so that the amount divides evenly: 640_00 for
 * five people makes a bill of 3200.00.
 */
const equal = (share: Minor, ...people: PersonKey[]): Split => ({
  mode: 'equal',
  amount: share * people.length,
  participants: people.map(person => ({ userId: personId(person) })),
})

/**
 * The amount is the sum of the shares, so nothing is left over: 450.00, 700.00, 620.50 and 450.00
 * make 2220.50.
 */
const custom = (...shares: [PersonKey, Minor][]): Split => ({
  mode: 'custom',
  amount: sumMinor(shares.map(([, share]) => share)),
  participants: shares.map(([person, share]) => ({ userId: personId(person), share })),
})

/**
 * participants can stay empty because splitBill reads only the items in this mode. The amount is
 * summed from the prices, which keeps it from being refused as a mismatch.
 */
const itemized = (...lines: [string, Minor, ...PersonKey[]][]): Split => ({
  mode: 'itemized',
  amount: sumMinor(lines.map(([, price]) => price)),
  participants: [],
  items: lines.map(([title, price, ...people]) => ({ title, price, userIds: people.map(personId) })),
})

interface Sample {
  payer: PersonKey
  split: Split
  currency?: Currency
  /** Who has declared their share on the bill's own page, and whose share is confirmed. */
  declared?: PersonKey[]
  /**
   * The payer needn't be listed, as splitBill marks their share as paid.
   */
  paid?: PersonKey[]
  /**
   * Names of scenes, which addBills turns into upload paths; a bill without them gets the one
   * called 'receipt'.
   */
  receipts?: string[]
}

const BILLS: [MeetingKey, string, Sample][] = [
  [
    'obed',
    'Фо-бо и весенние роллы',
    {
      payer: 'masha',
      split: equal(640_00, 'masha', 'yulia', 'lena', 'dima', 'grisha'),
      declared: ['yulia'],
      paid: ['lena'],
    },
  ],
  ['obed', 'Манго-ласси на всех', { payer: 'yulia', split: equal(290_00, 'yulia', 'masha', 'lena') }],
  ['vchera', 'Чайник и печенье', { payer: 'ilya', split: equal(180_00, 'ilya', 'masha', 'katya'), paid: ['katya'] }],
  ['vchera', 'Такси для коробок', { payer: 'masha', split: equal(180_00, 'masha', 'ilya') }],
  [
    'galereya',
    'Билеты',
    { payer: 'masha', split: equal(500_00, 'masha', 'vera', 'sonya', 'anya'), paid: ['vera', 'sonya', 'anya'] },
  ],
  [
    'kazan',
    'Квартира на две ночи',
    { payer: 'aigul', split: equal(3200_00, 'aigul', 'masha', 'kostya', 'lena'), paid: ['kostya'] },
  ],
  [
    'kazan',
    'Страховка',
    {
      payer: 'kostya',
      split: equal(4_00, 'kostya', 'masha', 'aigul'),
      currency: 'EUR',
      declared: ['masha'],
      paid: ['aigul'],
    },
  ],
  [
    'hleb',
    'Мука, закваска и корзины',
    { payer: 'katya', split: custom(['katya', 450_00], ['masha', 700_00], ['lena', 620_50], ['olya', 450_00]) },
  ],
  [
    'hleb',
    'Обед, пока подходило тесто',
    {
      payer: 'masha',
      split: itemized(
        ['Тыквенный суп', 840_00, 'masha', 'lena'],
        ['Сырники', 390_00, 'yulia'],
        ['Пирог с грушей', 1000_00, 'olya', 'yulia', 'lena'],
        ['Какао', 300_00, 'katya'],
      ),
      receipts: ['receipt', 'table'],
    },
  ],
]

/** Who has settled with whom in one go, in roubles, and whether that is confirmed. */
const SETTLEMENTS: { meeting: MeetingKey; debtor: PersonKey; creditor: PersonKey; isConfirmed?: boolean }[] = [
  { meeting: 'hleb', debtor: 'masha', creditor: 'katya' },
  { meeting: 'hleb', debtor: 'lena', creditor: 'masha' },
  { meeting: 'hleb', debtor: 'yulia', creditor: 'masha' },
  { meeting: 'hleb', debtor: 'olya', creditor: 'katya', isConfirmed: true },
]

/**
 * Made from the title alone, so that tests can find a bill by its title. Two sample bills with the
 * same title would share an id, and the later would replace the earlier.
 */
export const billId = (title: string): string => idFor(`bill ${title}`)

/**
 * Runs in two passes: first all bills with the shares settled on their own, then the settlements.
 * settlePair looks for unpaid shares among the bills stored in the world, so it would throw if it
 * ran before they were there.
 */
export function addBills(world: World): void {
  for (const [meeting, title, sample] of BILLS) {
    const { payer, split, currency = 'RUB', declared = [], paid = [], receipts = ['receipt'] } = sample
    const bill = splitBill(
      { id: billId(title), activityId: meetingId(meeting), createdBy: personId(payer) },
      { ...split, title, currency, receiptUrls: receipts.map(scene => `/uploads/scene-${scene}.png`) },
    )
    for (const share of bill.participants) {
      // Declared without a settlement id, so undoing it later opens the share alone, with no
      // offset to restore.
      if (declared.map(personId).includes(share.userId)) declare(world, share)
      if (paid.map(personId).includes(share.userId)) payOff(world, share)
    }
    world.bills.set(bill.id, bill)
  }

  // These are the stored objects themselves, not copies, so the settlement ids that settlePair
  // writes on them can be read in the loop below.
  const shares = [...world.bills.values()].flatMap(({ participants }) => participants)
  for (const { meeting, debtor, creditor, isConfirmed } of SETTLEMENTS) {
    // A fixed id in place of the random one that settlePair would otherwise draw.
    const id = idFor(`settlement ${meeting} ${debtor} ${creditor}`)
    const people = { debtorId: personId(debtor), creditorId: personId(creditor) }
    // For masha and katya it finds 700.00 owed and 300.00 owed back for the cocoa: her share
    // becomes declared, katya's becomes paid, and 400.00 is left to transfer. Debts in other
    // currencies or meetings aren't touched.
    settlePair(world, { ...people, activityId: meetingId(meeting), currency: 'RUB' }, { id })
    // Only the debtor's shares carry the settlement's id, so these are the ones confirmed. payOff
    // keeps the id on them, which is how a later attempt to undo olya's transfer is recognised as
    // already confirmed.
    if (isConfirmed) shares.filter(share => share.settlementId === id).forEach(share => payOff(world, share))
  }
}
