/*
 * Renders `Screen` under fixed insets and a simulated keyboard, and checks which part keeps clear
 * of each edge: the frame, its footer or its scrolling body. It also checks when the body shows
 * its top rule, and that nested screens make one landmark.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import { Keyboard, Platform, StyleSheet, View } from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'

import { hideKeyboard, showKeyboard } from '@/test/keyboard'

import { lightTheme } from '../theme'
import { Footer } from './Footer'
import { ListBesidePane } from './ListBesidePane'
import { Screen } from './Screen'
import { ScrollBody } from './ScrollBody'

const INSETS = { top: 24, right: 0, bottom: 48, left: 0 }

const open = (ui: ReactElement) => render(<SafeAreaInsetsContext value={INSETS}>{ui}</SafeAreaInsetsContext>)
/**
 * Host elements alone have a string as `type`; without this condition a component that passes
 * `role` on would be counted too.
 */
const landmarks = () => screen.root.findAll(node => typeof node.type === 'string' && node.props.role === 'main')
/**
 * An array: its first entry holds the footer's own paddings, its second the caller's style.
 */
const footer = () => screen.UNSAFE_getByType(Footer).findByType(View).props.style

// React Native follows the keyboard only from its first use on.
beforeAll(() => Keyboard.isVisible())
afterEach(() => {
  hideKeyboard()
  jest.restoreAllMocks()
})

// On Android the bottom inset adds to the keyboard's height, 300 + 48 = 348; on iOS the cover is
// the 300 alone.
test.each([
  ['android', 348],
  ['ios', 300],
] as const)('on %s the footer stands on the keyboard, and clear of the system’s bar without it', (system, cover) => {
  jest.replaceProperty(Platform, 'OS', system)
  showKeyboard(300)
  open(<Screen footer={<Footer />} />)
  expect(landmarks()[0]).toHaveStyle({ paddingBottom: cover })
  expect(footer()[0]).toMatchObject({ paddingBottom: 20 })

  hideKeyboard()
  expect(landmarks()[0]).toHaveStyle({ paddingBottom: 0 })
  // With the keyboard gone the inset exceeds `minBottom`: max(48, 20) = 48.
  expect(footer()[0]).toMatchObject({ paddingBottom: 48 })
})

// Alone, the body adds both insets to its paddings: 24 + 10 = 34 above and 48 + 24 = 72 below, the
// latter 24 being the default. A header takes the top inset, a footer or tab the bottom one.
test.each([
  ['alone', {}, { paddingTop: 34, paddingBottom: 72 }],
  ['between a header and a footer', { header: <View />, footer: <View /> }, { paddingTop: 10, paddingBottom: 24 }],
  ['in a tab', { tab: true }, { paddingTop: 34, paddingBottom: 24 }],
])('a body %s takes the insets that are left', (_name, frame, paddings) => {
  open(
    <Screen {...frame}>
      <ScrollBody testID="body" style={{ paddingTop: 10 }} />
    </Screen>,
  )
  expect(screen.getByTestId('body').props.contentContainerStyle).toMatchObject(paddings)
})

// The last column is the number of rules after scrolling. With neither a header nor a top inset
// `useBodyScroll` makes no edge, hence 0.
test.each([
  ['the header over it', INSETS, <View key="header" />, 1],
  ['the system’s status bar', INSETS, undefined, 1],
  ['nothing where the window ends', { ...INSETS, top: 0 }, undefined, 0],
])('a body that has left its top is set off from %s', (_above, insets, header, shown) => {
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.getByTestId('body'), { nativeEvent: { contentOffset: { y } } })
  // At rest the edge is there but transparent, so a rule is known by its colour.
  const rules = () =>
    screen.root.findAll(
      ({ type, props }) => typeof type === 'string' && StyleSheet.flatten(props.style)?.borderColor === lightTheme.line,
    )
  render(
    <SafeAreaInsetsContext value={insets}>
      <Screen header={header}>
        <ScrollBody testID="body" />
      </Screen>
    </SafeAreaInsetsContext>,
  )
  expect(rules()).toHaveLength(0)
  scrollTo(50)
  expect(rules()).toHaveLength(shown)
  scrollTo(0)
  expect(rules()).toHaveLength(0)
})

// `ListBesidePane` brings the outer `Screen`; the two inside find its `BodyInsets` and drop the
// role.
test('screens within a screen are one landmark', () => {
  open(
    <ListBesidePane hint="Выберите чат слева" pane={<Screen />}>
      <Screen />
    </ListBesidePane>,
  )
  expect(landmarks()).toHaveLength(1)
})
