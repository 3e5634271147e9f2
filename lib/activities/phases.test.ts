import { HOUR_MS } from '../durations'
import { meetingPhase, meetingPillLabel, mineLine, weekDays } from './phases'

// Friday, 14 March 2025
const start = new Date(2025, 2, 14, 19, 0)
const end = new Date(2025, 2, 14, 21, 0)
const fromStart = (ms: number) => new Date(start.getTime() + ms)

test.each([
  ['more than a day ahead', -24 * HOUR_MS - 1, end, 'week'],
  ['a day ahead', -24 * HOUR_MS, end, 'eve'],
  ['at the start', 0, end, 'now'],
  ['at the end', 2 * HOUR_MS, end, 'now'],
  ['past the end', 2 * HOUR_MS + 1, end, 'after'],
  ['three hours in, without an end', 3 * HOUR_MS, null, 'now'],
  ['later, without an end', 3 * HOUR_MS + 1, undefined, 'after'],
  ['later, with an unreadable end', 3 * HOUR_MS + 1, 'soon', 'after'],
  ['before the start, past an end that lies before it', -HOUR_MS, fromStart(-2 * HOUR_MS), 'after'],
])('%s', (_name, ms, end, phase) => {
  expect(meetingPhase(start, end, fromStart(ms))).toBe(phase)
})

test('an unreadable start leaves only the end to go by', () => {
  expect(meetingPhase('soon', null, start)).toBe('week')
  expect(meetingPhase('soon', end, fromStart(3 * HOUR_MS))).toBe('after')
})

test('the eve pill goes by the calendar, not by the hours left', () => {
  expect(meetingPillLabel('eve', start, new Date(2025, 2, 14, 0, 5))).toBe('СЕГОДНЯ 19:00')
  expect(meetingPillLabel('eve', new Date(2025, 2, 15, 9, 5), new Date(2025, 2, 14, 23, 55))).toBe('ЗАВТРА 9:05')
  expect(meetingPillLabel('week', start)).toBeNull()
})

test('the line of an own meeting tells the time only while no pill does', () => {
  expect(mineLine('week', start, false)).toBe('Пт · 19:00 · вы идёте')
  expect(mineLine('week', start, true)).toBe('Пт · 19:00 · вы ведёте')
  expect(mineLine('eve', start, true)).toBe('Вы ведёте')
  expect(mineLine('after', start, false)).toBe('Вы идёте')
})

test.each([
  ['Monday', new Date(2025, 2, 31, 0, 0), 0],
  ['Sunday, over a month end', new Date(2025, 3, 6, 23, 59), 6],
])('the week of a %s', (_name, today, place) => {
  const days = weekDays(today)
  expect(days.map(day => day.date)).toEqual([31, 1, 2, 3, 4, 5, 6])
  expect(days.map(day => day.label).join(' ')).toBe('Пн Вт Ср Чт Пт Сб Вс')
  expect(days.findIndex(day => day.isToday)).toBe(place)
  expect(days[0]!.key).toBe('2025-03-31')
})
