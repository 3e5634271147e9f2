/** Turns what a user types, or what the phone's geocoder reports, into the Russian names of countries and cities. */
import type { Coordinates } from '../records'
import { folded } from '../text/folded'
import { LISTED_COUNTRIES, UNLISTED_CITIES } from './cityDirectory'

const OTHER_COUNTRY = 'Другая страна'
const OTHER_CITY = 'Другой город'

const CYRILLIC_NAME = /^[А-Яа-яЁё][А-Яа-яЁё\s\-.()'’]*$/

/** Texts with the same key are the same name: "St. Petersburg" and "st petersburg", «г. Казань» and «Казань». */
export const normKey = (text: string): string =>
  folded(text.trim())
    .replace(/^г[.\s]\s*/, '')
    .replaceAll('.', '')
    .replaceAll('-', ' ')
    .replace(/\s+/g, ' ')

const LISTED_CITIES = LISTED_COUNTRIES.flatMap(country => country.cities)

export const COUNTRIES = [...LISTED_COUNTRIES.map(country => country.name), OTHER_COUNTRY]

export const CITY_CENTERS: Record<string, Coordinates> = Object.fromEntries(
  [...LISTED_CITIES, ...UNLISTED_CITIES].map(city => [city.name, city.center]),
)

const COUNTRY_ISO = new Map(LISTED_COUNTRIES.map(country => [country.iso, country.name]))

const COUNTRY_ALIASES = new Map(
  LISTED_COUNTRIES.flatMap(({ name, shortName = name, iso, aliases }) =>
    [shortName, iso, ...aliases].map(alias => [normKey(alias), name] as const),
  ),
)

const CITY_ALIASES = new Map(
  LISTED_CITIES.flatMap(({ name, aliases }) => aliases.map(alias => [normKey(alias), name] as const)),
)

/** By any of its names. */
export const isListedCity = (text: string): boolean =>
  LISTED_CITIES.some(({ name, aliases }) => [name, ...aliases].some(known => normKey(known) === normKey(text)))

export const isCyrillicName = (text: string): boolean => CYRILLIC_NAME.test(text.trim())

export const countryFromIso = (code?: string | null): string | null =>
  COUNTRY_ISO.get(code?.trim().toUpperCase() ?? '') ?? null

/** The name as listed, an alias's name, or a Cyrillic name as typed; null for anything else. */
function normalizeName(text: string, listed: string[], aliases: Map<string, string>): string | null {
  const key = normKey(text)
  const known = listed.find(name => normKey(name) === key) ?? aliases.get(key)
  return known ?? (isCyrillicName(text) ? text.trim() : null)
}

export const normalizeCountry = (text?: string | null): string | null =>
  normalizeName(text ?? '', COUNTRIES, COUNTRY_ALIASES)

/** What the city picker offers; the country must be named exactly. */
export function citiesFor(country?: string | null): string[] {
  if (!country) return []
  const listed = LISTED_COUNTRIES.find(({ name, shortName }) => name === country || shortName === country)
  return [...(listed?.cities.map(city => city.name) ?? []), OTHER_CITY]
}

export const normalizeCity = (country?: string | null, text?: string | null): string | null =>
  normalizeName(text ?? '', citiesFor(country), CITY_ALIASES)

/** Whether a picker shows the option for what is being typed. */
export function matchesPlace(option: string, query: string): boolean {
  const key = normKey(query)
  return normKey(option).includes(key) || normalizeCountry(query) === option || CITY_ALIASES.get(key) === option
}

/** What the phone's reverse geocoder says of a position. */
export interface GeocodedArea {
  isoCountryCode?: string | null
  country?: string | null
  city?: string | null
  subregion?: string | null
  region?: string | null
}

/** An empty city is for the user to pick; null means that even the country is unknown. */
export function placeFromGeocode(area: GeocodedArea): { country: string; city: string } | null {
  const country = countryFromIso(area.isoCountryCode) ?? normalizeCountry(area.country)
  if (!country) return null
  const cities = [area.city, area.subregion, area.region].map(name => normalizeCity(country, name))
  return { country, city: cities.find(city => city !== null) ?? '' }
}

export const displayCity = (text: string): string => normalizeCity(null, text) ?? text
