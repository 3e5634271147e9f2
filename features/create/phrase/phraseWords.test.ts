/*
 * Checks the hint that phraseWords puts under the phrase: what it says was filled in, who gets
 * invited, and who else will see a repeat. Each table patches BLANK_FORM with just the fields that
 * matter to its case.
 */
import { BLANK_FORM } from '../form/activityForm'
import { EVENING } from '../form/when'
import { phraseWords } from './phraseWords'

const day = '2030-03-14'
const NOON = { h: 12, m: 0 }

test.each([
  ['the evening', { time: { h: 19, m: 0 } }, 'вечер, 4 места'],
  ['a time left by an earlier form', { time: NOON }, '4 места'],
  ['a place’s hours', { time: NOON, suggestedSlot: { day, time: NOON } }, 'время в часы работы, 4 места'],
])('says of %s what was filled in', (_name, patch, filledIn) => {
  // The current time is fixed at noon on the day before the meeting, so the result does not depend
  // on when the test runs.
  const { hint } = phraseWords({ ...BLANK_FORM, day, ...patch }, {}, new Date('2030-03-13T12:00'))
  expect(hint).toBe(`Заполнили за вас: ${filledIn} — можно не менять`)
})

test.each([
  ['a friend', {}, 'Сразу позовём: Анна Белова'],
  ['a friend who is still to be read', { invitees: [], inviteIds: ['anna'] }, 'Сразу позовём 1 человека'],
  ['several people', { inviteIds: ['vera'] }, 'Сразу позовём 2 человек — кого, видно во всех настройках'],
])('says above what was filled in that it invites %s', (_whom, patch, invites) => {
  // One invitee is known by name. The patch is spread after it, so the second case can empty the
  // list and leave only an id.
  const invitees = [{ id: 'anna', name: 'Анна Белова', initials: 'АБ', colorHex: '#000' }]
  const { hint } = phraseWords({ ...BLANK_FORM, day, time: EVENING, invitees, ...patch }, {}, new Date())
  // The order matters too: invitations come on the first line, the filled-in values on the second.
  expect(hint.split('\n')).toEqual([invites, expect.stringMatching(/^Заполнили/)])
})

test.each([
  [{ visibility: 'public' }, 'Встречу увидят все рядом'],
  [{ visibility: 'linkOnly', communityId: 'runners' }, 'Встречу могут увидеть участники сообщества'],
  [{ visibility: 'linkOnly' }, undefined],
] as const)('says of a repeat with %j who else will see it', (patch, audience) => {
  const form = { ...BLANK_FORM, day, inviteIds: ['vera', 'oleg'], ...patch }
  const { hint } = phraseWords(form, { repeatOf: 'chess' }, new Date())
  // The first line, about the invitations, is dropped. The empty list of the last case also shows
  // that a repeat says nothing of filled-in values.
  expect(hint.split('\n').slice(1)).toEqual(audience ? [audience] : [])
})
