/*
 * Checks what a typed bill turns into: a message that keeps it from being saved, a preview, or the
 * body that is sent. Small helpers build drafts that differ from a common base in a few fields,
 * and the earlier tests run the draft functions on them directly. The last test posts generated
 * bills to the test service in all three modes and compares the stored shares to the hundredth.
 */
import { itemizedShares, sumMinor } from '@/lib/bills/split'
import type { Bill } from '@/lib/records'
import { meetingId, personId, useTestService } from '@/test/service'

import { billBody, type BillDraft, draftFrom, draftProblem, perHeadOf, sharesLine } from './draft'
import { newDraftItem, toMajorString, toPayload } from './money'

const service = useTestService()

const RECEIPTS = ['/uploads/scene-receipt.png']
/**
 * The spaces around the title show whether it gets trimmed, and 'b' before 'a' shows whether the
 * order of selection is kept.
 */
const draft = (fields?: Partial<BillDraft>): BillDraft => ({
  ...draftFrom(),
  title: ' Обед ',
  amount: '1000',
  selected: ['b', 'a'],
  ...fields,
})
/**
 * The third share belongs to somebody who isn't selected. If it counted, 300 and 200 would come to
 * 1400 of 1000, and the case that expects null would fail.
 */
const custom = (a: string, b: string) => draft({ mode: 'custom', shares: { a, b, unselected: '900' } })
const line = (price: string, userIds: string[]) => ({ ...newDraftItem(userIds), title: 'Суп', price })

// Several rows break more than one rule, to show which message comes first: title, then the mode's
// own check, then the receipt, then the sum of shares. 700 and 400 exceed 1000, yet without a
// photo the receipt is asked for.
test.each([
  [draft({ title: ' ', amount: '' }), [], 'Введите название счёта'],
  [draft({ mode: 'itemized' }), [], 'Назовите позицию 1'],
  [draft({ amount: 'много', selected: [] }), [], 'Укажите сумму счёта'],
  [draft({ selected: [] }), [], 'Выберите хотя бы одного участника'],
  [custom('700', '400'), [], 'Добавьте фото чека'],
  [custom('700', '400'), RECEIPTS, 'Сумма долей больше суммы счёта'],
  [custom('300', '200'), RECEIPTS, null],
])('a new bill is checked in order: %#', (typed, receipts, problem) => {
  expect(draftProblem(typed, receipts, true)).toBe(problem)
})

// The same 500 of 1000 that passes for a new bill is refused here.
test('the shares of a changed bill must match its amount', () => {
  expect(draftProblem(custom('300', '200'), RECEIPTS, false)).toBe('Сумма долей должна совпадать с суммой счёта')
  expect(draftProblem(custom('600', '400'), RECEIPTS, false)).toBeNull()
})

test('the previews say how the typed sums stand', () => {
  expect(sharesLine(custom('300', '200'))).toBe('Сумма долей 500 ₽ из 1\u00a0000 ₽ · не хватает 500 ₽')
  expect(sharesLine(custom('700', '400'))).toMatch(/ · лишние 100 ₽$/)
  // 200 hundredths among three are 66.67 each, rounded to 67. Three times that is 201, so the
  // preview needn't add up to the amount.
  expect(perHeadOf(draft({ amount: '2', selected: ['a', 'b', 'c'] }))).toBe(67)
})

test('each mode sends its own people, and only an itemised bill sends lines', () => {
  const head = { title: 'Обед', amount: 1000_00, currency: 'RUB', receiptUrls: RECEIPTS }
  // The strict comparison also fails on an extra key set to undefined, such as items or a share in
  // an equal bill.
  expect(billBody(draft(), RECEIPTS)).toStrictEqual({
    ...head,
    mode: 'equal',
    participants: [{ userId: 'b' }, { userId: 'a' }],
  })
  // A comma works as the decimal sign, and a blank share is sent as 0 instead of dropping the
  // person.
  expect(billBody(custom('12,5', ''), RECEIPTS).participants).toEqual([
    { userId: 'b', share: 0 },
    { userId: 'a', share: 12_50 },
  ])
  // People are listed once, in the order they first appear in the lines, and the amount is the sum
  // of the prices, not the 1000 typed in the base draft.
  const items = [line('1', ['a', 'd']), line('2', ['c', 'a'])]
  expect(billBody(draft({ mode: 'itemized', items }), RECEIPTS)).toMatchObject({
    amount: 3_00,
    participants: [{ userId: 'a' }, { userId: 'd' }, { userId: 'c' }],
    items: [{ price: 1_00 }, { price: 2_00 }],
  })
})

// The payer is dropped only if the bill is equal and the shares make up 600_00 to within fewer
// hundredths than there are people. Twice 300_01 is 2 over, which is less than 3, so the payer
// goes. Twice 200_00 leaves 200_00 missing, so the payer stays.
test.each<[listed: string, mode: Bill['mode'], shares: (number | undefined)[], sharers: string[]]>([
  ['a payer of 0 who has no part in it', 'equal', [0, 300_00, 300_00], ['anya', 'oleg']],
  ['a payer without a share who has no part in it', 'equal', [undefined, 300_00, 300_00], ['anya', 'oleg']],
  ['a payer of 0 beside rounded shares', 'equal', [0, 300_01, 300_01], ['anya', 'oleg']],
  ['a payer of 0 who bears the rest', 'equal', [0, 200_00, 200_00], ['payer', 'anya', 'oleg']],
  ['nobody’s share', 'equal', [], ['payer', 'anya', 'oleg']],
  ['a share that was left blank', 'custom', [0, 300_00, 300_00], ['payer', 'anya', 'oleg']],
])('a corrected title leaves a bill divided as it was that lists %s', (_listed, mode, [payer, anya, oleg], sharers) => {
  const participants = Object.entries({ payer, anya, oleg }).map(([userId, share]) => ({ userId, share }))
  const stored = draftFrom({ title: 'Обет', amount: 600_00, mode, participants })
  const { participants: sent } = billBody({ ...stored, title: 'Обед' }, RECEIPTS)
  expect(sent.map(({ userId }) => userId)).toEqual(sharers)
})

test('whatever is typed, the service stores it to the hundredth', async () => {
  // A fixed seed gives the same bills on every run, so a failing round can be repeated. One more
  // or one fewer call of upTo changes all the values after it.
  let seed = 17
  const upTo = (most: number) => ((seed = (seed * 48_271) % 2_147_483_647) % most) + 1
  // Shuffles by sorting on random places, then keeps one to five people, so the list is never
  // empty.
  const somePeople = () =>
    (['masha', 'yulia', 'lena', 'dima', 'grisha'] as const)
      .map(person => ({ id: personId(person), place: upTo(100) }))
      .sort((a, b) => a.place - b.place)
      .map(({ id }) => id)
      .slice(0, upTo(5))
  const storedShares = async (typed: BillDraft) => {
    const call = `POST /activities/${meetingId('obed')}/bills` as const
    const { bill } = await service.act<{ bill: Bill }>('masha', call, billBody(typed, RECEIPTS))
    return new Map(bill.participants!.map(({ userId, share }) => [userId, share!]))
  }

  for (let round = 0; round < 60; round += 1) {
    // Odd rounds use prices of 1 to 9 hundredths, where the total can be smaller than the number
    // of people and remainders weigh most.
    const prices = Array.from({ length: upTo(6) }, () => upTo(round % 2 ? 9 : 5000_00))
    const total = sumMinor(prices)
    const selected = somePeople()
    // Each share lies between 0 and the total divided by the people, rounded down, so together
    // they can't exceed the bill. For 10 among three, each gets 0 to 3, at most 9 in all.
    const ownShares = new Map(selected.map(id => [id, upTo(Math.floor(total / selected.length) + 1) - 1]))
    // One draft holds the values of all three modes, so the posts below differ only in mode.
    const typed = draft({
      amount: toMajorString(total),
      selected,
      shares: Object.fromEntries([...ownShares].map(([id, share]) => [id, toMajorString(share)])),
      items: prices.map(price => line(toMajorString(price), somePeople())),
    })

    const equal = [...(await storedShares(typed)).values()]
    expect(sumMinor(equal)).toBe(total)
    // The first in order carry the remainder: 10 among three is 4, 3, 3, so first and last differ
    // by 1; for 9 they are equal.
    expect(equal[0]! - equal.at(-1)!).toBe(total % selected.length === 0 ? 0 : 1)
    const itemized = await storedShares({ ...typed, mode: 'itemized' })
    expect(sumMinor([...itemized.values()])).toBe(total)
    expect(itemized).toEqual(itemizedShares(toPayload(typed.items)))
    // Own shares must come back exactly as typed, even where they leave part of the amount to
    // nobody.
    expect(await storedShares({ ...typed, mode: 'custom' })).toEqual(ownShares)
  }
})
