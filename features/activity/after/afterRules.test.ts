/*
 * Pins down the short texts of a past meeting: captions on faces, the line about bills, and
 * ratings. Tables of cases feed the pure functions directly, so nothing is rendered and nothing is
 * loaded.
 */
import type { Bill, ShareStatus } from '@/lib/records'
import { memberOf } from '@/test/activity'

import { averageLabel, billsLine, debriefsLine, pastFace } from './afterRules'

/**
 * An editor of a marked meeting. Each case spreads its own fields over this one, and the host sits
 * in the circle too, so that the host's caption is seen to win over «ваш круг».
 */
const onlooker = { meId: 'me', hostId: 'host', circleIds: ['1', 'host'], canEdit: true, isMarked: true }
/**
 * Checked in, yet marked as absent afterwards: the mark has to win.
 */
const absent = memberOf('1', { firstTimer: true, attended: false, checkedIn: true })

test.each([
  ['the report', absent, {}, { role: 'ваш круг · впервые · не\u00a0было', slot: 'ГФ' }],
  ['a guest learns of no absence', absent, { canEdit: false }, { role: 'ваш круг', slot: undefined, confirmed: true }],
  ['before any mark', memberOf('2'), { isMarked: false }, { role: '', slot: undefined, confirmed: false }],
  ['the host', memberOf('host', { firstTimer: true }), {}, { role: 'ведёт', confirmed: true }],
  ['the host’s own face', memberOf('host'), { meId: 'host' }, { name: 'Вы', role: 'ведёте' }],
])('a face: %s', (_case, member, viewer, face) => {
  expect(pastFace(member, { ...onlooker, ...viewer })).toMatchObject(face)
})

/**
 * Shares are in minor units: 500_00 is shown as 500.
 */
const bill = (payer: string, debtor: string, status: ShareStatus, fields: Partial<Bill> = {}) =>
  ({ createdBy: payer, currency: 'RUB', participants: [{ userId: debtor, share: 500_00, status }], ...fields }) as Bill

// The viewer's own debts come first, then confirmations awaited, then the settled state, and only
// then a title or a number of bills.
test.each([
  [[], null],
  [[bill('a', 'me', 'unpaid'), bill('a', 'me', 'unpaid', { currency: 'EUR' })], 'Счёт: вы должны 500 ₽ + 500 €'],
  [[bill('me', 'a', 'pending_confirmation')], 'Счёт: ждут подтверждения · 1'],
  [[bill('a', 'me', 'paid', { status: 'settled' })], 'Счёт: все рассчитались'],
  [[bill('a', 'b', 'unpaid', { title: '' })], 'Счёт: расход'],
  [[bill('a', 'b', 'unpaid'), bill('b', 'a', 'unpaid')], 'Счёт: расходов 2'],
])('the line of the bills: %#', (bills, line) => {
  expect(billsLine(bills, 'me')).toBe(line)
})

// 4.35 × 10 is 43.5, which rounds to 44 and gives 4,4.
test('the card rounds an average, halves upwards; the page gives it as it came', () => {
  expect([4.35, 4.25, 4, null].map(averageLabel)).toEqual(['4,4', '4,3', '4', '—'])
  const recap = { signedUp: 5, attended: 4, debriefs: { completed: 3, of: 5 }, avgRating: 4.35, avgRepeatScore: 5 }
  expect(debriefsLine(recap)).toBe('оценка 4,35 · разобрали 3 из 5')
})
