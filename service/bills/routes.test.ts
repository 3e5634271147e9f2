/*
 * Plays calls on the bills of one sample meeting as different people and checks the refusals, the
 * pushes and the balances that follow. The expectations rest on the sample bills and settlements:
 * who has paid, declared or still owes there decides which code a call gets. The first test runs
 * through a table of refusals; the others change bills or settlements step by step, so the order
 * of their calls matters.
 */
import { confirmRows, netBalances } from '@/lib/bills/settlement'
import type { Bill, Settlement } from '@/lib/records'

import { meetingId } from '../activities/sample/meetings'
import type { Call } from '../controls'
import { personId, type PersonKey } from '../people/sample'
import { useService } from '../testing'
import { billId } from './sample'

const service = useService()

const BILLS = `/activities/${meetingId('hleb')}/bills` as const
/**
 * Paid by katya. In the sample masha has declared her share, olya's is confirmed and lena's is
 * still unpaid, which the refusals below rely on.
 */
const FLOUR = `/bills/${billId('Мука, закваска и корзины')}` as const
const step = (person: PersonKey, name: string): Call => `POST ${FLOUR}/participants/${personId(person)}/${name}`
const pair = (person: PersonKey) => ({ userId: personId(person), currency: 'RUB' })
const list = () => service.act<{ bills: Bill[]; settlements: Settlement[] }>('masha', `GET ${BILLS}`)
/**
 * A custom bill for 100.00 with one person on it. The share may be smaller than the amount, but
 * 100_01 goes one minor unit over and is refused.
 */
const written = (person: PersonKey, share: number) => ({
  title: 'Чай',
  amount: 100_00,
  currency: 'RUB',
  mode: 'custom',
  receiptUrls: [],
  participants: [{ userId: personId(person), share }],
})

// The less obvious rows: timur isn't in the meeting, so he can neither read its bills nor be put
// on one. Katya can't change her bill because masha's share is declared and olya's is paid. Yulia
// is in the meeting but has no share on this bill. Masha has nothing unpaid left towards katya,
// and lena owes katya 620.50 with nothing owed in return, so their debts aren't even.
test.each<[PersonKey, Call, object | undefined, string]>([
  ['timur', `GET ${FLOUR}`, undefined, 'FORBIDDEN'],
  ['timur', `POST ${BILLS}`, written('lena', 1), 'FORBIDDEN'],
  ['masha', `POST ${BILLS}`, written('timur', 1), 'INVALID_REQUEST'],
  ['masha', `POST ${BILLS}`, written('lena', 100_01), 'SHARES_MISMATCH'],
  ['masha', `DELETE ${FLOUR}`, undefined, 'FORBIDDEN'],
  ['katya', `PATCH ${FLOUR}`, written('lena', 1), 'PAYMENTS_STARTED'],
  ['masha', step('lena', 'mark-paid'), undefined, 'FORBIDDEN'],
  ['masha', step('masha', 'confirm'), undefined, 'FORBIDDEN'],
  ['yulia', step('yulia', 'mark-paid'), undefined, 'BILL_CHANGED'],
  ['katya', step('lena', 'confirm'), undefined, 'BILL_CHANGED'],
  ['katya', step('masha', 'settle'), undefined, 'BILL_CHANGED'],
  ['masha', `POST ${BILLS}/settle-with/${personId('katya')}`, { currency: 'RUB' }, 'BILL_CHANGED'],
  ['lena', `POST ${BILLS}/offset`, pair('katya'), 'BILL_CHANGED'],
  ['lena', `POST ${BILLS}/unmark`, pair('katya'), 'NOTHING_PENDING'],
  ['olya', `POST ${BILLS}/unmark`, pair('katya'), 'SETTLEMENT_CONFIRMED'],
  ['katya', `POST ${BILLS}/reject`, pair('olya'), 'SETTLEMENT_CONFIRMED'],
])('refusal %#: %s, %s', async (who, call, body, code) => {
  await expect(service.act(who, call, body)).rejects.toMatchObject({ code })
})

test('an edited bill tells those whose share is new or different', async () => {
  const write = (...participants: object[]) => ({ ...written('lena', 0), participants })
  const share = (person: PersonKey, amount: number) => ({ userId: personId(person), share: amount })
  const before = write(share('lena', 10_00), share('yulia', 20_00))
  const { bill } = await service.act<{ bill: Bill }>('masha', `POST ${BILLS}`, before)
  // Counted after the bill is created, so that the news of its creation stays out of the
  // comparison.
  const told = service.pushes().length
  const after = write(share('lena', 10_00), share('yulia', 30_00), share('olya', 5_00))
  await service.act('masha', `PATCH /bills/${bill.id}`, after)
  // toMatchObject also compares the length of an array, so this proves that lena, whose 10.00 is
  // unchanged, isn't told. Olya is new to the bill but still hears that it has changed, not that
  // it was created.
  expect(service.pushes().slice(told)).toMatchObject([
    { userId: personId('yulia'), title: 'Счёт изменён: с вас 30 ₽' },
    { userId: personId('olya'), title: 'Счёт изменён: с вас 5 ₽' },
  ])
})

test('whoever has left the meeting still settles the bills that they are on, and sees no others', async () => {
  // A bill that lena isn't on, which must be absent from her list below.
  await service.act('masha', `POST ${BILLS}`, written('yulia', 1_00))
  await service.act('lena', `POST /activities/${meetingId('hleb')}/leave`)

  const { bills } = await service.act<{ bills: Bill[] }>('lena', `GET ${BILLS}`)
  expect(bills.map(({ title }) => title)).toEqual(['Мука, закваска и корзины', 'Обед, пока подходило тесто'])
  await service.act('lena', `GET ${FLOUR}`)
  // Declares lena's debt. The unmark after it opens the share again, without which the last step
  // could not mark it as unpaid money on its way.
  await service.act('lena', `POST ${BILLS}/settle-with/${personId('katya')}`, { currency: 'RUB' })
  await service.act('lena', `POST ${BILLS}/unmark`, pair('katya'))
  await service.act('lena', step('lena', 'mark-paid'))
  // Leaving takes away the right to write a new bill, even for somebody who is still on old ones.
  await expect(service.act('lena', `POST ${BILLS}`, written('katya', 1))).rejects.toMatchObject({ code: 'FORBIDDEN' })
})

test('a refused transfer opens the debt and its offset again, and can be declared anew', async () => {
  // Opens masha's 700.00 and also katya's 300.00 that was offset against it, so masha owes 400.00
  // net.
  await service.act('katya', `POST ${BILLS}/reject`, pair('masha'))
  expect(service.pushes().at(-1)).toMatchObject({ userId: personId('masha'), data: { type: 'bill_rejected' } })
  expect(netBalances((await list()).bills, personId('masha'))).toContainEqual({ ...pair('katya'), amount: 400_00 })

  // Possible only because the refusal made both sides' shares unpaid again; before it, this same
  // call is refused in the table above.
  await service.act('masha', `POST ${BILLS}/settle-with/${personId('katya')}`, { currency: 'RUB' })
  const { bills, settlements } = await list()
  expect(confirmRows(bills, personId('katya'), settlements)).toMatchObject([{ gross: 700_00, offset: 300_00 }])
})
