/*
 * Feeds made-up pinch and pan events to a rendered photo and compares its final transform. Each
 * event is a separate awaited step, so events of two gestures can interleave within one test.
 */
import { act, render, screen } from '@testing-library/react-native'
import { DeviceEventEmitter } from 'react-native'
import { State } from 'react-native-gesture-handler'
import { getByGestureTestId } from 'react-native-gesture-handler/jest-utils'
import { getAnimatedStyle } from 'react-native-reanimated'

import { RemoteImage } from './RemoteImage'
import { ZoomablePhoto } from './ZoomablePhoto'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

/** One step of a gesture, so that another can go on beside it. */
const step = (gesture: string, event: object) =>
  act(async () => {
    const { handlerTag } = getByGestureTestId(gesture)
    DeviceEventEmitter.emit('onGestureHandlerEvent', { handlerTag, state: State.ACTIVE, ...event })
  })
/**
 * The `oldState` marks a change of state: BEGAN to ACTIVE runs `onStart`, ACTIVE to END runs
 * `onEnd`. A plain `step` has none and counts as an update.
 */
const begin = (gesture: string) => step(gesture, { oldState: State.BEGAN })
const end = (gesture: string) => step(gesture, { oldState: State.ACTIVE, state: State.END })

/** Where the photo has come to rest. */
const place = async () => {
  // A second of fake time lets the `withTiming` animations finish.
  await act(() => jest.advanceTimersByTimeAsync(1000))
  return getAnimatedStyle(screen.UNSAFE_getByType(RemoteImage).parent!).transform
}

test('two fingers zoom and move the photo at once, and one that is let go small returns to the middle', async () => {
  render(<ZoomablePhoto url="file:///1.jpg" width={400} height={800} onZoomChange={() => {}} onClose={() => {}} />)
  await begin('photo-pinch')
  await step('photo-pinch', { scale: 2 })
  await end('photo-pinch')

  await begin('photo-pan')
  await step('photo-pan', { translationX: 50, translationY: 0 })
  await begin('photo-pinch')
  await step('photo-pinch', { scale: 1.5 })
  await step('photo-pan', { translationX: 60, translationY: 0 })
  // The second pinch starts from 2, so 2 × 1.5 = 3, while the pan keeps its own start at 0.
  expect(await place()).toEqual([{ translateX: 60 }, { translateY: 0 }, { scale: 3 }])

  // 2 × 0.4 = 0.8 is under the rest scale, so letting go resets scale and place.
  await step('photo-pinch', { scale: 0.4 })
  await end('photo-pinch')
  await step('photo-pan', { translationX: 70, translationY: 0 })
  expect(await place()).toEqual([{ translateX: 0 }, { translateY: 0 }, { scale: 1 }])
})
