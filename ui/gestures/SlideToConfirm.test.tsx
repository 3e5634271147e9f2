import 'react-native-gesture-handler/jestSetup'

import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { drag } from '@/test/drag'

import { SlideToConfirm } from './SlideToConfirm'

const onConfirm = jest.fn()
afterEach(() => jest.clearAllMocks())

const renderTrack = (width: number) => {
  render(<SlideToConfirm label="Убрать" onConfirm={onConfirm} />)
  fireEvent(screen.getByRole('button'), 'layout', { nativeEvent: { layout: { width } } })
}
const activate = () =>
  fireEvent(screen.getByRole('button'), 'accessibilityAction', { nativeEvent: { actionName: 'activate' } })

test.each([
  ['not short of the end', 300, 239, 'lifted', 0],
  ['close to the end', 300, 240, 'lifted', 1],
  ['not when the system takes the touch away', 300, 246, 'taken', 0],
  ['not on a track too narrow to slide', 54, 100, 'lifted', 0],
] as const)('confirms %s', async (_name, width, travelX, end, confirmations) => {
  renderTrack(width)
  drag('slide-to-confirm', travelX, end)
  await act(async () => {})
  expect(onConfirm).toHaveBeenCalledTimes(confirmations)
})

test('confirms for a screen reader, unless disabled', () => {
  renderTrack(300)
  activate()
  expect(onConfirm).toHaveBeenCalledTimes(1)

  screen.rerender(<SlideToConfirm label="Убрать" onConfirm={onConfirm} disabled />)
  activate()
  expect(onConfirm).toHaveBeenCalledTimes(1)
})
