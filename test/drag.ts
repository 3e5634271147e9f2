import { State } from 'react-native-gesture-handler'
import { fireGestureHandler, getByGestureTestId } from 'react-native-gesture-handler/jest-utils'

/** A finger that touches down, goes sideways and is lifted, or taken away by the system. */
export function drag(gestureId: string, travelX: number, end: 'lifted' | 'taken' = 'lifted'): void {
  const from = { absoluteX: 200 }
  const to = { absoluteX: 200 + travelX }
  fireGestureHandler(getByGestureTestId(gestureId), [
    { state: State.BEGAN, ...from },
    { state: State.ACTIVE, ...to },
    { state: State.ACTIVE, ...to },
    { state: end === 'lifted' ? State.END : State.CANCELLED, ...to },
  ])
}
