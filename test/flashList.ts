/** FlashList draws what it has measured, and in tests nothing has a size: a window of 400 × 900 shows nine rows. */
import type * as Measuring from '@shopify/flash-list/dist/recyclerview/utils/measureLayout'

jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => {
  const box = (height: number) => () => ({ x: 0, y: 0, width: 400, height })
  return {
    ...jest.requireActual<typeof Measuring>('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
    measureParentSize: box(900),
    measureFirstChildLayout: box(900),
    measureItemLayout: box(100),
  }
})
