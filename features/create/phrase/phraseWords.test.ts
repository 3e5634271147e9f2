import { BLANK_FORM } from '../form/activityForm'
import { phraseWords } from './phraseWords'

const day = '2030-03-14'
const NOON = { h: 12, m: 0 }

test.each([
  ['the evening', { time: { h: 19, m: 0 } }, 'вечер, 4 места'],
  ['a time left by an earlier form', { time: NOON }, '4 места'],
  ['a place’s hours', { time: NOON, suggestedSlot: { day, time: NOON } }, 'время в часы работы, 4 места'],
])('says of %s what was filled in', (_name, patch, filledIn) => {
  const { hint } = phraseWords({ ...BLANK_FORM, day, ...patch }, false, new Date('2030-03-13T12:00'))
  expect(hint).toBe(`Заполнили за вас: ${filledIn} — можно не менять`)
})

test('says of a repeat how many it invites', () => {
  const hintFor = (inviteIds: string[]) => phraseWords({ ...BLANK_FORM, day, inviteIds }, true, new Date()).hint
  expect(hintFor(['vera', 'oleg'])).toBe('Сразу позовём 2 человек — кого, видно во всех настройках')
  expect(hintFor([])).toBeUndefined()
})
