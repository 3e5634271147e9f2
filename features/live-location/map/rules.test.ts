/*
 * Checks the map's decisions and wording with fixed inputs and a fixed clock. The rules' results
 * are compared directly or passed on to the text functions, so a changed threshold, order of cases
 * or rounding shows up as a different Russian string. Most cases sit right at a boundary.
 */
import { ApiError } from '@/lib/client/api'
import type { LivePosition, PersonBasics } from '@/lib/records'

import { readStats } from '../recording/counters'
import { canExtendSharing, initialFrame, peopleRows, pollError } from './rules'
import { ageText, dayClockLabel, describePulse, describeStats, whereaboutsText } from './texts'

const failure = (status: number, code: string, message = '') => new ApiError({ status, code, message })
const LAST = ' — на карте последнее, что успело дойти.'

// The order of checks in pollError matters here: a 503 counts as an outage even with the code
// TRACKING_DISABLED, while a 409 with that code gets its kind. An empty message falls back to the
// general text.
test.each([
  [new TypeError('x'), { text: 'Не удалось обновить карту.', offline: false, retry: true }],
  [failure(0, 'CANCELED'), null],
  [failure(0, 'NETWORK', 'Нет соединения'), { text: `Нет соединения${LAST}`, offline: true, retry: true }],
  [failure(401, 'X'), { text: 'Сессия истекла — войдите заново, чтобы видеть карту.', offline: false, retry: false }],
  [failure(503, 'TRACKING_DISABLED'), { text: `Сервер не отвечает${LAST}`, offline: true, retry: true }],
  [failure(409, 'TRACKING_DISABLED', ' Нет '), { text: 'Нет', offline: false, retry: false, kind: 'tracking-off' }],
  [failure(403, 'X'), { text: 'Не удалось обновить карту.', offline: false, retry: false }],
])('a poll that failed with %s', (error, told) => {
  expect(pollError(error)).toEqual(told)
})

const POINT = { lat: 55, lng: 37 }
const NORTH = { lat: 55.1, lng: 37 }

test.each([
  ['one point', [POINT], undefined, [55, 0.01]],
  ['two points', [POINT, NORTH], undefined, [55.05, 0.16]],
  ['a pinned place with a point', [POINT], { ...NORTH, pinned: true }, [55.05, 0.16]],
  ['a vague place with a point', [POINT], { ...NORTH, pinned: false }, [55, 0.01]],
  ['a vague place alone', [], { ...NORTH, pinned: false }, [55.1, 0.12]],
])('frames %s', (_name, points, venue, [latitude, span]) => {
  expect(initialFrame(points, venue)).toMatchObject({
    latitude: expect.closeTo(latitude!),
    latitudeDelta: expect.closeTo(span!),
  })
})

/**
 * Built from local parts, as are the days below, so the clock labels hold in any time zone. Month
 * 2 is March.
 */
const NOW = new Date(2026, 2, 11, 12).getTime()

// Both ends are excluded: exactly two hours left is too early, and 0 is already over.
test.each([
  [120, false],
  [119, true],
  [0, false],
])('with %i minutes left an extension is offered: %s', (minutes, isOffered) => {
  expect(canExtendSharing(new Date(NOW + minutes * 60_000).toISOString(), NOW)).toBe(isOffered)
})

test('days and ages', () => {
  const labels = [10, 11, 12, 13].map(day => dayClockLabel(new Date(2026, 2, day, 9, 5).toISOString(), NOW))
  expect(labels).toEqual(['вчера 9:05', '9:05', 'завтра 9:05', 'пт 13 мар, 9:05'])
  // 90 seconds are 1.5 minutes and round to 2, so no age reads as 1 minute. 3570 seconds round to
  // 60 minutes and become an hour.
  expect([89, 90, 3569, 3570].map(ageText)).toEqual(['сейчас', '2 мин назад', '59 мин назад', '1 ч назад'])
})

test('the freshest stand first, and each chip says how far it can be trusted', () => {
  const people = ['silent', 'stopped', 'vague', 'near'].map(id => ({ id }) as PersonBasics)
  const at = (userId: string, more: Partial<LivePosition>) => ({
    userId,
    ...NORTH,
    ageSeconds: 0,
    measured: true,
    ...more,
  })
  // Given in another order than the people, to show that they are matched by userId and sorted by
  // age. Accuracy 41 is just above the limit of 40 and gets its radius, 40 doesn't.
  const positions = [
    at('stopped', { ageSeconds: 900, measured: false }),
    at('vague', { ageSeconds: 120, accuracyM: 41 }),
    at('near', { accuracyM: 40 }),
  ]
  expect(peopleRows(people, positions, { lat: 55.0973, lng: 37 }).map(whereaboutsText)).toEqual([
    'сейчас · 300 м от вас',
    '2 мин назад · 300 м от вас ±41 м',
    '15 мин назад · положение не обновляется',
    'не делится',
  ])
})

test('the figures of the task name only what happened', () => {
  // A last status of 0 reads as null and so adds no part to the line, like the counters that are
  // absent here.
  const state = { stat_runs: '3', stat_fixes: '12', stat_saved: '12', stat_last_status: '0' }
  expect(describeStats(readStats(state, 'stat'), 'meet')).toBe('режим встречи · вызовов 3 · фиксов 12 · записано 12')
  const pulse = { ctx: 'a', entered: 2, dbOpened: 2, counted: 1, finished: 2, dbFailed: 1 }
  expect(describePulse('a', { ...pulse, lastEnteredAt: 0, lastFinishedAt: 0 })).toBe(
    'тело входило 2 · база открывалась 2 · счётчик дошёл 1 · запись в базу не отвечает · отказов базы 1',
  )
})
