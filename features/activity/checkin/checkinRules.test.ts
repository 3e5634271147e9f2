/*
 * Pins the pure rules of check-in: presence, the newcomer to look out for, captions, scan
 * failures, opening time and the way back. Each rule gets its clock or its people as arguments, so
 * nothing here needs fake timers or a rendered screen.
 */
import { ApiError } from '@/lib/client/api'
import { MINUTE_MS } from '@/lib/durations'
import { memberOf } from '@/test/activity'

import {
  checkinBackTarget,
  checkinHead,
  checkinOpensAt,
  describeScanFailure,
  faceCaption,
  isPresent,
  newcomerOf,
} from './checkinRules'

// An explicit `attended: false` outweighs both being the host and having checked in. The host
// counts as present only while `attended` is still null.
test.each([
  ['the host without any mark', memberOf('host', { attended: null }), true],
  ['the host marked absent', memberOf('host', { attended: false, checkedIn: true }), false],
  ['a guest marked absent who has checked in', memberOf('1', { attended: false, checkedIn: true }), false],
  ['a guest marked present', memberOf('1', { attended: true }), true],
  ['a guest without either', memberOf('1'), false],
])('%s', (_who, member, present) => {
  // No mark is passed, so this goes through wasThere and not through the branch for marks made on
  // this device.
  expect(isPresent(member, 'host')).toBe(present)
})

test('the newcomer is the first who is still awaited, else the first; never the host', () => {
  // The host is a first-timer here as well, which proves that the id leaves them out. With 1 and 2
  // both present nobody is awaited, and the search falls back to 1.
  const people = ['host', '1', '2'].map(id => memberOf(id, { firstTimer: true }))
  expect(newcomerOf(people, new Set(['1']), 'host')?.id).toBe('2')
  expect(newcomerOf(people, new Set(['1', '2']), 'host')?.id).toBe('1')
})

// The second case has three remarks, the last being that the guest is not here yet; the cut to two
// drops it. Someone present with no other trait gets an empty caption.
test.each([
  [{ isHost: true, inCircle: true, firstTimer: true }, 'ведёт'],
  [{ inCircle: true, firstTimer: true }, 'ваш круг · впервые'],
  [{ firstTimer: true }, 'впервые · ещё нет'],
  [{ present: true }, ''],
])('the caption of %j', (traits, caption) => {
  expect(faceCaption(traits)).toBe(caption)
})

// The table of codes goes first, so CANCELED gets its text despite an empty message.
// CHECKIN_CLOSED is not in the table and shows its own message; a TypeError ends at the general
// text.
test.each([
  [new ApiError({ status: 409, code: 'ALREADY_CHECKED_IN', message: 'Уже' }), true, 'Приход уже отмечен'],
  [new ApiError({ status: 0, code: 'CANCELED', message: '' }), false, 'Нет связи с сервером. Попробуйте ещё раз.'],
  [new ApiError({ status: 422, code: 'CHECKIN_CLOSED', message: 'Отметка закрыта' }), false, 'Отметка закрыта'],
  [new TypeError('undefined is not a function'), false, 'Не удалось отметить приход.'],
])('a scan that fails with %s', (error, ok, text) => {
  expect(describeScanFailure(error)).toEqual({ ok, text })
})

describe('check-in', () => {
  // Months count from zero, so 2 is March.
  const startsAt = new Date(2026, 2, 13, 19, 0)

  // Both edges belong to the inside: exactly 30 minutes before the start the door is open, and
  // exactly 30 minutes after it the kicker still says that things are starting. One millisecond
  // further out flips each.
  test.each([
    [-30 * MINUTE_MS - 1, true, 'Кто пришёл'],
    [-30 * MINUTE_MS, false, 'Кто пришёл'],
    [0, false, 'Начинаем'],
    [30 * MINUTE_MS, false, 'Начинаем'],
    [30 * MINUTE_MS + 1, false, 'Кто пришёл'],
  ])('%i ms after the start', (ms, isShut, kicker) => {
    const now = new Date(startsAt.getTime() + ms)
    // 19:00 less 30 minutes gives 18:30; null stands for open.
    expect(checkinOpensAt(startsAt, now.getTime())).toEqual(isShut ? new Date(2026, 2, 13, 18, 30) : null)
    expect(checkinHead(startsAt, null, now)).toEqual({ strip: 'СЕГОДНЯ 19:00', kicker })
  })

  // The route's name is not enough: the same page with id b below would lead back to another
  // meeting.
  test('goes back only to the page of its own activity', () => {
    expect(checkinBackTarget({ name: 'activity/[id]', params: { id: 'a' } }, 'a')).toBe('back')
    expect(checkinBackTarget({ name: 'activity/[id]', params: { id: 'b' } }, 'a')).toBe('activity')
    expect(checkinBackTarget({ name: '(tabs)' }, 'a')).toBe('activity')
    expect(checkinBackTarget(undefined, 'a')).toBe('activity')
  })
})
