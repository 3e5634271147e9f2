import { act, render, screen } from '@testing-library/react-native'
import { Keyboard, Text } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'

import { SheetPanel } from './SheetPanel'

const NAVIGATION_BAR = 48
const METRICS = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 24, right: 0, bottom: NAVIGATION_BAR, left: 0 },
}

test('stands on the keyboard, whose height leaves out the navigation bar', () => {
  let show = (_event: unknown) => {}
  jest.spyOn(Keyboard, 'addListener').mockImplementation((event, handler) => {
    if (event === 'keyboardDidShow') show = handler as typeof show
    return { remove: () => {} } as ReturnType<typeof Keyboard.addListener>
  })
  render(
    <SafeAreaProvider initialMetrics={METRICS}>
      <SheetPanel testID="panel" bottomSpace={inset => Math.max(inset, 16) + 4}>
        <Text>Сколько мест?</Text>
      </SheetPanel>
    </SafeAreaProvider>,
  )
  const panel = screen.getByTestId('panel')
  expect(panel).toHaveStyle({ paddingBottom: 52 })
  act(() => show({ endCoordinates: { height: 300 } }))
  expect(panel).toHaveStyle({ marginBottom: 300, paddingBottom: NAVIGATION_BAR + 20 })
})
