/*
 * Checks the rules for profile gaps in two tables: the sentence a profile gets and whether the
 * editor unfolds, then when a snoozed reminder returns.
 */
import type { User } from '@/lib/records'

import { editMoreOpenAtStart, gapsSentence, nudgeVisible, profileGaps, SNOOZE_MS } from './gaps'

/**
 * Lacks nothing, so a row built on it misses only what it overrides.
 */
const WHOLE: Partial<User> = {
  avatarUrl: '/face.png',
  interestTags: ['кофе'],
  city: 'Казань',
  gender: 'female',
  birthDate: '1990-03-15',
}

test.each<[Partial<User>, string, boolean]>([
  [WHOLE, '', false],
  [{ ...WHOLE, avatarUrl: '' }, 'Добавьте фото.', false],
  [{ ...WHOLE, city: '  ', gender: null }, 'Добавьте город и пол.', true],
  [{ ...WHOLE, avatarUrl: null, interestTags: [], birthDate: null }, 'Добавьте фото, интересы и дату рождения.', true],
  [{}, 'Добавьте фото, интересы и город — и ещё 2.', true],
])('%j is told «%s»', (user, sentence, unfolds) => {
  expect(gapsSentence(profileGaps(user))).toBe(sentence)
  expect(editMoreOpenAtStart(user)).toBe(unfolds)
  expect(editMoreOpenAtStart(user, '1')).toBe(true)
})

test.each([
  ['never put away', null, true],
  ['put away almost two weeks ago', 1, false],
  ['put away two weeks ago', 0, true],
  ['put away before the clock was set back', 2 * SNOOZE_MS, false],
])('the reminder that was %s', (_name, snoozedAt, shows) => {
  // The check happens at SNOOZE_MS, so a snooze at 1 is a millisecond short of two weeks and one
  // at 0 is exactly due. One at 2 * SNOOZE_MS has a negative age and still hides the reminder.
  expect(nudgeVisible(['photo'], snoozedAt, SNOOZE_MS)).toBe(shows)
  expect(nudgeVisible([], snoozedAt, SNOOZE_MS)).toBe(false)
})
