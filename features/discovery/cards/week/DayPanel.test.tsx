/*
 * Tests the panel of one day in the week plan: how many meetings it shows, what each line says and
 * when a join button is offered. All tests go through draw, which fills in complete meetings from
 * a few fields and renders them with shared mocks for opening and joining.
 */
import { render, screen, userEvent } from '@testing-library/react-native'

import { HOUR_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'

import { DayPanel } from './DayPanel'

const open = jest.fn()
const join = jest.fn()
/**
 * Built from local time, where month 2 is March, so that the lines read 9:05 in whatever time zone
 * the tests run. The day is a Tuesday, as its label in draw says.
 */
const startsAt = new Date(2026, 2, 3, 9, 5).toISOString()

/**
 * Unless told otherwise, the clock stands at the very start of the meetings. Ids are the indexes,
 * '0' for the first, but the given fields come last and can override them.
 */
function draw(items: Partial<Activity>[], hideDistance = false, now = Date.parse(startsAt)) {
  const meetings = items.map((fields, index) => activityOf({ id: String(index), startsAt, ...fields }))
  const day = { key: '2026-03-03', label: 'Вт', hasMine: false, items: meetings }
  render(<DayPanel day={day} now={now} hideDistance={hideDistance} onOpen={open} onJoin={join} />)
}

afterEach(() => jest.clearAllMocks())

test('shows two meetings, and the others on demand', async () => {
  draw(['Кофе', 'Бег', 'Кино', 'Обед', 'Лото'].map(title => ({ title })))
  expect(screen.getByText('5 рядом')).toBeOnTheScreen()
  expect(screen.getByText('Бег · 9:05')).toBeOnTheScreen()
  expect(screen.queryByText('Кино · 9:05')).toBeNull()

  // Five meetings less the two on show leave 3.
  expect(screen.getByText('ещё 3 ›')).toBeOnTheScreen()
  await userEvent.press(screen.getByRole('button', { name: 'Показать остальные встречи дня' }))
  await userEvent.press(screen.getByRole('button', { name: 'Лото' }))
  expect(open).toHaveBeenCalledWith(expect.objectContaining({ title: 'Лото' }))
  await userEvent.press(screen.getByRole('button', { name: 'Свернуть' }))
  expect(screen.queryByText('Лото · 9:05')).toBeNull()
})

// The cases cover what is left out of a line. A capacity of 0 drops the "из" part, and with nobody
// going the whole count; hideDistance drops the 940 m although they are known.
test.each<[Partial<Activity>, hideDistance: boolean, line: string]>([
  [{ capacity: 6, goingCount: 0, distanceMeters: 940 }, false, '9:05 · 940 м · идут 0 из 6'],
  [{ capacity: 0, goingCount: 0, distanceMeters: 940 }, true, '9:05'],
  [
    { capacity: 0, goingCount: 3, circleFriend: { name: 'Яна', more: 1 } },
    false,
    '9:05 · идут 3 · из вашего круга Яна',
  ],
])('tells of %j', (fields, hideDistance, line) => {
  draw([fields], hideDistance)
  expect(screen.getByText(line)).toBeOnTheScreen()
})

test('a full meeting takes people into its queue, once', async () => {
  draw([{ capacity: 2, goingCount: 2 }])
  await userEvent.press(screen.getByRole('button', { name: 'Пойду в очередь' }))
  expect(join).toHaveBeenCalledWith(expect.objectContaining({ id: '0' }))

  // Renders a second panel; screen then refers to this latest one, so the button of the first
  // can't be found by mistake.
  draw([{ capacity: 2, goingCount: 2, myMembershipStatus: 'waitlisted' }])
  expect(screen.queryByRole('button', { name: /Пойду/ })).toBeNull()
})

test('a meeting that ends while the week is shown can’t be joined any more', () => {
  // Five hours after the start, at 14:05, the meeting counts as over.
  draw([{}], false, Date.parse(startsAt) + 5 * HOUR_MS)
  expect(screen.queryByRole('button', { name: /Пойду/ })).toBeNull()
})

// A null word means that just the missing button is checked. A rejected request gets no word in a
// row, unlike one that is pending or waitlisted.
test.each([
  ['pending', 'Заявка отправлена'],
  ['waitlisted', 'В очереди'],
  ['rejected', null],
] as const)('a request that is %s leaves no button, but its word: %s', (myMembershipStatus, word) => {
  draw([{ myMembershipStatus }])
  expect(screen.queryByRole('button', { name: /Пойду/ })).toBeNull()
  if (word) expect(screen.getByText(word)).toBeOnTheScreen()
})
