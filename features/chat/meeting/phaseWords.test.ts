/*
 * Pins the exact words a meeting's chat shows, with a fixed NOW handed to the functions that
 * depend on the time. The tables go through the edges: day names against dates, rounding of
 * minutes, the precedence of the reasons for closing, and the shortening of names. Activities and
 * members are partial objects cast to their types, holding just the fields each case needs.
 */
import type { Activity, ActivityMember } from '@/lib/records'

import { chatPhaseLine, chatWhen, closedReason, statusLines, untilWords, waitingLine } from './phaseWords'

/** A Monday. */
const NOW = new Date(2025, 2, 3, 12).getTime()
/**
 * Months count from zero, so 2 is March. The dates are built in local time.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2025, 2, day, hour, minute)

// Seen from Monday noon, the 10th is a week away and gets a date, while last Saturday still reads
// as a weekday. That last meeting is over, so chatPhaseLine gives null and its text reads
// undefined.
test.each([
  [at(3, 19), 5, 'сегодня 19:00 · идут 5', 'сегодня 19:00'],
  [at(4, 9, 5), 21, 'завтра 9:05 · идёт 21', 'вт 9:05'],
  [at(10, 9), 0, 'пн 10 мар 9:00', '10 мар 9:00'],
  [at(14, 19), 0, 'пт 14 мар 19:00', '14 мар 19:00'],
  [at(3, 11), 5, 'идёт сейчас', 'сегодня 11:00'],
  [at(1, 11), 5, undefined, 'сб 11:00'],
])('a meeting at %s', (start, going, tag, when) => {
  expect([chatPhaseLine(start, going, NOW)?.text, chatWhen(start, NOW)]).toEqual([tag, when])
})

// Rounding comes before the split into hours and days: 59.6 becomes 60 and reads as an hour,
// 1439.6 becomes 1440 and reads as a day. A start already past stops at zero.
test.each([
  [90, '1 ч 30 мин'],
  [59.6, '1 ч 0 мин'],
  [59.4, '59 мин'],
  [1439.6, '1 день'],
  [-5, '0 мин'],
])('%d minutes read %s', (minutes, words) => {
  expect(untilWords(NOW + minutes * 60_000, NOW)).toBe(words)
})

/**
 * One seat of ten is free, so a rejoin is possible unless a case overrides a field.
 */
const LEFT = { myMembershipStatus: 'left', capacity: 10, goingCount: 9 } as const

test.each<[Partial<Activity>, string | undefined, boolean | undefined]>([
  [{ ...LEFT, status: 'cancelled' }, 'Встречу отменили', false],
  [LEFT, 'Вы вышли из встречи', true],
  [{ ...LEFT, goingCount: 10 }, 'Вы вышли из встречи', false],
  [{ ...LEFT, capacity: 0 }, 'Вы вышли из встречи', false],
  [{ ...LEFT, status: 'completed' }, 'Вы вышли из встречи', false],
  [{ status: 'completed' }, 'Встреча прошла — чат закрыт', false],
  [{ status: 'completed', myMembershipStatus: 'confirmed' }, undefined, undefined],
  [{ status: 'completed', joined: true }, undefined, undefined],
  [{ status: 'completed', host: { id: 'masha' } as Activity['host'] }, undefined, undefined],
])('the chat of %j is closed as %s', (fields, title, canRejoin) => {
  // The user is masha and the default host is anya; only the last case makes the user the host.
  const reason = closedReason({ status: 'upcoming', host: { id: 'anya' }, ...fields } as Activity, 'masha')
  expect([reason?.title, reason?.canRejoin]).toEqual([title, canRejoin])
})

const members = ['Маша', 'Оля', 'Лев', 'Вера'].map(
  name => ({ id: name, name: `${name} К.`, membershipStatus: 'joined' }) as ActivityMember,
)

test.each([
  [1, null],
  [2, 'Оля не ответил(а)'],
  [3, 'Оля, Лев не ответили'],
  [4, 'Оля, Лев и ещё 1 не ответили'],
])('of %i members, the host among them, are waited for: %s', (count, line) => {
  expect(waitingLine(members.slice(0, count), 'Маша')).toBe(line)
})

test('the status counts only what the members’ records tell', () => {
  const activity = { startsAt: at(3, 11, 35).toISOString(), howToFind: 'У входа' } as Activity
  // From 11:35 to 12:00 is 25 minutes. No member has an arrived field, so the detail leaves
  // arrivals out instead of counting zero.
  expect(statusLines('now', activity, members, NOW)).toEqual({ head: 'Идёт сейчас · 25 мин', detail: 'У входа' })
  expect(statusLines('eve', activity, members, NOW).detail).toBe('У входа · подтвердили 0 из 4')
})
