import { render, screen, userEvent } from '@testing-library/react-native'

import { Button } from './buttons/Button'

test('takes the next press only when the last one has done its work', async () => {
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
