/*
 * Checks that `pickDate` gives the chosen day or null on both platforms. For Android the mocked
 * dialog calls back at once; for iOS the question goes to a rendered `IosPickerSheets`, whose
 * wheel, button and backdrop the tests work by hand. The last case puts two of these sheets side
 * by side, one of them on a screen that is not in front.
 */
import DateTimePicker, { DateTimePickerAndroid } from '@react-native-community/datetimepicker'
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native'
import { NavigationContext } from 'expo-router/react-navigation'
import { Platform } from 'react-native'

import { pickDate } from '@/lib/device/dialogs/dateTimePicker'
import { Phone } from '@/test/Phone'

import { IosPickerSheets } from './IosPickerSheets.ios'

jest.mock('@react-native-community/datetimepicker', () => ({
  __esModule: true,
  // Draws nothing, but can still be found by its type, which is how the tests turn the wheel and
  // count the pickers.
  default: () => null,
  DateTimePickerAndroid: { open: jest.fn() },
}))

/**
 * Months count from zero, so 4 is May.
 */
const TODAY = new Date(2030, 4, 9)
const TOMORROW = new Date(2030, 4, 10)

test('Android answers with the picked date, or nothing when the dialog is dismissed', async () => {
  const dialog = jest.mocked(DateTimePickerAndroid.open)
  dialog.mockImplementation(({ onValueChange }) =>
    onValueChange?.({ nativeEvent: { timestamp: 0, utcOffset: 0 } }, TOMORROW),
  )
  await expect(pickDate(TODAY)).resolves.toBe(TOMORROW)
  dialog.mockImplementation(({ onDismiss }) => onDismiss?.())
  await expect(pickDate(TODAY)).resolves.toBeNull()
})

test('iOS answers from a sheet', async () => {
  jest.replaceProperty(Platform, 'OS', 'ios')
  render(<IosPickerSheets />, { wrapper: Phone })
  const answers: (Date | null)[] = []
  // The promise is not awaited inside `act`: it settles only when the sheet is answered, which
  // happens in a later step.
  const ask = () => act(async () => void pickDate(TODAY).then(date => answers.push(date)))

  await ask()
  fireEvent(screen.UNSAFE_getByType(DateTimePicker), 'valueChange', {}, TOMORROW)
  await userEvent.press(screen.getByRole('button', { name: 'Готово' }))
  await ask()
  // The backdrop is hidden from screen readers, so the query has to ask for hidden elements.
  // Closing this way answers null.
  await userEvent.press(screen.getByLabelText('Закрыть', { hidden: true }))
  expect(answers).toEqual([TOMORROW, null])
  expect(screen.queryByRole('button', { name: 'Готово' })).toBeNull()
})

test('on iOS only the screen in front asks, and an untouched wheel gives no day before the earliest', async () => {
  jest.replaceProperty(Platform, 'OS', 'ios')
  // Stands for a screen that is never in front: it reports no focus, and its listeners are never
  // called.
  const beneath = { isFocused: () => false, addListener: () => () => {} } as never
  render(
    <>
      <NavigationContext value={beneath}>
        <IosPickerSheets />
      </NavigationContext>
      <IosPickerSheets />
    </>,
    { wrapper: Phone },
  )
  const onPicked = jest.fn()
  // The value, 9 May, lies before the earliest day, 10 May. The draft therefore starts at the
  // 10th, and «Готово» gives that day though the wheel was not touched.
  await act(async () => void pickDate(TODAY, TOMORROW).then(onPicked))
  expect(screen.UNSAFE_getAllByType(DateTimePicker)).toHaveLength(1)
  await userEvent.press(screen.getByRole('button', { name: 'Готово' }))
  expect(onPicked).toHaveBeenCalledWith(TOMORROW)
})
