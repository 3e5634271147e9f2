/*
 * Fires a layout event by hand and checks the font size that all names of a `FaceRow` take from
 * it.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { StyleSheet } from 'react-native'

import { FONT_SCALE_CAP } from '../Text'
import { FaceRow } from './FaceRow'

const sizeOf = (name: string): number => StyleSheet.flatten(screen.getByText(name).props.style).fontSize

// The last case is the lower bound: four fifths of 13 is 10.4.
test.each([
  ['keep their size while the longest fits', 80, 13],
  ['shrink as the longest must', 70, 11.5],
  ['shrink no further than to four fifths', 50, 10.4],
])('all names of a row %s', (_name, width, size) => {
  // The long name stands first because only the first cell listens for its layout.
  const names = ['Константин', 'Анна']
  render(<FaceRow faces={names.map(name => ({ id: name, name }))} />)
  // The tests' phone has large type.
  const layout = { width: width * FONT_SCALE_CAP }
  fireEvent(screen.getByLabelText('Константин'), 'layout', { nativeEvent: { layout } })
  expect(names.map(sizeOf)).toEqual([expect.closeTo(size, 1), expect.closeTo(size, 1)])
})
