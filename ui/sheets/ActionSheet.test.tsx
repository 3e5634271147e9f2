/*
 * Presses the sheet's buttons under fake timers to check the order of closing and acting: the
 * option waits for its delay, and cancelling starts none.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'

import { Phone } from '@/test/Phone'

import { ActionSheet } from './ActionSheet'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('closes first, then runs the chosen option, even when the screen has gone by then', () => {
  const calls: string[] = []
  const { unmount } = render(
    <ActionSheet
      visible
      onClose={() => calls.push('close')}
      options={[{ label: 'Удалить', icon: 'trash', danger: true, onPress: () => calls.push('delete') }]}
    />,
    { wrapper: Phone },
  )
  fireEvent.press(screen.getByRole('button', { name: 'Удалить' }))
  expect(calls).toEqual(['close'])

  // Unmounting must not cancel the timer, since the option may belong to a screen that closes with
  // the sheet.
  unmount()
  // One millisecond short of `OPTION_DELAY_MS`, which is 120; the next step reaches it exactly.
  jest.advanceTimersByTime(119)
  expect(calls).toEqual(['close'])
  jest.advanceTimersByTime(1)
  expect(calls).toEqual(['close', 'delete'])
})

test('«Отмена» closes and runs nothing', () => {
  const close = jest.fn()
  const hide = jest.fn()
  render(<ActionSheet visible onClose={close} options={[{ label: 'Скрыть', icon: 'eyeOff', onPress: hide }]} />, {
    wrapper: Phone,
  })
  fireEvent.press(screen.getByRole('button', { name: 'Отмена' }))
  // Runs out whatever timer the press might have left, so a late call to `hide` would show.
  jest.runAllTimers()
  expect(close).toHaveBeenCalledTimes(1)
  expect(hide).not.toHaveBeenCalled()
})
