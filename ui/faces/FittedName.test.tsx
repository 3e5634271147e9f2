import { fireEvent, render, screen } from '@testing-library/react-native'
import { StyleSheet } from 'react-native'

import { FittedName } from './FittedName'

const layOut = (width: number, view = screen.getByText('Екатерина')) =>
  fireEvent(view, 'layout', { nativeEvent: { layout: { width } } })

test.each([
  ['keeps its size when it fits', 40, 13],
  ['shrinks as far as it must', 59, 11.7],
  ['shrinks no further than to four fifths', 100, 10.4],
])('a name %s', (_name, fullWidth, fontSize) => {
  render(<FittedName name="Екатерина" />)
  layOut(54, screen.root)
  layOut(fullWidth)
  // The shrunk name is laid out again, and must not grow back because it fits now.
  layOut(Math.min(fullWidth, 53))
  expect(StyleSheet.flatten(screen.getByText('Екатерина').props.style).fontSize).toBeCloseTo(fontSize)
})
