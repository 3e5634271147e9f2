/*
 * Checks how pins are spread over a window, with positions written as points and turned back into
 * coordinates. The cases sit right at the limits of merging, of covering and of sight, so a change
 * of a pin's size in pinLayout breaks them.
 */
import type { MapMarker, Place } from '@/lib/records'

import { spreadActivityPins, spreadPlacePins } from './pinLayout'

/** One degree is 1024 points, so that every whole point is exact. */
const WINDOW = { width: 1024, height: 1024 }
const REGION = { latitude: 0, longitude: 0, latitudeDelta: 1, longitudeDelta: 1 }

type Spot = [x: number, y: number, count?: number]

/**
 * The inverse of the projection: the point 0, 0 becomes lat 0.5 and lng -0.5, the window's top
 * left corner. The index serves as id, so the expectations name pins by their order.
 */
const drawnAt = ([x, y, count]: Spot, index: number): MapMarker & Place => ({
  id: `${index}`,
  lat: 0.5 - y / 1024,
  lng: x / 1024 - 0.5,
  count,
  name: '',
  title: '',
  type: 'coffee',
  startsAt: '',
})

// prettier-ignore
test.each<[string, Spot[], Record<string, number>]>([
  ['a cluster keeps the position of its first marker', [[0, 0], [50, 0], [100, 0]], { 0: 2, 2: 1 }],
  ['a marker brings its own count', [[0, 0], [10, 10, 4]], { 0: 5 }],
  ['pins that only touch stay apart', [[0, 0], [90, 0], [0, 34]], { 0: 1, 1: 1, 2: 1 }],
  ['between two pins, the earlier one takes it', [[200, 0], [80, 0], [130, 0]], { 0: 2, 1: 1 }],
  ['they merge over a corner, and outside the window', [[-901, -341], [-899, -339]], { 0: 2 }],
])('%s', (_name, spots, counts) => {
  const pins = spreadActivityPins(spots.map(drawnAt), REGION, WINDOW)
  expect(Object.fromEntries(pins.map(({ marker, count }) => [marker.id, count]))).toEqual(counts)
})

// The first label spans 288 to 425 across and 281 to 319 down. At 137 to the right the second
// badge begins at 425, and touching is allowed. At 31 below it begins at 319 and spares the first
// plate, but at 30 it begins at 318 and costs it.
test.each([
  [20, 0, [false, false]],
  [137, 0, [true, true]],
  [-30, 0, [true, false]],
  [0, 38, [true, true]],
  [0, 31, [true, false]],
  [0, 30, [false, false]],
])('a second place %i points to the right and %i below: plates %j', (right, below, plates) => {
  const places = [drawnAt([300, 300], 0), drawnAt([300 + right, 300 + below], 1)]
  expect(spreadPlacePins(places, REGION, WINDOW).map(({ labelled }) => labelled)).toEqual(plates)
})

test('places out of sight leave their turn to others, and sixty are drawn at most', () => {
  // Sight ends one label width, 137 points, left of the window, so the first five drop out before
  // the cut to sixty.
  const places = Array.from({ length: 70 }, (_, index) => drawnAt([index < 5 ? -138 : -137, 0], index))
  const pins = spreadPlacePins(places, REGION, WINDOW)
  expect([pins[0]?.place.id, pins.length]).toEqual(['5', 60])
  expect(spreadPlacePins(places, null, WINDOW).filter(({ labelled }) => labelled)).toHaveLength(60)
})
