/*
 * Runs meetings through circleFrom and metLine together, checking the order, the counts and the
 * words at once.
 */
import type { Activity } from '@/lib/records'

import { circleFrom, metLine } from './metPeople'

const meeting = (title: string, day: number, host: string, people: string[]) =>
  ({ title, startsAt: `2025-03-0${day}`, host: { id: host }, people: people.map(id => ({ id })) }) as Activity

test('lists everybody but the user, latest first, and counts each once for a meeting', () => {
  // The days are out of order on purpose. Olya is at days 1 and 2, so the later title and a count
  // of 2 show; though she hosts that one, "ведёт" is kept for a single meeting.
  const meetings = [
    meeting('Бег', 1, 'me', ['me', 'lev', 'olya']),
    meeting('Кино', 3, 'vera', ['vera', 'me']),
    meeting('Кофе', 2, 'olya', ['olya', 'me']),
  ]
  expect(circleFrom(meetings, 'me').map(person => `${person.id}: ${metLine(person)}`)).toEqual([
    'vera: ведёт «Кино»',
    'olya: вместе на «Кофе» · 2 раза',
    'lev: вместе на «Бег»',
  ])
})
