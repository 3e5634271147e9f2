/*
 * Checks that a point goes into the link as degrees and a name in encoded form.
 */
import { directionsLink } from './directions'

test('directions lead to the point, else to the name', () => {
  expect(directionsLink('walking', { lat: 55.76, lng: 37.6 }, 'Кафе')).toMatch(
    /destination=55.76,37.6&travelmode=walking$/,
  )
  expect(directionsLink('driving', null, 'A&B')).toMatch(/destination=A%26B&/)
})
