/*
 * Pins the sentences built from trust data, with their word forms and rounding. The cases mark the
 * line between absent and zero: a null rate or rating gives no sentence, while a rate of 0 does.
 */
import type { OtherUser, Trust } from '@/lib/records'

import { stepLine, trustLines } from './trustTexts'

// Level 5 lies past the last step and is held to it; a hosted count of 0 adds nothing to the line.
test.each([
  [undefined, 0, 'ступень: гость'],
  [5, 3, 'ступень: мастер-организатор · проведено 3'],
])('level %s with %i meetings held', (organizerLevel, hosted, line) => {
  expect(stepLine({ user: { organizerLevel } as OtherUser, trust: { hosted } as Trust })).toBe(line)
})

test.each<[Partial<Trust>, string[]]>([
  [{ attendanceRate: null, rating: null, sharedActivities: 0 }, []],
  [{ attendanceRate: 0 }, ['Приходит на 0% встреч, на которые записывается']],
  [{ attendanceRate: 0.857 }, ['Приходит на 86% встреч, на которые записывается']],
  [{ rating: 4, reviews: 1 }, ['Оценка 4,0 по 1 отзыву']],
  [{ emailVerified: true, memberSince: '2024-03-15T12:00:00Z' }, ['Почта подтверждена', 'В Velmora с марта 2024']],
  [{ sharedActivities: 11 }, ['У вас 11 общих встреч']],
])('%j', (trust, lines) => {
  expect(trustLines(trust as Trust, { tellsShared: true })).toEqual(lines)
})
