/*
 * Draws a form of two steps, first at step 0 and then at step 1, with mocks that count what its
 * buttons call.
 */
import { render, screen, userEvent } from '@testing-library/react-native'

import { Phone } from '@/test/Phone'

import { StepsScreen } from './StepsScreen'

const form = { title: 'Новое место', steps: ['Название', 'Как найти'], saving: false, isSent: false, onBack: () => {} }

test('leads on from the top and the bottom, and saves on the last step only', async () => {
  const [onNext, onSave] = [jest.fn(), jest.fn()]
  const step = (index: number) => (
    <StepsScreen {...form} index={index} onNext={onNext} onSave={onSave}>
      {null}
    </StepsScreen>
  )
  render(step(0), { wrapper: Phone })
  // The header and the footer each have a button of this name. The mock doesn't move the index, so
  // both are still there for their press.
  for (const button of screen.getAllByRole('button', { name: 'Далее: как найти' })) await userEvent.press(button)
  expect(onNext).toHaveBeenCalledTimes(2)
  expect(onSave).not.toHaveBeenCalled()

  // Step 1 has no title after it, so the footer button turns to saving.
  screen.rerender(step(1))
  expect(screen.getByText('2 из 2 · Как найти')).toBeOnTheScreen()
  expect(screen.queryByRole('button', { name: /^Далее/ })).toBeNull()
  await userEvent.press(screen.getByRole('button', { name: 'Сохранить' }))
  expect(onSave).toHaveBeenCalledTimes(1)
})
