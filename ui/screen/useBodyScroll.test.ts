/*
 * Pins the threshold of `edgeVisible`: an offset of exactly 4 shows no rule.
 */
import { edgeVisible } from './useBodyScroll'

test.each([
  ['at rest', 0, false],
  ['pulled down past its top', -30, false],
  ['moved by a trembling finger', 4, false],
  ['scrolled', 4.5, true],
])('the edge of content %s', (_name, offsetY, visible) => {
  expect(edgeVisible(offsetY)).toBe(visible)
})
