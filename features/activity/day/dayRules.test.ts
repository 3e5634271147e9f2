/*
 * Pins the wording and the choice of faces in dayRules, mostly against one shared roster of six.
 * Times are fixed dates or counted from zero, so the results do not depend on when the tests run.
 */
import type { ActivityMember } from '@/lib/records'
import { activityOf, memberOf } from '@/test/activity'

import { arrivalsTitle, buildFaces, elapsedLabel, eveLabel, eveQuestion } from './dayRules'

const roster = [
  memberOf('1', { membershipStatus: 'confirmed' }),
  memberOf('2', { arrived: true }),
  ...['host', '4', '5', '6'].map(id => memberOf(id)),
]

test.each([
  ['eve', ['host ● ведёт', '6 ○', '1 ●', '2 ○', '4 ○']],
  ['now', ['host ○ ведёт', '6 ○', '1 ○', '2 ● на месте', '4 ○']],
] as const)('the faces of the phase %s', (phase, expected) => {
  // The host sorts first, then the viewer '6'; '1', '2' and '4' keep the roster's order, and the
  // limit of five drops '5'. Capacity 0 adds no cell.
  const faces = buildFaces(activityOf({ capacity: 0 }), roster, phase, 5, '6')
  expect(faces.map(({ id, confirmed, role = '' }) => `${id} ${confirmed ? '●' : '○'} ${role}`.trim())).toEqual(expected)
})

test.each([
  ['eve', 'joined', 'без подтверждения'],
  ['eve', 'confirmed', 'участие подтверждено'],
  ['eve', undefined, undefined],
  ['now', 'joined', 'на месте'],
] as const)('what a filled face tells is spoken, too: %s, %s', (phase, membershipStatus, state) => {
  // The guest has arrived in the rows of the eve, too, which shows that arrival is not told before
  // the start.
  const guest = memberOf('1', { membershipStatus, arrived: true })
  expect(buildFaces(activityOf(), [guest], phase, 5)[0]).toMatchObject({ state })
})

// 10 − 7 − 1 leaves 2. Without goingCount the six of the roster count, so 27 leaves 21.
test.each([
  [{ capacity: 10, goingCount: 7, heldSeats: 1 }, '2 места'],
  [{ capacity: 27, goingCount: undefined }, '21 место'],
  [{ capacity: 6, goingCount: 7 }, undefined],
])('free seats make a sixth cell: %j', (seats, name) => {
  expect(buildFaces(activityOf(seats), roster, 'eve', 5)[5]?.name).toBe(name)
})

test('the eve names its day, and a count only once the people are known', () => {
  const start = new Date(2026, 2, 3, 9, 5).toISOString()
  // Two hours apart, but on either side of midnight: the day's name follows the calendar, not the
  // hours left.
  const [evening, morning] = [new Date(2026, 2, 2, 23).getTime(), new Date(2026, 2, 3, 1).getTime()]
  expect(eveLabel(start, undefined, evening)).toBe('ЗАВТРА 9:05')
  expect(eveLabel(start, [memberOf('1')], morning)).toBe('СЕГОДНЯ 9:05 · подтвердили 0')
  expect(eveQuestion(start, false, evening)).toBe('Завтра в 9:05. Придёте?')
  expect(eveQuestion(start, false, morning)).toBe('Сегодня в 9:05. Придёте?')
})

// −0.5 floors to −1 and is raised to 0; the 5 of 125 = 2 × 60 + 5 is padded to 05.
test.each([
  [-0.5, '0 мин'],
  [59.9, '59 мин'],
  [60, '1 ч 00 мин'],
  [125, '2 ч 05 мин'],
])('%d minutes after the start', (minutes, words) => {
  expect(elapsedLabel(new Date(0).toISOString(), minutes * 60_000)).toBe(`СЕЙЧАС · идёт ${words}`)
})

// The key `arrived` counts as telling even when it is false; a member without it does not.
test.each<[ActivityMember[] | undefined, string | null]>([
  [undefined, null],
  [[memberOf('1')], null],
  [[memberOf('1'), memberOf('2', { arrived: false })], 'пока никто не отметился'],
  [roster, 'на месте 1'],
])('arrivals are spoken of only where the service tells of them: %#', (people, title) => {
  expect(arrivalsTitle(people)).toBe(title)
})
