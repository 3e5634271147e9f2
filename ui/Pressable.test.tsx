/*
 * Checks which presses a button lets through: while its work runs, while it is loading or
 * disabled, and when two taps follow closely. The presses are counted on a mock handler, or seen
 * in the router's history. The last cases set place and time of each touch by hand.
 */
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'

import { Blank, openApp } from '@/test/openApp'

import { Button } from './buttons/Button'

test('takes the next press only when the last one has done its work', async () => {
  // Does nothing until pay runs and puts the resolver of its promise here.
  let finish = () => {}
  const pay = jest.fn(() => new Promise<void>(resolve => (finish = resolve)))
  render(<Button label="Оплатить" onPress={pay} />)
  const button = screen.getByRole('button', { name: 'Оплатить' })

  await userEvent.press(button)
  await userEvent.press(button)
  expect(pay).toHaveBeenCalledTimes(1)

  finish()
  await userEvent.press(button)
  expect(pay).toHaveBeenCalledTimes(2)
})

test.each([{ loading: true }, { disabled: true }])('takes no press while %o', async state => {
  const pay = jest.fn()
  render(<Button label="Оплатить" onPress={pay} {...state} />)
  await userEvent.press(screen.getByRole('button', { name: 'Оплатить' }))
  expect(pay).not.toHaveBeenCalled()
})

test('a double tap opens the next screen once', async () => {
  const List = () => <Button label="Открыть" onPress={() => router.push('/thread/1')} />
  openApp('/', { index: List, 'thread/[id]': Blank }, Stack)
  const open = await screen.findByRole('button', { name: 'Открыть' })
  // Both presses are fired without a pause between them. If each had opened a screen, the single
  // step back below would end at '/thread/1' again.
  for (let taps = 0; taps < 2; taps += 1) fireEvent.press(open)
  expect(screen).toHavePathname('/thread/1')
  act(() => router.back())
  expect(screen).toHavePathname('/')
})

/**
 * Moves on by 10 seconds for each case, so the last tap of one case can't pass for a recent tap in
 * the next.
 */
let touchClock = 0

// The first tap is at x 100 and time 0. Another button 4 points away after 150 ms gets nothing, so
// the count stays 1; at 60 points, or after 700 ms, it gets its press. The same button takes the
// quick second tap.
test.each([
  ['is kept from what has come under the finger', 'Выйти', { pageX: 104, timestamp: 150 }, 1],
  ['reaches the same button again', 'Готово', { pageX: 104, timestamp: 150 }, 2],
  ['reaches another button elsewhere', 'Выйти', { pageX: 160, timestamp: 150 }, 2],
  ['reaches another button after a look at it', 'Выйти', { pageX: 100, timestamp: 700 }, 2],
])('a second tap %s', (_what, name, { pageX, timestamp }, presses) => {
  const onPress = jest.fn()
  const start = (touchClock += 10_000)
  const tap = (label: string, x: number, afterMs: number) =>
    fireEvent.press(screen.getByRole('button', { name: label }), {
      nativeEvent: { pageX: x, pageY: 700, timestamp: start + afterMs },
    })
  render(
    <>
      <Button label="Готово" onPress={onPress} />
      <Button label="Выйти" onPress={onPress} />
    </>,
  )
  tap('Готово', 100, 0)
  tap(name, pageX, timestamp)
  expect(onPress).toHaveBeenCalledTimes(presses)
})
