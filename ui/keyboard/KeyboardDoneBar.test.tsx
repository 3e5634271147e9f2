/*
 * Checks `useKeyboardDone` and the bar together: the bar needs both a focused field and a keyboard
 * with some height, so each is taken away in turn.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Keyboard, TextInput } from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'

import { KeyboardDoneBar } from './KeyboardDoneBar'
import { useKeyboardDone } from './useKeyboardDone'

/** The keyboard's events, which come from the phone. */
const handlers = new Map<string, (event: unknown) => void>()
const keyboard = (event: string, height = 0) => act(() => handlers.get(event)?.({ endCoordinates: { height } }))

beforeEach(() => {
  // The map holds one handler for each event name: a second listener for the same event would
  // replace the first.
  jest.spyOn(Keyboard, 'addListener').mockImplementation((event, handler) => {
    handlers.set(event, handler as (event: unknown) => void)
    return { remove: () => handlers.delete(event) } as unknown as ReturnType<typeof Keyboard.addListener>
  })
})

function Amounts() {
  const { focused, inputProps } = useKeyboardDone()
  return (
    <>
      <TextInput aria-label="Сумма" {...inputProps} />
      <TextInput aria-label="Доля" {...inputProps} />
      <KeyboardDoneBar visible={focused} />
    </>
  )
}

test('stands on the keyboard while one of its fields has the focus', () => {
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <Amounts />
    </SafeAreaInsetsContext>,
  )
  const done = () => screen.queryByRole('button', { name: 'Скрыть клавиатуру' })

  keyboard('keyboardDidShow', 500)
  expect(done()).toBeNull()

  fireEvent(screen.getByLabelText('Сумма'), 'focus')
  expect(done()).not.toBeNull()

  // Two fields share one flag. The blur sets it to false and the focus back to true, so the order
  // matters.
  fireEvent(screen.getByLabelText('Сумма'), 'blur')
  fireEvent(screen.getByLabelText('Доля'), 'focus')
  expect(done()).not.toBeNull()

  // The second field still has the focus here: the bar goes because the keyboard's height falls to
  // 0.
  keyboard('keyboardDidHide')
  expect(done()).toBeNull()
})
