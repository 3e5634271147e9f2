/*
 * Checks that the limit is named only when there is one, and that the arrow is seen but kept out
 * of the link's name.
 */
import { render, screen } from '@testing-library/react-native'

import { RosterHead } from './RosterHead'

test('heads the roster with its limit, if there is one', () => {
  render(<RosterHead title="Кто идёт" count={4} capacity={8} onPress={() => {}} />)
  expect(screen.getByRole('link', { name: 'Кто идёт · 4 из 8' })).toHaveTextContent('Кто идёт · 4 из 8 ›')
  screen.rerender(<RosterHead title="Кто идёт" count={4} capacity={0} />)
  expect(screen.getByRole('heading')).toHaveTextContent('Кто идёт · 4')
})
