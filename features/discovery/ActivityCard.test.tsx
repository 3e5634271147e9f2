/*
 * Draws single cards under a fixed clock and checks them the way a user meets them: by the label
 * that a screen reader gets, by the buttons on offer and by the callback that a press reaches.
 * `draw` fills in a default meeting, and `words` reads the label of the pressable that lies under
 * the whole card.
 */
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native'

import { HOUR_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'

import { ActivityCard } from './ActivityCard'

const [open, join, openHost, openMenu] = [jest.fn(), jest.fn(), jest.fn(), jest.fn()]

/**
 * Given `props` replace the default as a whole, so `{}` draws a card without `onJoin`.
 */
const draw = (fields: Partial<Activity>, props: Partial<Parameters<typeof ActivityCard>[0]> = { onJoin: join }) =>
  render(<ActivityCard activity={activityOf(fields)} onPress={open} {...props} />)

/** Everything that the card says, as a screen reader reads it. */
const words = () => String(screen.getByRole('button', { name: /^Кофе,/ }).props.accessibilityLabel)

// Noon on 2 March by local time, so «Сегодня» and the hours hold in whatever zone the tests run.
beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 2, 2, 12, 0) }))
afterEach(() => {
  jest.clearAllMocks()
  jest.useRealTimers()
})

// Held seats count as taken: 4 going and 2 held fill 6. More guests than seats still read as full,
// while a capacity of 0 and a meeting that is over name no seats at all.
test.each<[Partial<Activity>, seats: string]>([
  [{ capacity: 6, goingCount: 1 }, ', идёт\u00a01\u00a0из\u00a06'],
  [{ capacity: 6, goingCount: 4 }, ', Осталось 2 места'],
  [{ capacity: 6, goingCount: 5 }, ', Осталось 1 место'],
  [{ capacity: 6, goingCount: 7 }, ', Мест нет'],
  [{ capacity: 6, goingCount: 4, heldSeats: 2 }, ', Мест нет'],
  [{ capacity: 0, goingCount: 40 }, ''],
  [{ capacity: 6, goingCount: 6, status: 'completed' }, ''],
])('seats of %j', (fields, seats) => {
  draw(fields)
  expect(words()).toBe(`Кофе, Кофе, Сегодня 13:00 · Кафе${seats}`)
})

test.each<[string, Partial<Activity>, label: string, action: jest.Mock]>([
  ['free seats', {}, 'Пойду', join],
  ['full', { goingCount: 4 }, 'Пойду в очередь', join],
  ['full, and the viewer is in', { goingCount: 4, joined: true }, 'Иду ✓', join],
  ['the viewer waits in the queue', { goingCount: 4, myMembershipStatus: 'waitlisted' }, 'Вы в листе ожидания', open],
])('%s: the button says and does what fits', async (_name, fields, label, action) => {
  draw(fields)
  await userEvent.press(screen.getByRole('button', { name: label }))
  // The callback gets the whole meeting, which lets the cards of a list share one function.
  expect(action).toHaveBeenCalledWith(expect.objectContaining({ id: 'activity' }))
})

test.each<[Partial<Activity>, far: string]>([
  [{ distanceMeters: 1200 }, ' · 1,2 км'],
  [{ distanceMeters: 1200, placeTbd: true }, ''],
])('the distance of %j', (fields, far) => {
  // Without a capacity no seats are named, so the distance ends the label.
  draw({ ...fields, capacity: 0 })
  expect(words()).toBe(`Кофе, Кофе, Сегодня 13:00 · Кафе${far}`)
})

// The second tap comes 200 ms after the first at the same point, when the button already says «Иду
// ✓» and a press would leave the meeting. The card has been drawn anew in between, so the first
// tap has to be remembered across that.
test('the second half of a double tap does not leave what the first has joined', () => {
  const tap = (name: string, timestamp: number) =>
    fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: { pageX: 300, pageY: 400, timestamp } })
  const { rerender } = draw({})
  tap('Пойду', 1000)
  rerender(<ActivityCard activity={activityOf({ joined: true })} onPress={open} onJoin={join} />)
  tap('Иду ✓', 1200)
  expect(join).toHaveBeenCalledTimes(1)
})

test.each<[Partial<Activity>, label: string]>([
  [{ status: 'completed', myMembershipStatus: 'confirmed' }, 'Вы были'],
  [{ status: 'completed' }, 'Прошла'],
  [{ status: 'cancelled', joined: true }, 'Отменена'],
  [{ myMembershipStatus: 'rejected' }, 'Заявка отклонена'],
])('of %j nothing is left to join', (fields, label) => {
  draw(fields)
  expect(screen.getByText(label)).toBeOnTheScreen()
  expect(screen.queryByRole('button', { name: label })).toBeNull()
})

test('a meeting that ends while its list is shown can’t be joined any more', () => {
  draw({})
  expect(screen.getByRole('button', { name: 'Пойду' })).toBeOnTheScreen()
  // Moving the clock to 17:00 draws nothing by itself; the pending timer has to run for the card
  // to notice the time.
  jest.setSystemTime(Date.now() + 5 * HOUR_MS)
  act(() => jest.runOnlyPendingTimers())
  expect(screen.getByText('Прошла')).toBeOnTheScreen()
  expect(screen.queryByRole('button', { name: 'Пойду' })).toBeNull()
})

test('without a way to join, the button opens the meeting, and a full one has none', async () => {
  draw({}, {})
  await userEvent.press(screen.getByRole('button', { name: 'Пойду' }))
  expect(open).toHaveBeenCalledTimes(1)

  // `screen` follows the latest render, so the first card with its «Пойду» is not found below.
  draw({ capacity: 2, goingCount: 2 }, {})
  expect(screen.getByText('Мест нет')).toBeOnTheScreen()
  expect(screen.queryByRole('button', { name: /Пойду/ })).toBeNull()
})

test('the card, its host and its menu are buttons of their own', async () => {
  draw({}, { onHost: openHost, onMore: openMenu })
  await userEvent.press(screen.getByRole('button', { name: /^Кофе,/ }))
  expect(open).toHaveBeenCalledTimes(1)
  await userEvent.press(screen.getByRole('button', { name: 'Аня' }))
  await userEvent.press(screen.getByRole('button', { name: 'Действия со встречей' }))
  expect(openHost).toHaveBeenCalledTimes(1)
  expect(openMenu).toHaveBeenCalledTimes(1)
  // Still one call: presses on the host and the menu don't reach the card beneath them.
  expect(open).toHaveBeenCalledTimes(1)
})

// A trip shows its days only when it has an end; without one it reads like any other meeting.
test.each<[Partial<Activity>, hideDistance: boolean, line: string]>([
  [{ distanceMeters: 1200 }, false, 'Сегодня 19:00 · Кафе · 1,2 км'],
  [{ distanceMeters: 1200, place: '' }, true, 'Сегодня 19:00'],
  [{ type: 'trip', endsAt: new Date(2026, 2, 5, 12).toISOString() }, false, '2–5 марта · Кафе'],
  [{ type: 'trip' }, false, 'Сегодня 19:00 · Кафе'],
])('%j is %s at', (fields, hideDistance, line) => {
  draw({ startsAt: new Date(2026, 2, 2, 19).toISOString(), ...fields }, { hideDistance })
  // Looks for a whole part of the label, so a distance left behind the place would fail here.
  expect(words().split(', ')).toContain(line)
})

test('says who else goes, until the meeting is over', () => {
  const circleFriend = { name: 'Яна', more: 0 }
  draw({ circleFriend })
  expect(words()).toContain('Идёт Яна из вашего круга')
  draw({ circleFriend, status: 'completed' })
  expect(words()).not.toContain('Яна')
})

// «Иду ✓» joins or leaves for a guest, but an owner has nothing to leave, so the same words open
// the meeting.
test.each<[label: string, Partial<Activity>]>([
  ['Заявка отправлена', { myMembershipStatus: 'pending' }],
  ['Иду ✓', { joined: true, myRole: 'owner' }],
])('«%s» opens the meeting of %j', async (label, fields) => {
  draw(fields)
  await userEvent.press(screen.getByRole('button', { name: label }))
  expect(open).toHaveBeenCalled()
  expect(join).not.toHaveBeenCalled()
})
