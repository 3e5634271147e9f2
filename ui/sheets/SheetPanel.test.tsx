/*
 * Checks how the panel's bottom margin and padding answer to the keyboard. Each case draws the
 * panel with a fixed bottom inset of 48 and reads its style.
 */
import { render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'

import { hideKeyboard, showKeyboard } from '@/test/keyboard'

import { SheetPanel } from './SheetPanel'

const NAVIGATION_BAR = 48
const METRICS = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 24, right: 0, bottom: NAVIGATION_BAR, left: 0 },
}

/**
 * With no keyboard the padding is max(48, 16) + 4 = 52. With one it is 48 + max(0, 16) + 4 = 68.
 */
const openPanel = () => {
  render(
    <SafeAreaProvider initialMetrics={METRICS}>
      <SheetPanel testID="panel" bottomSpace={inset => Math.max(inset, 16) + 4}>
        <Text>Сколько мест?</Text>
      </SheetPanel>
    </SafeAreaProvider>,
  )
  return screen.getByTestId('panel')
}

afterEach(hideKeyboard)

test('stands on the keyboard, whose height leaves out the navigation bar', () => {
  const panel = openPanel()
  expect(panel).toHaveStyle({ paddingBottom: 52 })
  showKeyboard(300)
  expect(panel).toHaveStyle({ marginBottom: 300, paddingBottom: NAVIGATION_BAR + 20 })
})

test('stands on a keyboard that was up before it', () => {
  openPanel()
  showKeyboard(300)
  // The second panel mounts with the keyboard already up, so it has to read the height at its
  // first draw.
  screen.unmount()
  expect(openPanel()).toHaveStyle({ marginBottom: 300 })
})
