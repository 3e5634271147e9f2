/*
 * Checks that the tour picture loops only while its screen has the focus, and stands still for
 * those who want less motion. Fake timers move the animation by fractions of a run, and the
 * opacity of one label shows where it stands.
 */
import '@/test/reanimated'

import { act } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter, screen } from 'expo-router/testing-library'
import { AccessibilityInfo } from 'react-native'
import { getAnimatedStyle } from 'react-native-reanimated'

import { TourDemo } from './TourDemo'

/**
 * Must equal the length of the demo's loop, since pass counts in runs: pass(0.5) is 2600 ms.
 */
const RUN_MS = 5200
const isReduced = jest.spyOn(AccessibilityInfo, 'isReduceMotionEnabled')

/**
 * The feed route is there to be pushed on top, which takes the focus from the demo while the stack
 * keeps it mounted.
 */
const open = () => renderRouter({ _layout: () => <Stack />, index: () => <TourDemo kind="join" />, feed: () => null })
const pass = (runs: number) => act(() => jest.advanceTimersByTimeAsync(runs * RUN_MS))
const leave = () => act(() => router.push('/feed'))
const comeBack = () => act(() => router.back())

/** How far "you are going" has come out, from 0 to 1. */
function joined(): number {
  // The demo is hidden from accessibility, so the query must include hidden elements. The opacity
  // sits on an ancestor of the text, hence the climb.
  let view = screen.getByText('Вы идёте', { includeHiddenElements: true })
  while (!view.props.jestAnimatedStyle) view = view.parent!
  return Number(getAnimatedStyle(view).opacity)
}

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('plays again and again, and starts anew when its screen comes back', async () => {
  isReduced.mockResolvedValue(false)
  open()
  await pass(0.2)
  // The label is out at 0.7 of a run but not at 0.2. The next looks fall at 1.2 and 1.7, the same
  // points of the second run.
  expect(joined()).toBe(0)
  await pass(0.5)
  expect(joined()).toBe(1)
  await pass(0.5)
  expect(joined()).toBe(0)
  await pass(0.5)
  expect(joined()).toBe(1)

  leave()
  await pass(0.5)
  expect(joined()).toBe(0)
  comeBack()
  await pass(0.2)
  expect(joined()).toBe(0)
  await pass(0.5)
  expect(joined()).toBe(1)
})

test('shows a still picture to those who want less motion', async () => {
  isReduced.mockResolvedValue(true)
  open()
  await pass(0.01)
  expect(joined()).toBe(1)
  await pass(1)
  expect(joined()).toBe(1)
  leave()
  await pass(0.01)
  expect(joined()).toBe(0)
})

test('stays still when the setting is known only after the screen was left', async () => {
  let answer = (_reduced: boolean) => {}
  // The promise hands over its resolver at once, so the test decides when the setting becomes
  // known: here, after the screen has lost the focus.
  isReduced.mockReturnValue(new Promise(resolve => (answer = resolve)))
  open()
  await pass(0.01)
  leave()
  answer(true)
  await pass(0.01)
  expect(joined()).toBe(0)
})
