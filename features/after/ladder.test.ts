/*
 * Pins down the ladder from the outside: the state of each step, the one-line summary, the wording
 * of the goal and the drawn segments.
 */
import type { OrganizerProgress } from '@/lib/records'

import { segmentsOf } from './achievements/segments'
import { ladderLine, ladderWithMaster } from './ladder'

const towards = (threshold: number) => ({ nextLevel: { level: 2, threshold } })

// With no `nextLevel` the threshold falls back to the number hosted, hence «4 из 4». In the last
// row level 3 finishes the organizer's step although nobody was helped, so two steps are current
// and the line takes the earlier one.
test.each<[OrganizerProgress | null, states: string, line: string]>([
  [null, 'current locked locked locked', 'Сходите на одну встречу · 0 из 1'],
  [{ attendedAsGuest: 4 }, 'done current locked locked', 'Отметьте гостей на одной встрече · 0 из 1'],
  [{ helpedAsOrganizer: 1 }, 'done done current locked', 'Проведите свою первую встречу · 0 из 1'],
  [{ hostedCompleted: 4, level: 2 }, 'done done current locked', '4 из 4 встреч · до следующей ступени'],
  [{ hostedCompleted: 9, level: 3 }, 'done done done current', 'Вы на высшей ступени'],
  [{ attendedAsGuest: 1, level: 3 }, 'done current done current', 'Отметьте гостей на одной встрече · 0 из 1'],
])('%j stands at %s', (progress, states, line) => {
  const steps = ladderWithMaster(progress)
  expect(steps.map(({ state }) => state).join(' ')).toBe(states)
  expect(ladderLine(steps)).toBe(line)
})

test.each([
  [2, '2 из 5 встреч · следующая встреча — завтра'],
  [0, 'Проведите свою первую встречу · 0 из 5'],
])('with %i hosted and a meeting ahead', (hostedCompleted, line) => {
  // The day is passed capitalised and expected in lower case; with nothing hosted it is left out.
  expect(ladderLine(ladderWithMaster({ hostedCompleted, helpedAsOrganizer: 1, ...towards(5) }), 'Завтра')).toBe(line)
})

// One meeting is already hosted, as zero would give the first-meeting goal instead of a counted
// one.
test.each([
  [1, 'провести 1 встречу'],
  [3, 'провести 3 встречи'],
  [5, 'провести 5 встреч'],
])('towards %i meetings the goal is to %s', (need, goal) => {
  expect(ladderWithMaster({ hostedCompleted: 1, ...towards(need) })[2]?.goal).toBe(goal)
})

// Long ways are scaled to eight marks: 7 of 12 is 4.67 of 8, drawn as 5, and 3 of 16 is 1.5, drawn
// as 2. Having more than needed fills every mark, and a need of 0 still draws an empty one.
test.each([
  [2, 5, '●●○○○'],
  [7, 12, '●●●●●○○○'],
  [3, 16, '●●○○○○○○'],
  [9, 3, '●●●'],
  [1, 0, '○'],
])('%i of %i is drawn as %s', (have, need, drawn) => {
  expect(segmentsOf(have, need)).toEqual(Array.from(drawn, mark => mark === '●'))
})
