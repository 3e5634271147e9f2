/*
 * Checks how the prices of lines are divided among the people marked on them, remainders included.
 */
import { itemizedShares } from './split'

const line = (price: number, people: string) => ({ price, userIds: [...people] })

test.each([
  ['the first marked carries the remainder', [line(1000, 'cba')], { c: 334, b: 333, a: 333 }],
  ['each line has a remainder of its own', [line(101, 'ab'), line(101, 'ab')], { a: 102, b: 100 }],
  ['a part may be nothing', [line(2, 'abc')], { a: 1, b: 1, c: 0 }],
  ['lines without a price or people count for nobody', [line(0, 'a'), line(500, ''), line(7, 'b')], { b: 7 }],
])('%s', (_name, items, shares) => {
  // Entries are compared as a list, so the order of first appearance counts too: c, b, a in the
  // first row.
  expect([...itemizedShares(items)]).toEqual(Object.entries(shares))
})
