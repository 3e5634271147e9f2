/*
 * Follows a start from the link into the creation form. `createHereHref` writes the query,
 * `acceptCreateHere` and `whenFromParams` read it back, and `whenForPickedPlace` adjusts the start
 * to opening hours. The calls that depend on time are given the same fixed `now`, a Friday at
 * 18:00.
 */
import { acceptCreateHere, createHereHref, whenForPickedPlace, whenFromParams } from './here'

/** Friday, 14 March 2025 */
const now = new Date(2025, 2, 14, 18)
const saturday = '2025-03-15'

test('the link brings its place and start to the form', () => {
  const startsAt = new Date(2025, 2, 15, 16)
  const href = createHereHref('Кафе «Ромашка» & бар', 55.75, -0.5, 'id/1', startsAt)
  const query = Object.fromEntries(new URL(href, 'https://example.com').searchParams)
  expect(query).toMatchObject({ place: 'Кафе «Ромашка» & бар', lat: '55.75', lng: '-0.5' })
  expect(acceptCreateHere(query, now)).toEqual({ placeId: 'id/1', startsAt })
  expect(whenFromParams(query, {}, now)).toEqual({ day: saturday, time: { h: 16, m: 0 } })
})

test('leaves out what is not known', () => {
  // Zero is a real coordinate and must stay in the link.
  expect(createHereHref('Cafe', 0, 0)).toBe('/create?place=Cafe&lat=0&lng=0')
  // Half a point is useless, so a missing longitude drops the latitude too.
  expect(createHereHref('Cafe', 55, null, null, null)).toBe('/create?place=Cafe')
})

test.each([
  ['that has passed', now.toISOString()],
  ['that is none', 'soon'],
  ['that is missing', undefined],
])('a start %s leaves the form its own, or the default one', (_name, startsAt) => {
  expect(acceptCreateHere({ placeId: ' ', startsAt }, now)).toEqual({ placeId: null, startsAt: null })
  // Today's 19:00 is only an hour after `now`, short of the two hours' lead, so the default moves
  // to Saturday.
  expect(whenFromParams({ startsAt }, {}, now)).toEqual({ day: saturday, time: { h: 19, m: 0 } })
  // A form's start equal to `now` is still kept, although a link's start at that same moment
  // counts as passed.
  expect(whenFromParams({ startsAt }, { day: '2025-03-14', time: { h: 18, m: 0 } }, now)).toBeNull()
  expect(whenFromParams({ startsAt }, { day: '2025-03-14', time: { h: 17, m: 59 } }, now)).not.toBeNull()
})

test('a picked place moves the start into its hours', () => {
  const hours = { hours: ['пятница: 10:00–22:00', 'суббота: 10:00–22:00'] }
  const suggested = { day: '2025-03-14', time: { h: 19, m: 0 } }
  expect(whenForPickedPlace(hours, { day: saturday, time: { h: 20, m: 0 } }, now)).toBeNull()
  // 23:30 is past Saturday's closing at 22:00, so a new start is suggested, counted from `now` and
  // not from the day held.
  expect(whenForPickedPlace(hours, { day: saturday, time: { h: 23, m: 30 } }, now)).toEqual(suggested)
  expect(whenForPickedPlace(hours, {}, now)).toEqual(suggested)
  expect(whenForPickedPlace({}, {}, now)).toBeNull()
})
