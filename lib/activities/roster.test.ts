import { DAY_MS } from '../durations'
import type { ActivityMember } from '../records'
import {
  hostFirst,
  nextDates,
  pastDay,
  pastPillLabel,
  pastWhen,
  repeatLine,
  rosterCounts,
  signedUpLine,
  stillTogether,
  unansweredLine,
  wasThere,
  whoCount,
  withHost,
} from './roster'

const member = (id: string, fields: Partial<ActivityMember> = {}): ActivityMember => ({
  id,
  name: id,
  initials: id,
  colorHex: '#000000',
  ...fields,
})
const host = member('host')

test('puts the host into the roster, and in front, but keeps what it says of them', () => {
  expect(withHost([member('a')], host)).toEqual([{ ...host, membershipStatus: 'confirmed' }, member('a')])
  const roster = [member('a'), member('host', { membershipStatus: 'joined' })]
  expect(withHost(roster, host)).toBe(roster)
  expect(hostFirst(roster, 'host').map(({ id }) => id)).toEqual(['host', 'a'])
})

test.each([
  ['a host marked absent', 'host', { attended: false, checkedIn: true }, false],
  ['an unmarked host', 'host', { attended: null }, true],
  ['an unmarked guest who checked in', 'a', { checkedIn: true }, true],
  ['an unmarked guest', 'a', {}, false],
  ['a marked guest', 'a', { attended: true }, true],
])('%s was there: %s', (_name, id, fields, present) => {
  expect(wasThere(member(id, fields), 'host')).toBe(present)
})

test('nobody is counted as come until somebody is marked', () => {
  const roster = [host, member('a', { membershipStatus: 'confirmed' }), member('b', { attended: null })]
  expect(rosterCounts(roster, 'host')).toEqual({ signedUp: 3, confirmed: 2, came: null })
  expect(rosterCounts([...roster, member('c', { attended: false })], 'host').came).toBe(1)
})

test('unsaved taps win over the roster', () => {
  const roster = [host, member('a', { checkedIn: true }), member('b')]
  expect(whoCount(roster, 'host', { a: false, b: true })).toEqual({ on: ['host', 'b'], of: 3 })
})

test.each([
  ['three days ago', 3 * DAY_MS, [7, 14]],
  ['a week ago to the millisecond', 7 * DAY_MS, [14, 21]],
  ['in the future', -2 * DAY_MS, [7, 14]],
])('repeats weekly what started %s', (_name, agoMs, days) => {
  const now = Date.now()
  const start = now - agoMs
  expect(nextDates(start, now).map(date => (date.getTime() - start) / DAY_MS)).toEqual(days)
})

test.each([
  ['2026-03-03T00:30', 'вчера 23:00', 'Вчера'],
  ['2026-03-02T23:30', 'сегодня 23:00', 'Сегодня'],
  ['2026-03-04T00:30', 'пн 2 марта 23:00', 'Пн 2 марта'],
])('at %s a meeting of 2 March, 23:00, was %s', (now, when, day) => {
  expect(pastWhen('2026-03-02T23:00', now)).toBe(when)
  expect(pastDay('2026-03-02T23:00', now)).toBe(day)
})

test.each([
  [{ canEdit: false, serverCount: 0, came: 4 }, ''],
  [{ canEdit: false, came: 4 }, ' · нас было 4'],
  [{ canEdit: true, serverCount: 9, came: 4 }, ' · нас было 4'],
  [{ canEdit: true, serverCount: 9, came: null }, ''],
])('the pill of a past meeting with %j ends in "%s"', (counts, ending) => {
  expect(pastPillLabel('2026-03-02T09:05', '2026-03-02T23:00', counts)).toBe(`ПРОШЛА · сегодня 9:05${ending}`)
})

test.each([
  [1, 'Записался 1 человек'],
  [3, 'Записалось 3 человека'],
  [11, 'Записалось 11 человек'],
  [21, 'Записался 21 человек'],
])('%d signed up', (count, line) => {
  expect(signedUpLine(count)).toBe(line)
})

test.each([
  [3, 2, '2 из 3 ответивших пошли бы снова'],
  [4, 2, null],
  [1, 1, null],
])('of %d answers %d kind ones', (answered, yes, line) => {
  expect(repeatLine({ answered, yes })).toBe(line)
})

test('people sit together for less than six hours', () => {
  expect(stillTogether(0, 6 * 3_600_000 - 1)).toBe(true)
  expect(stillTogether(0, 6 * 3_600_000)).toBe(false)
})

test.each([
  [['Анна Петрова'], 'Анна не ответил(а)'],
  [['Анна Петрова', 'Борис'], 'Анна, Борис не ответили'],
  [['Анна Петрова', 'Борис', 'Вера Ким'], 'Анна, Борис и ещё 1 не ответили'],
])('%j: %s', (names, line) => {
  expect(unansweredLine(names.map(name => member(name)))).toBe(line)
})
