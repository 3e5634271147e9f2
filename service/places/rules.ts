/** Finding places and addresses. */
import { distanceMeters } from '@/lib/geo/geometry'
import { isOpenAt, weekRows } from '@/lib/places/hours'
import type { Coordinates, Place, PlaceDetails } from '@/lib/records'

import { hasWord } from '../people/rules'
import type { World } from '../world'
import { STREETS } from './sample/places'

/**
 * Without `near` there is no distance. A null from isOpenAt becomes undefined, which JSON leaves
 * out, so it can't be taken for "closed".
 */
export function placeFor(world: World, place: PlaceDetails, near?: Coordinates): Place {
  const { id, name, lat, lng, address, shortAddress, category, rating, photo } = place
  return {
    ...{ id, name, lat, lng, address, shortAddress, category, rating, photo },
    openNow: isOpenAt(place, world.clock.now()) ?? undefined,
    distanceMeters: near && distanceMeters(near, place),
  }
}

/**
 * The order matters: the computed fields replace the stored ones, and `hours` goes last as lines
 * of text, one per row of the week.
 */
export const placeDetailsFor = (world: World, place: PlaceDetails): PlaceDetails => ({
  ...place,
  ...placeFor(world, place),
  hours: weekRows(place, world.clock.now())?.map(({ day, text }) => `${day}: ${text}`),
})

/** Any word is enough, but no single letter; places with more of them come first, then the nearest. */
export function findPlaces(world: World, text: string, near?: Coordinates): string[] {
  // «Кафе 5» keeps both words, since a digit excuses the length; «У Маши» keeps only «Маши». If
  // nothing is left, no place has a hit and the result is empty.
  const words = text.split(/\s+/).filter(word => word.length > 1 || /\d/.test(word))
  // Hits weigh more than distance: two matching words far away beat one nearby. Without `near` the
  // distances are all 0, so ties stay in the order of world.places.
  return [...world.places.values()]
    .map(place => ({
      id: place.id,
      hits: words.filter(word => hasWord(`${place.name} ${place.category} ${place.address}`, word)).length,
      distance: near ? distanceMeters(near, place) : 0,
    }))
    .filter(({ hits }) => hits > 0)
    .sort((a, b) => b.hits - a.hits || a.distance - b.distance)
    .map(({ id }) => id)
}

// ───────────── Addresses ─────────────

const AT_THE_DOOR_M = 60
const ON_THE_STREET_M = 2000

interface Address {
  address: string
  shortAddress: string
}

const inMoscow = (street: string): Address => ({ address: `Москва, ${street}`, shortAddress: street })

/**
 * The limit itself still counts as within. `filter` makes a new array, so sorting leaves the
 * caller's, such as STREETS, untouched.
 */
const nearestTo = <T extends Coordinates>(point: Coordinates, candidates: T[], within: number): T | undefined =>
  candidates
    .filter(candidate => distanceMeters(point, candidate) <= within)
    .sort((a, b) => distanceMeters(point, a) - distanceMeters(point, b))[0]

/** A known place's own address, else the nearest street. */
export function addressAt(world: World, point: Coordinates): Address | undefined {
  const place = nearestTo(point, [...world.places.values()], AT_THE_DOOR_M)
  // Only the nearest place is asked. If it lacks an address, the street is next, not the second
  // nearest place.
  if (place?.address && place.shortAddress) return { address: place.address, shortAddress: place.shortAddress }
  const street = nearestTo(point, STREETS, ON_THE_STREET_M)
  return street && inMoscow(street.name)
}

/**
 * Anchored at both ends, so it drops «дом» or «ул.» but not a longer name that begins the same
 * way. Anything that starts with a digit is dropped too.
 */
const NOT_A_NAME = /^(москва|улица|ул|проспект|просп|переулок|пер|площадь|дом|д|\d.*)\.?$/i

/** A typed address: the street is looked up, the house stays as typed. */
export function findAddress(world: World, text: string): (Address & Coordinates) | undefined {
  // «ул. Покровка, 31» splits into «ул.», «Покровка» and «31»; only «Покровка» is left to look up.
  const words = text.split(/[\s,]+/).filter(word => word.length > 2 && !NOT_A_NAME.test(word))
  // `every` is true for an empty list, so without this a text like «дом 5» would match the first
  // street.
  if (words.length === 0) return undefined
  const street = STREETS.find(({ name }) => words.every(word => hasWord(name, word)))
  if (street) {
    // Taken from the whole text, as `words` has lost the numbers. «Покровка, 31, двор» gives «31,»
    // and then «31», so the address is «Москва, улица Покровка, 31», at the street's point rather
    // than the house's.
    const house = /\d+\S*/.exec(text)?.[0].replace(/,$/, '')
    return { ...inMoscow(house ? `${street.name}, ${house}` : street.name), lat: street.lat, lng: street.lng }
  }
  // Listed places are tried only when no street has all the words, and then by name and address
  // together.
  const place = [...world.places.values()].find(({ name, address }) =>
    words.every(word => hasWord(`${name} ${address}`, word)),
  )
  if (!place?.address || !place.shortAddress) return undefined
  return { address: place.address, shortAddress: place.shortAddress, lat: place.lat, lng: place.lng }
}
