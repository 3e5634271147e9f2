/**
 * Which steps of a scroll a list needs to hear of. Each that brings a row costs a draw, a layout and a paint of the whole
 * list, and much of that is the same for three rows as for one. So in a brisk scroll it hears only of whole strides.
 */
import type { NativeScrollEvent } from 'react-native'

/** At most so many points go untold. FlashList draws 700 ahead. */
const STRIDE = 450
/** A shorter step is somebody reading. */
const BRISK_STEP = 16
/** A scroll view tells its position once more 100 ms after it has come to rest: that must get through. */
const PAUSE_MS = 90
/** FlashList learns which way is ahead from so many steps in a row, and never from strides. */
const FIRST_STEPS = 5

type Position = Pick<NativeScrollEvent, 'contentOffset' | 'contentSize' | 'layoutMeasurement'>

/** There a list asks for pages, and its screen shows and hides things. */
const isNearAnEnd = ({ contentOffset: { y }, contentSize, layoutMeasurement: { height } }: Position): boolean =>
  Math.min(y, contentSize.height - height - y) <= height / 2

export function createScrollPace() {
  let last = { offset: 0, step: 0, atMs: 0 }
  let stepsInRow = 0
  let toldOffset = 0

  return function isWorthTelling(position: Position, atMs: number): boolean {
    const offset = position.contentOffset.y
    const step = offset - last.offset
    const isBrisk = Math.abs(step) >= BRISK_STEP && atMs - last.atMs < PAUSE_MS
    const knowsTheWay = stepsInRow >= FIRST_STEPS
    const hasTurned = Math.sign(step) !== Math.sign(last.step)
    stepsInRow = !hasTurned && (isBrisk || knowsTheWay) ? stepsInRow + 1 : 1
    last = { offset, step, atMs }

    const canWait = isBrisk && knowsTheWay && !hasTurned && Math.abs(offset + step - toldOffset) <= STRIDE
    if (canWait && !isNearAnEnd(position)) return false
    toldOffset = offset
    return true
  }
}
