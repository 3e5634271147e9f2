/*
 * Checks the label and checked state that `FaceGrid` gives to marked and unmarked faces, the face
 * it hands over on a press, and that without a handler its faces are disabled.
 */
import { render, screen, userEvent } from '@testing-library/react-native'

import { FaceGrid } from './FaceGrid'

const FACES = [
  { id: '1', name: 'Анна' },
  { id: '2', name: 'Борис' },
]

test('says who is marked, and hands over the pressed face', async () => {
  const onToggle = jest.fn()
  render(<FaceGrid faces={FACES} on={new Set(['1'])} onToggle={onToggle} />)
  expect(screen.getByRole('switch', { name: 'Анна: с отметкой' })).toBeChecked()
  const boris = screen.getByRole('switch', { name: 'Борис: без отметки' })
  expect(boris).not.toBeChecked()
  await userEvent.press(boris)
  // Compared by content, as the cell gathers the face anew from its props.
  expect(onToggle.mock.calls).toEqual([[FACES[1]]])
})

test('takes no press that nobody hears', () => {
  render(<FaceGrid faces={FACES} on={new Set()} />)
  for (const face of screen.getAllByRole('switch')) expect(face).toBeDisabled()
})
