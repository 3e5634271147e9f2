/*
 * Presses the link inside a rendered text and checks what reaches the system, the caller or the
 * user.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { Alert, Linking, ToastAndroid } from 'react-native'

import { LinkText } from './LinkText'

/**
 * The link has no scheme, is partly in capitals and touches a comma, so one sample tries finding,
 * trimming and completing it.
 */
const TEXT = 'Смотри WWW.example.org, там всё'

// Clears the recorded calls only: a spy keeps the behaviour it was given.
afterEach(() => jest.clearAllMocks())

test('opens a link without the comma after it, and says when the system will not', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('no browser'))
  render(<LinkText text={TEXT} />)
  fireEvent.press(screen.getByRole('link'))
  await waitFor(() => expect(ToastAndroid.show).toHaveBeenCalledWith('Не удалось открыть ссылку', expect.anything()))
  expect(openURL).toHaveBeenCalledWith('https://WWW.example.org')
})

test('a long press asks what to do with the link, unless the caller has a use for it', () => {
  const alert = jest.spyOn(Alert, 'alert')
  const onLongPress = jest.fn()
  render(<LinkText text={TEXT} onLongPress={onLongPress} />)
  fireEvent(screen.getByRole('link'), 'longPress')
  expect([onLongPress.mock.calls.length, alert.mock.calls.length]).toEqual([1, 0])

  // The same text without a handler now falls back to the question, titled with the link as
  // written.
  screen.rerender(<LinkText text={TEXT} />)
  fireEvent(screen.getByRole('link'), 'longPress')
  expect(alert.mock.lastCall?.[0]).toBe('WWW.example.org')
})
