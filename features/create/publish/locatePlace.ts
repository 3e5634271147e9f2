/** Finds the point at which an activity is published. It is never where the host happens to stand. */
import { phrasePlan } from '@/lib/activities/create/defaults'
import { CHECK_CONNECTION, ReadableError } from '@/lib/client/problems'
import { ifAnswered, unlessSilent } from '@/lib/client/whatBecameOf'
import { isListedCity } from '@/lib/geo/cities'
import { DEFAULT_COORDS } from '@/lib/geo/location'
import { cityCenter, userCoordsOrNull } from '@/lib/geo/locationChoice'
import { canEdit } from '@/lib/people/rights'
import { geocodeAddress, isNamed, looksLikeStreetAddress, searchPlacesChecked } from '@/lib/places/api'
import { listMyPlaces, listPlaceHelpers } from '@/lib/places/mine'
import type { Coordinates, MyPlace, User } from '@/lib/records'
import { folded } from '@/lib/text/folded'

import { type ActivityForm, namesStill, withoutNumbersInside } from '../form/activityForm'
import { placeRuleOf } from '../form/checks'
import type { PlaceFields } from './activityBody'

/** A hit with another name, farther away, lies in another city than the host means. */
const FARTHEST_GUESS_M = 100_000

const NOT_SOUGHT = `Не удалось найти это место. ${CHECK_CONNECTION}`

/** From «, подъезд» or «, 2 подъезд» on, with the house before that 2. In «24 подъезд 2» the house is 24. */
const DOOR =
  /(?:(\d[^\s,]*)[\s,(]+\d+-?\p{L}{0,2})?(?:^|[\s,(]+)(?:подъезд|вход|этаж|эт|кв|квартира|офис|домофон|код)(?!\p{L}).*/iu

interface Whereabouts extends Partial<Pick<User, 'id' | 'country' | 'city'>> {
  /** What searches are made near. */
  center: Coordinates | null
}

async function placeToBeAgreed({ country, city }: Whereabouts): Promise<PlaceFields> {
  const center = await ifAnswered(cityCenter(country, city))
  const fallback = center ? null : ((await userCoordsOrNull()) ?? DEFAULT_COORDS)
  const { place, coords } = phrasePlan({ place: '', cityCenter: center, fallback })
  return { place, placeId: null, userPlaceId: null, ...(coords ?? DEFAULT_COORDS), placeTbd: true }
}

/**
 * Flat and door code are for the guests: no geocoder finds «Мясницкая 24, 2 подъезд, домофон 45». The city after them
 * stays: without it the house would be looked for near the host.
 */
function withoutDoor(text: string): string {
  const lastComma = text.lastIndexOf(',')
  const end = isListedCity(text.slice(lastComma + 1)) ? lastComma : text.length
  const house = text.slice(0, end).replace(DOOR, '$1')
  return /\p{L}.*\d/u.test(house) ? house + text.slice(end) : text
}

/** Empty for a place that is typed, or still to be agreed. */
export const knownPlace = ({ place, placeId, userPlaceId, placeCoords }: ActivityForm): PlaceFields =>
  placeCoords ? { place: place.trim(), placeId, userPlaceId, ...placeCoords } : {}

const knownOf = ({ id, lat, lng }: MyPlace) => ({ placeCoords: { lat, lng }, placeId: null, userPlaceId: id })

const hasWholeName = (place: MyPlace, text: string): boolean =>
  namesStill(text, { name: place.name, known: knownOf(place) })

/**
 * No search finds the host's own places: typed, «У Маши дома» would be held at some café. «У Маши» will do where no other
 * one begins so, and no public place has that name.
 */
function ownNamed(places: MyPlace[], text: string, mayBePublic: boolean): MyPlace[] {
  const named = places.filter(place => hasWholeName(place, text))
  if (named.length > 0 || mayBePublic) return named
  const begun = places.filter(
    ({ name }) => folded(name).startsWith(folded(text)) && !/^[\p{L}\d]/u.test(name.slice(text.length)),
  )
  return begun.length === 1 ? begun : []
}

/** Undefined when nobody can say. The service lists friends' places among the host's, and no owner among the helpers. */
async function roleAt(placeId: string, hostId?: string) {
  const helpers = await ifAnswered(listPlaceHelpers(placeId))
  return helpers && (helpers.find(({ user }) => user.id === hostId)?.role ?? 'owner')
}

/**
 * A friend's home has to be picked, unless the host may edit it and types its whole name: who types «Дома» mostly means
 * their own. Undefined when nobody can say.
 */
async function meantOf(places: MyPlace[], text: string, hostId?: string): Promise<MyPlace | null | undefined> {
  const roles = await Promise.all(places.map(({ id }) => roleAt(id, hostId)))
  // Any of which nobody can say may be their own.
  const isKnown = !roles.includes(undefined)
  const editable = places.find((place, index) => canEdit(roles[index]) && hasWholeName(place, text))
  return places[roles.indexOf('owner')] ?? (isKnown ? (editable ?? null) : undefined)
}

async function locateTyped(form: ActivityForm, { id, center }: Whereabouts): Promise<PlaceFields | null> {
  const { mapPoint, picked } = form
  const near = mapPoint ?? center
  const listingOwn = unlessSilent(listMyPlaces()).catch(() => null)
  const { items, failed } = await unlessSilent(searchPlacesChecked(form.place, near))
  const named = items.find(hit => isNamed(hit, form.place))
  const ownPlaces = await listingOwn
  const own = ownNamed(ownPlaces ?? [], form.place.trim(), failed || !!named || !!mapPoint)
  if (own.length > 0) {
    const meant = await meantOf(own, form.place.trim(), id)
    if (meant) return knownPlace({ ...form, ...knownOf(meant) })
    if (!mapPoint || meant === undefined) return null
  }
  // «Лесная улица, 5 у пруда» still means the point, though that house may lie far from it.
  const isAtPoint = mapPoint && !/\d/.test(withoutNumbersInside(form.place.replace(picked?.name ?? '', '')))
  // The search takes a house of that number in another street for a hit, too.
  const isAddress = !named && !isAtPoint && looksLikeStreetAddress(form.place)
  const address = isAddress && (await ifAnswered(geocodeAddress(withoutDoor(form.place), near)))
  const holdAt = ({ lat, lng }: Coordinates, placeId: string | null = null) =>
    knownPlace({ ...form, placeId, placeCoords: { lat, lng } })
  if (address) return holdAt(address)
  if (mapPoint) {
    // Guests would read an address or a home that nobody could look for, and be led to the point that was set before it.
    if (!ownPlaces || (isAddress && (failed || address === undefined))) throw new ReadableError(NOT_SOUGHT)
    return holdAt(mapPoint)
  }
  const isFar = form.type !== 'trip' && (items[0]?.distanceMeters ?? 0) > FARTHEST_GUESS_M
  const point = named ?? (isFar ? undefined : items[0])
  if (!point && failed) throw new ReadableError(NOT_SOUGHT)
  return point ? holdAt(point, named?.id) : null
}

/** null for a typed place that isn't found. Rejects when it could not be looked for. */
export async function locatePlace(form: ActivityForm, phrase: boolean, host: Whereabouts): Promise<PlaceFields | null> {
  const { sendPlace, tbd } = placeRuleOf(form, phrase)
  if (!sendPlace) return {}
  if (tbd) return placeToBeAgreed(host)

  if (form.placeCoords) return knownPlace(form)
  return locateTyped(form, host)
}
