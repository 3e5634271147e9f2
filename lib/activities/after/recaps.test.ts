/*
 * Checks the words on a meeting's trophy and how answers about recaps and series are read. The
 * wording functions are pure and take made-up numbers; the readers get one fake answer each, which
 * shows where a missing record is an error and where it is merely null.
 */
import { fakeRequests } from '@/test/fakeRequests'

import { ApiError } from '../../client/api'
import type { Recap } from '../../records'
import { getRecap, getSeries, repeatLine, trophyDay, trophyHeadline, trophyShareable } from './recaps'

const recap = (signedUp: number, attended: number | null): Recap => ({
  signedUp,
  attended,
  debriefs: { completed: 0, of: 0 },
  avgRating: null,
  avgRepeatScore: null,
})

// Calendar days count, not hours: 40 minutes across midnight is yesterday, while almost 23 hours
// within one day is today. Times without a zone are read as local, so the rows hold in any zone.
test.each([
  ['2026-01-01T00:10', '2025-12-31T23:30', 'Прошла вчера'],
  ['2026-01-01T23:00', '2026-01-01T00:10', 'Прошла сегодня'],
  ['2026-03-05T12:00', '2026-03-03T12:00', 'Прошла 3 марта'],
  ['2026-03-05T12:00', 'когда-то', ''],
])('at %s a meeting of %s: "%s"', (now, start, text) => {
  expect(trophyDay(start, now)).toBe(text)
})

// The host is added to either number: 4 signed up gives 5, 0 attended gives 1. Zero attended still
// counts as marked, so that trophy can be shared.
test.each([
  ['nobody marked, nobody signed up', recap(0, null), 'Гостей не было', false],
  ['nobody marked', recap(4, null), 'Записалось 5 человек', true],
  ['all guests absent', recap(4, 0), 'Нас было 1', true],
  ['no recap', null, null, true],
])('the trophy with %s', (_name, given, headline, shareable) => {
  expect(trophyHeadline(given)).toBe(headline)
  expect(trophyShareable(given)).toBe(shareable)
})

test('an answer without the record is a failure, after which screens keep what they know', async () => {
  fakeRequests().next({ status: 204 })
  await expect(getRecap('1')).rejects.toThrow(ApiError)
})

test.each([
  [{ status: 200, text: '{"series":{"active":true}}' }, { active: true }],
  [{ status: 200, text: '{}' }, null],
  [{ status: 404 }, null],
])('%j tells of the series %j', async (answer, series) => {
  fakeRequests().next(answer)
  expect(await getSeries('1')).toEqual(series)
})

// 2 of 3 is about 0.67 and passes the 0.6 threshold, 2 of 4 is 0.5 and doesn't; a single answer is
// too few, however kind.
test.each([
  [3, 2, '2 из 3 ответивших пошли бы снова'],
  [4, 2, null],
  [1, 1, null],
])('of %d answers %d kind ones', (answered, yes, line) => {
  expect(repeatLine({ answered, yes })).toBe(line)
})
