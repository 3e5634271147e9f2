/*
 * Checks when the host's sheets open by themselves and how the round of introductions keeps time
 * and order. The clock is faked throughout, so time moves only when a test moves it, either with
 * the timers running or by setting the system time alone.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'

import type { Activity } from '@/lib/records'
import { activityOf, memberOf } from '@/test/activity'
import { Phone } from '@/test/Phone'
import { tap } from '@/test/steps'

import { IntroRound } from './IntroRound'
import { LiveHostPanel } from './LiveHostPanel'

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }))
/**
 * Wrapped in act so that the renders set off by the timers are done before the next check.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms))

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('each sheet opens by itself once, and after that from the card', () => {
  // Reads the clock at each call, so a rerender after a jump in time also brings a new `now`.
  const panel = (activity: Activity, isHost = true) => (
    <LiveHostPanel activity={activity} now={Date.now()} isHost={isHost} onAddPhoto={() => {}} />
  )
  const running = activityOf({ status: 'ongoing', startsAt: new Date().toISOString(), goingCount: 2 })
  render(panel(running, false), { wrapper: Phone })
  expect(screen.queryByText('Начинаем')).toBeNull()

  screen.rerender(panel(running))
  press('Закрыть')
  // Losing and regaining the host's role must not count as a fresh start: the sheet closed above
  // stays closed until its card is pressed.
  screen.rerender(panel(running, false))
  screen.rerender(panel(running))
  expect(screen.queryByText('Начать круг')).toBeNull()
  press(/^Начинаем/)
  expect(screen.getByText('Начать круг')).toBeOnTheScreen()

  // Ninety minutes after the start the closing sheet is due, and it opens with no press.
  jest.setSystemTime(Date.now() + 90 * 60_000)
  screen.rerender(panel(running))
  expect(screen.getByText('Записать обещания')).toBeOnTheScreen()
})

test('no sheet covers the page of a host who is alone, nor as the first guest joins', () => {
  const panel = (goingCount: number) => {
    // An id of its own keeps this meeting apart from the one above, whose sheets have already
    // opened.
    const activity = activityOf({ id: 'alone', status: 'ongoing', startsAt: new Date().toISOString(), goingCount })
    return <LiveHostPanel isHost activity={activity} now={Date.now()} onAddPhoto={() => {}} />
  }
  const page = render(panel(1), { wrapper: Phone })
  expect(screen.getByText('Начинаем')).toBeOnTheScreen()
  screen.rerender(panel(2))
  expect(screen.queryByText('Начать круг')).toBeNull()

  // Mounted afresh with two going, the page does open the sheet. So it was the guest's arrival on
  // an open page that held it back, not the number of people.
  page.unmount()
  render(panel(2), { wrapper: Phone })
  expect(screen.getByText('Начать круг')).toBeOnTheScreen()
})

test('a round gives each a minute, in the order that held at its start', () => {
  const people = ['1', '2', '3'].map(id => memberOf(id))
  render(<IntroRound people={people} />)
  press('Начать круг')
  pass(1000)
  expect(screen.getByRole('timer')).toHaveTextContent('0:59')
  // With its screen dark, the phone runs no timers.
  jest.setSystemTime(Date.now() + 40_000)
  // One second, then 40 without timers, then one more make 42, and 60 − 42 leaves 18. A countdown
  // that merely counted its ticks would show 0:58.
  pass(1000)
  expect(screen.getByRole('timer')).toHaveTextContent('0:18')
  pass(18_000)
  expect(screen.getByRole('alert')).toHaveTextContent('Время!')

  press('Дальше')
  // The list loses its third person in the middle of the round, yet the next press must still
  // reach them, with a full minute of their own.
  screen.rerender(<IntroRound people={people.slice(0, 2)} />)
  press('Дальше')
  expect(screen.getByText('Гость-3')).toBeOnTheScreen()
  expect(screen.getByRole('timer')).toHaveTextContent('1:00')
  press('Закончить круг')
  expect(screen.queryByRole('timer')).toBeNull()
})

test('the second half of a double tap neither skips a speaker nor begins the next round', async () => {
  render(<IntroRound people={['1', '2'].map(id => memberOf(id))} />)
  await tap('Начать круг')
  // Plays the second half of a double tap. IntroRound keys its button by the turns left, here 0,
  // 2, 1 and 0 again, so each step puts a new button in place; the first guest still showing
  // proves that this press was ignored.
  await tap('Дальше', 100)
  expect(screen.getByText('Гость-1')).toBeOnTheScreen()
  await tap('Дальше')
  await tap('Закончить круг')
  // The same at the other end: the round is over, and no timer may start from a leftover press.
  await tap('Начать круг', 100)
  expect(screen.queryByRole('timer')).toBeNull()
})
