import { activityOf } from '@/test/activity'

import { beyondRadius, widenedRadiusKm } from './widening'

test.each([
  [2, 6],
  [5, 15],
  [20, 50],
  [50, null],
  [0, null],
  [NaN, null],
])('a radius of %d km is widened to %p', (radiusKm, widened) => {
  expect(widenedRadiusKm(radiusKm)).toBe(widened)
})

test('keeps the nearest five outside the radius, those of unknown distance last', () => {
  const distances = [undefined, 9000, 5000, 5001, undefined, 7000, 800, 14_000]
  const activities = distances.map((distanceMeters, index) => activityOf({ id: `${index}`, distanceMeters }))
  expect(beyondRadius(activities, 5).map(({ id }) => id)).toEqual(['3', '5', '1', '7', '0'])
})
