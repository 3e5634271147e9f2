import { render, screen } from '@testing-library/react-native'

import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'

import { MyMeetingCard } from './MyMeetingCard'

const now = new Date(2026, 2, 2, 12)
const host = { ...activityOf().host, name: 'Аня Белова' }

test.each<[Partial<Activity>, start: Date, lines: string[]]>([
  [{ myRole: 'owner' }, new Date(2026, 2, 2, 19), ['Вы ведёте', 'СЕГОДНЯ 19:00', 'Кафе']],
  [{ myRole: 'admin' }, new Date(2026, 2, 3, 9), ['Вы идёте', 'ЗАВТРА 9:00', 'Кафе · хозяин Аня']],
  [{ place: '' }, new Date(2026, 2, 6, 19), ['Пт · 19:00 · вы идёте', 'хозяин Аня']],
  [{}, new Date(2026, 2, 9, 8), ['Пн 9 мар · 8:00 · вы идёте']],
])('%j on %s', (fields, start, lines) => {
  render(
    <MyMeetingCard
      activity={activityOf({ host, startsAt: start.toISOString(), ...fields })}
      now={now}
      onPress={jest.fn()}
    />,
  )
  for (const line of lines) expect(screen.getByText(line)).toBeOnTheScreen()
})

test.each([
  [{ capacity: 6, goingCount: 0 }, null],
  [{ capacity: 6, goingCount: 2 }, 'идут 2 из 6'],
  [{ capacity: 0, goingCount: 2 }, 'идут 2'],
])('counts those who go: %j', (fields, text) => {
  render(<MyMeetingCard activity={activityOf(fields)} now={now} onPress={jest.fn()} />)
  if (text) expect(screen.getByText(text)).toBeOnTheScreen()
  else expect(screen.queryByText(/идут/)).toBeNull()
})
