/*
 * Checks how a member list is completed with its host, put in order, counted and turned into
 * Russian phrases. The cases build small rosters from one bare member and override only the fields
 * that matter. Attendance is the thread through them: `wasThere` decides for one person, and both
 * `rosterCounts` and `whoCount` build on it.
 */
import type { ActivityMember } from '../records'
import { hostFirst, rosterCounts, signedUpLine, unansweredLine, wasThere, whoCount, withHost } from './roster'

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
  // `toBe` asks for the same array: a roster that lists the host is returned untouched, so their
  // 'joined' is not replaced by 'confirmed'.
  expect(withHost(roster, host)).toBe(roster)
  expect(hostFirst(roster, 'host').map(({ id }) => id)).toEqual(['host', 'a'])
})

// A mark of false beats both hosting and a check-in, while null counts as no mark and falls
// through to them.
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
  // The host has no status of their own and is confirmed by id, which with 'a' makes 2. The null
  // of 'b' is not a mark.
  expect(rosterCounts(roster, 'host')).toEqual({ signedUp: 3, confirmed: 2, came: null })
  // Marking 'c' absent is a mark too, so counting starts, and the unmarked host is the 1.
  expect(rosterCounts([...roster, member('c', { attended: false })], 'host').came).toBe(1)
})

test('unsaved taps win over the roster', () => {
  const roster = [host, member('a', { checkedIn: true }), member('b')]
  // The tap of false overrides the check-in of 'a'. The host has no tap and falls back to
  // `wasThere`.
  expect(whoCount(roster, 'host', { a: false, b: true })).toEqual({ on: ['host', 'b'], of: 3 })
})

// 11 takes the plural form although it ends in 1; 21 takes the singular.
test.each([
  [1, 'Записался 1 человек'],
  [3, 'Записалось 3 человека'],
  [11, 'Записалось 11 человек'],
  [21, 'Записался 21 человек'],
])('%d signed up', (count, line) => {
  expect(signedUpLine(count)).toBe(line)
})

test.each([
  [['Анна Петрова'], 'Анна не ответил(а)'],
  [['Анна Петрова', 'Борис'], 'Анна, Борис не ответили'],
  [['Анна Петрова', 'Борис', 'Вера Ким'], 'Анна, Борис и ещё 1 не ответили'],
])('%j: %s', (names, line) => {
  expect(unansweredLine(names.map(name => member(name)))).toBe(line)
})
