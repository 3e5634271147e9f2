/*
 * Checks the pure functions behind the form's lists and its seat stepper, with plain objects in
 * place of a rendered form. Most tables pair what is listed and what stands typed with the state
 * after a press. They pin down the order in which that happens: typed text is taken in or dropped
 * first, and the pressed item is toggled afterwards.
 */
import { activityOf } from '@/test/activity'

import { interestChoice, steppedSeats, toggledRule, toggledTag, topicsOf, withOwnRule, withOwnTag } from './choices'

// The counts depend on INTEREST_OPTIONS: 16 different interests in all, of which the three own
// ones and «винил» are shown and 12 are hidden. A change to that list can change both numbers. Two
// profile interests are too few to fold anything.
test('three interests of the profile fold the rest away, until all are asked for', () => {
  const own = ['бег', 'кино', 'книги']
  expect(interestChoice(['бег', 'кино'], ['книги'], false).hidden).toBe(0)
  expect(interestChoice(own, ['винил'], false)).toEqual({ options: [...own, 'винил'], hidden: 12 })
  expect(interestChoice(own, ['винил'], true).options).toHaveLength(16)
})

test.each([
  [' Винил ', { interestTags: ['бег', 'винил'], ownTag: null }],
  ['БЕГ', { interestTags: ['бег'], ownTag: null }],
  ['  ', {}],
])('the own interest %j', (ownTag, patch) => {
  expect(withOwnTag({ interestTags: ['бег'], ownTag })).toEqual(patch)
})

// Text that repeats a rule in other letter case, or finds the list full at three, is not added,
// yet the field is emptied all the same.
test.each([
  [['Тихо'], ' Без спешки ', ['Тихо', 'Без спешки']],
  [['Тихо'], 'тихо', ['Тихо']],
  [['а', 'б', 'в'], 'г', ['а', 'б', 'в']],
])('the rules %j with %j', (rules, ruleDraft, after) => {
  expect(withOwnRule({ rules, ruleDraft })).toEqual({ rules: after, ruleDraft: '' })
})

const PHONES = 'Телефоны — в стол'

// In the third row the typed rule takes the last free place, so the pressed one no longer fits.
// The last row shows that a full list still lets a listed rule be taken off.
test.each([
  [[], 'теле', [PHONES]],
  [[], 'Без орехов', ['Без орехов', PHONES]],
  [['а', 'б'], 'Без орехов', ['а', 'б', 'Без орехов']],
  [['а', 'б', PHONES], '', ['а', 'б']],
])('the rules %j, %j typed and a ready-made one pressed', (rules, ruleDraft, after) => {
  expect(toggledRule({ rules, ruleDraft }, PHONES)).toEqual({ rules: after, ruleDraft: '' })
})

// Typed text that begins the pressed interest is emptied to '', while text that joins the list
// leaves null.
test.each([
  [[], 'Вин', ['вино'], ''],
  [[], 'Выпечка', ['выпечка', 'вино'], null],
  [['вино'], 'выпечка', ['выпечка'], null],
  [[], '', ['вино'], ''],
  [[], null, ['вино'], null],
])('the interests %j, %j typed and «вино» pressed', (interestTags, typed, after, ownTag) => {
  expect(toggledTag({ interestTags, ownTag: typed }, 'вино')).toEqual({ interestTags: after, ownTag })
})

test('a fourth topic that was only typed is dropped', () => {
  expect(topicsOf({ draftTopics: ['а', 'б', 'в'], topicDraft: 'г' })).toEqual(['а', 'б', 'в'])
})

// With 3 seats and 4 people going, «−» stays at 3: the floor is the smaller of the two. With no
// limit, a capacity of 0, the floor is the 4 who go.
test.each([
  [0, 1, 0, 2],
  [2, -1, 0, 2],
  [100, 1, 0, 100],
  [150, 1, 0, 100],
  [150, -1, 0, 149],
  [5, -1, 4, 4],
  [4, -1, 4, 4],
  [3, -1, 4, 3],
  [0, -1, 4, 4],
] as const)('%i seats stepped by %i while %i go are %i', (capacity, step, goingCount, after) => {
  expect(steppedSeats({ capacity, stored: activityOf({ goingCount }) }, step).capacity).toBe(after)
})
