/*
 * Plays touch events on the scrubber with a fixed bar and a mocked engine. The drags show that
 * moving only previews, that lifting the finger seeks once the second is known, and that a drag
 * taken away is dropped.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { View } from 'react-native'

import { seekNews } from '../player/engine'
import { NewsScrubber } from './NewsScrubber'

// `SKIP_SEC` has to be here, because the scrubber reads it while its module loads.
jest.mock('../player/engine', () => ({ SKIP_SEC: 15, seekNews: jest.fn() }))

/** The bar lies from 100 to 300. */
jest.spyOn(View.prototype as View, 'measureInWindow').mockImplementation(answer => answer(100, 0, 200, 32))

const onPreview = jest.fn()

function dragTo(pageX: number): void {
  render(<NewsScrubber position={75.9} duration={240} onPreview={onPreview} />)
  fireEvent(screen.getByRole('slider'), 'responderGrant', { nativeEvent: { pageX: 150 } })
  fireEvent(screen.getByRole('slider'), 'responderMove', { nativeEvent: { pageX } })
}

beforeEach(() => jest.mocked(seekNews).mockClear())

// At 175 the finger is 75 of 200 along, and 0.375 of 240 seconds is 90. At 20 and 390 it is off
// the bar, so the second stops at either end.
test.each([
  [175, '1:30', 90],
  [20, '0:00', 0],
  [390, '4:00', 240],
])('a finger at %d shows %s, and seeks when it is lifted', (pageX, text, second) => {
  dragTo(pageX)
  expect(screen.getByRole('slider')).toHaveAccessibilityValue({ text })
  expect(seekNews).not.toHaveBeenCalled()
  fireEvent(screen.getByRole('slider'), 'responderRelease')
  expect(seekNews).toHaveBeenCalledWith(second)
})

test('a drag that the system takes away changes nothing', () => {
  dragTo(175)
  fireEvent(screen.getByRole('slider'), 'responderTerminate')
  // Back to the position of 75.9, which the clock cuts down to 1:15 and does not round up.
  expect(screen.getByText('1:15')).toBeOnTheScreen()
  expect(onPreview).toHaveBeenLastCalledWith(null)
  expect(seekNews).not.toHaveBeenCalled()
})
