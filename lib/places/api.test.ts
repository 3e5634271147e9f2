/*
 * Runs the place calls against scripted answers and checks both what they give and what they ask
 * the service. Replies are queued in the order of the requests, so a test with two of them covers
 * two calls or one call that falls back on a second request. The checked variants report a failure
 * beside the result, and many tests turn on which answers count as one.
 */
import { fakeRequests } from '@/test/fakeRequests'

import { API_BASE_URL } from '../client/config'
import {
  geocodeAddress,
  looksLikeStreetAddress,
  placeActivities,
  placeDetailsChecked,
  reverseGeocode,
  searchPlaces,
  searchPlacesChecked,
} from './api'

let requests: ReturnType<typeof fakeRequests>
beforeEach(() => (requests = fakeRequests()))

const answer = (value: unknown) => ({ status: 200, text: JSON.stringify(value) })
/**
 * Cuts off the base address and decodes the rest, so that expected requests can be written with
 * readable Cyrillic.
 */
const asked = () => requests.sent.map(({ url }) => decodeURIComponent(url.replace(API_BASE_URL, '')))

/**
 * The cafe lies 0.01 degrees of latitude north of NEAR, which is about 1112 metres, while its own
 * distance says 5.
 */
const CAFE = { id: 'cafe', name: 'Кафе', lat: 55.7658, lng: 37.6173, distanceMeters: 5 }
const NEAR = { lat: 55.7558, lng: 37.6173 }

describe('the search', () => {
  // One letter, with or without spaces around it, and a pair of coordinates end the search before
  // any request.
  test.each(['к', ' к ', '55.7558, 37.6173'])('asks nothing for %j', async text => {
    expect(await searchPlacesChecked(text)).toEqual({ items: [], failed: false, nextPageToken: null })
    expect(requests.sent).toHaveLength(0)
  })

  test('measures the way from the given point itself, and pages on', async () => {
    requests.next(answer({ items: [CAFE], nextPageToken: 'more' }), answer({ items: [CAFE] }))
    const first = await searchPlacesChecked(' кафе ', NEAR)
    expect(first).toEqual({ items: [{ ...CAFE, distanceMeters: 1112 }], failed: false, nextPageToken: 'more' })
    // Without a point there is nothing to measure from, so the service's 5 metres stay. The token
    // from the first page goes along with the same text.
    const last = await searchPlacesChecked('кафе', null, first.nextPageToken)
    expect(last).toEqual({ items: [CAFE], failed: false, nextPageToken: null })
    expect(asked()).toEqual(['/places/search?q=кафе&lat=55.7558&lng=37.6173', '/places/search?q=кафе&pageToken=more'])
  })

  test('tells a failure from an empty answer when asked to', async () => {
    // One failure for each variant: the checked search flags it, the plain one gives just an empty
    // list.
    requests.next({ status: 500 }, { status: 500 })
    expect(await searchPlacesChecked('кафе')).toMatchObject({ items: [], failed: true })
    expect(await searchPlaces('кафе')).toEqual([])
  })
})

test('an address counts only when it is whole; zero is a coordinate', async () => {
  const zero = { lat: 0, lng: 0, address: 'Атлантика, 1', shortAddress: 'Атлантика' }
  // The second answer lacks a short address and the third its coordinates, so both give null. The
  // first passes with 0 for both, which a plain truthiness check would turn away.
  requests.next(answer(zero), answer({ ...zero, shortAddress: '' }), answer({ address: 'Атлантика, 1' }))
  expect(await geocodeAddress('Атлантика')).toEqual(zero)
  expect(await geocodeAddress('Атлантика')).toBeNull()
  expect(await reverseGeocode(0, 0)).toBeNull()
  // Two letters are left after trimming, too few to ask about, so the count of requests stays at
  // three.
  expect(await geocodeAddress(' Ош ')).toBeNull()
  expect(requests.sent).toHaveLength(3)
})

test('a place that the service does not know is no failure', async () => {
  // The same empty details come back both times; only the 500 sets the flag.
  requests.next({ status: 404 }, { status: 500 })
  expect(await placeDetailsChecked('cafe')).toEqual({ details: null, failed: false })
  expect(await placeDetailsChecked('cafe')).toEqual({ details: null, failed: true })
})

describe('activities at a place', () => {
  // An hour ahead of the run, so neither activity has started yet.
  const startsAt = new Date(Date.now() + 3_600_000).toISOString()
  const here = { id: 'here', place: 'Кафе', placeId: 'cafe', startsAt }
  const elsewhere = { id: 'elsewhere', placeId: 'park', startsAt }

  test('are looked for nearby when the service has no list of them', async () => {
    // The 404 leads to a second request, for activities within a radius of 150 around the point.
    // Of the two found, only the one whose placeId is 'cafe' is kept.
    requests.next({ status: 404 }, answer({ items: [elsewhere, here] }))
    expect(await placeActivities('cafe', NEAR)).toEqual({ items: [here], failed: false })
    expect(asked()).toEqual(['/places/cafe/activities', '/activities?lat=55.7558&lng=37.6173&radius=150'])
  })

  // With no point there is no nearby search to fall back on, so the first answer decides: 404
  // means an empty list, 500 a failure.
  test.each([
    [404, false],
    [500, true],
  ])('without a point, an answer of %i is a failure: %s', async (status, failed) => {
    requests.next({ status })
    expect(await placeActivities('cafe')).toEqual({ items: [], failed })
  })

  test('have failed when nearby fails, too', async () => {
    // A 404 is forgiven only for the place's own list; from the nearby search it counts as a
    // failure.
    requests.next({ status: 404 }, { status: 404 })
    expect(await placeActivities('cafe', NEAR)).toEqual({ items: [], failed: true })
  })
})

// Both a word and a number are needed: '7 11' has no word, and 'дом' has no number.
test.each([
  ['Тверская 7', true],
  ['Кафе Пушкин', false],
  ['7 11', false],
  ['дом', false],
])('%s is a street address: %s', (text, isAddress) => {
  expect(looksLikeStreetAddress(text)).toBe(isAddress)
})
