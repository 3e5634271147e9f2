/*
 * Checks that `seatsNote` takes the viewer off the capacity and stops at 0 guests.
 */
import { seatsNote } from './seats'

test.each([
  [0, 'вы и ещё 0 гостей'],
  [2, 'вы и ещё 1 гость'],
  [4, 'вы и ещё 3 гостя'],
])('seats for %d', (capacity, note) => {
  expect(seatsNote(capacity)).toBe(note)
})
