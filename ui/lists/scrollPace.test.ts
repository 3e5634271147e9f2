/*
 * Feeds made-up positions to the pace filter and compares the offsets it lets through with the
 * expected ones.
 */
import { createScrollPace } from './scrollPace'

const WINDOW = { width: 400, height: 800 }
/**
 * The furthest offset is 10,800 − 800 = 10,000. Within 400 of either end, half a window, every
 * step is told.
 */
const CONTENT = { width: 400, height: 10_800 }

/** The offsets of a scroll, both ends included. */
const steps = (from: number, to: number, step: number) =>
  Array.from({ length: Math.abs(to - from) / step + 1 }, (_, index) => from + Math.sign(to - from) * index * step)

function startScrolling() {
  const isWorthTelling = createScrollPace()
  let now = 0
  // The clock runs on between calls, so a second call continues the same scroll.
  return (offsets: number[], stepMs = 32) =>
    offsets.filter(y =>
      isWorthTelling({ contentOffset: { x: 0, y }, contentSize: CONTENT, layoutMeasurement: WINDOW }, (now += stepMs)),
    )
}

// After five told steps, 1700 waits because the next would be 1800, only 400 past 1400; 1800 is
// told because 1900 would be 500 past, over the stride of 450.
test.each([
  ['a brisk scroll in strides', steps(1000, 2500, 100), [...steps(1000, 1400, 100), 1800, 2200]],
  ['a fling before a stride is overrun', steps(1000, 2800, 200), [...steps(1000, 1800, 200), 2200, 2600]],
  ['a slow scroll step by step', steps(1000, 1100, 10), steps(1000, 1100, 10)],
  ['every step near the top', steps(1200, 0, 100), [...steps(1200, 700, 100), ...steps(400, 0, 100)]],
  ['every step near the bottom', steps(8900, 10_000, 100), [...steps(8900, 9300, 100), ...steps(9600, 10_000, 100)]],
])('tells %s', (_name, offsets, told) => {
  expect(startScrolling()(offsets)).toEqual(told)
})

test('tells where a brisk scroll has come to rest', () => {
  const scroll = startScrolling()
  scroll(steps(1000, 1600, 100))
  expect(scroll([1650], 100)).toEqual([1650])
})

// The turn at 1550 sets the count back to 1, so five steps are told, down to 1350.
test('tells the first steps after a turn', () => {
  const scroll = startScrolling()
  scroll(steps(1000, 1600, 100))
  expect(scroll(steps(1550, 1200, 50))).toEqual(steps(1550, 1350, 50))
})
