import { render, screen } from '@testing-library/react-native'
import { PixelRatio, Platform } from 'react-native'

import { Text } from './Text'

test.each([
  ['android', 1.3, 20],
  // Android would make the lines twice as high, around letters that stay at the cap.
  ['android', 2, undefined],
  ['ios', 2, 20],
] as const)('on %s at font scale %f a line height of 20 becomes %s', (system, fontScale, lineHeight) => {
  jest.replaceProperty(Platform, 'OS', system)
  jest.spyOn(PixelRatio, 'getFontScale').mockReturnValue(fontScale)
  render(<Text style={{ fontSize: 14, lineHeight: 20 }}>Встреча</Text>)
  expect(screen.getByText('Встреча')).toHaveStyle({ fontSize: 14, lineHeight })
})
