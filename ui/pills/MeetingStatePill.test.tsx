/*
 * Renders the pill for each phase and checks its text, or that nothing is rendered at all.
 */
import { render, screen } from '@testing-library/react-native'

import { MeetingStatePill } from './MeetingStatePill'

/**
 * Months count from 0, so this is noon on 14 March. Passing it as `now` keeps "today" and
 * "tomorrow" independent of the day the tests run.
 */
const now = new Date(2026, 2, 14, 12, 0)

test.each([
  ['the eve, today', { phase: 'eve', startsAt: new Date(2026, 2, 14, 19, 0) }, 'СЕГОДНЯ 19:00'],
  ['the eve, tomorrow', { phase: 'eve', startsAt: new Date(2026, 2, 15, 9, 5) }, 'ЗАВТРА 9:05'],
  ['the eve of an unknown start', { phase: 'eve' }, null],
  ['a meeting under way', { phase: 'now' }, 'СЕЙЧАС'],
  ['a past meeting', { phase: 'after' }, 'ПРОШЛА'],
  ['a far meeting', { phase: 'week', startsAt: new Date(2026, 2, 18) }, null],
  ['a given label', { phase: 'now', label: 'ОТМЕНЕНА' }, 'ОТМЕНЕНА'],
  ['an empty label', { phase: 'now', label: '' }, null],
] as const)('%s', (_name, props, text) => {
  render(<MeetingStatePill now={now} {...props} />)
  if (text) expect(screen.getByText(text)).toBeOnTheScreen()
  else expect(screen.toJSON()).toBeNull()
})
