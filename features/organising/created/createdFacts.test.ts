/*
 * Checks how the address and the record merge into facts, and how those facts read in a line and
 * in a personal invitation.
 */
import { personalInviteText } from '@/lib/activities/texts'
import { activityOf } from '@/test/activity'

import { createdFacts, factsLine } from './createdFacts'

/**
 * Always today in local time, so the expected "сегодня 19:05" holds on whatever day the tests run.
 */
const tonight = new Date(new Date().setHours(19, 5)).toISOString()

test('the address wins over the record, which fills its gaps', () => {
  // The empty place gives way to the record's "Кафе", and "6" becomes a number.
  expect(createdFacts({ title: 'Чай', place: '', capacity: '6' }, activityOf())).toMatchObject({
    title: 'Чай',
    place: 'Кафе',
    capacity: 6,
    type: 'coffee',
  })
  expect(createdFacts({ place: 'Кафе' })).toBeNull()
})

test.each([
  [{ startsAt: tonight, place: 'Кафе', capacity: '4' }, 'сегодня 19:05 · Кафе · 4 места'],
  [{ startsAt: tonight, capacity: '0' }, 'сегодня 19:05'],
  [{ startsAt: 'скоро', place: 'Кафе', capacity: 'много' }, 'Кафе'],
])('%j reads "%s"', (params, line) => {
  // Neither "0" nor "много" yields seats, and "скоро" is no date, so these parts vanish with their
  // separators.
  expect(factsLine(createdFacts({ title: 'Чай', ...params })!)).toBe(line)
})

test('an invitation leaves out a place that is still to be agreed', () => {
  const facts = createdFacts({ title: 'Чай', startsAt: new Date(2026, 2, 13, 19, 5).toISOString(), place: '' })!
  expect(personalInviteText(null, facts, '')).toBe('Привет! Собираю «Чай» — пт 13 мар · 19:05. Приходи!\n')
})
