import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'

import { drag } from '@/test/drag'

import { Pressable } from '../Pressable'
import { SwipeToDelete } from './SwipeToDelete'

const onOpenChange = jest.fn()
const onDelete = jest.fn()
afterEach(() => jest.clearAllMocks())

const renderRow = (open: boolean) =>
  render(
    <SwipeToDelete open={open} onOpenChange={onOpenChange} onDelete={onDelete}>
      <Text>Анна зовёт на кофе</Text>
    </SwipeToDelete>,
  )

test.each([
  ['stays closed when let go at 20', false, -20, []],
  ['opens when let go beyond', false, -21, [true]],
  ['stays open when dragged back too little', true, 63, []],
  ['closes when dragged back far enough', true, 64, [false]],
])('a row %s', async (_name, open, travelX, reported) => {
  renderRow(open)
  drag('swipe-to-delete', travelX)
  await act(async () => {})
  expect(onOpenChange.mock.calls.flat()).toEqual(reported)
})

test('a screen reader deletes a closed row, whose button it does not find', () => {
  renderRow(false)
  expect(screen.queryByRole('button')).toBeNull()
  fireEvent(screen.getByText('Анна зовёт на кофе'), 'accessibilityAction', { nativeEvent: { actionName: 'delete' } })
  expect(onDelete).toHaveBeenCalledTimes(1)
})

test('a row that can be pressed offers the deletion itself: a screen reader asks only what it stands on', () => {
  render(
    <SwipeToDelete open={false} onOpenChange={onOpenChange} onDelete={onDelete}>
      <Pressable label="Анна зовёт на кофе" />
    </SwipeToDelete>,
  )
  const { accessibilityActions, onAccessibilityAction } = screen.getByRole('button').props
  expect(accessibilityActions).toEqual([{ name: 'delete', label: 'Удалить уведомление' }])
  onAccessibilityAction({ nativeEvent: { actionName: 'delete' } })
  expect(onDelete).toHaveBeenCalledTimes(1)
})
