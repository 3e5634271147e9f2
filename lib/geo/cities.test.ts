/*
 * Checks how typed and geocoded names become listed ones, then the directory's coordinates. The
 * name tests go through one normalizer: a listed name comes first, then an alias, then any
 * Cyrillic text as typed, and otherwise null.
 */
import {
  citiesFor,
  CITY_CENTERS,
  COUNTRIES,
  displayCity,
  isCyrillicName,
  matchesPlace,
  normalizeCity,
  normalizeCountry,
  placeFromGeocode,
} from './cities'
import { LISTED_COUNTRIES } from './cityDirectory'
import { distanceMeters } from './geometry'

const USA = 'США (Соединённые Штаты Америки)'

// «Польша» is not listed but is Cyrillic, so it stays as typed, while "Poland" gives null.
// "constructor" must not be found as a property that every object inherits.
test.each([
  [' russian   federation ', 'Россия'],
  ['RU', 'Россия'],
  ['сша', USA],
  ['другая страна', 'Другая страна'],
  ['Польша', 'Польша'],
  ['Poland', null],
  ['constructor', null],
  [' ', null],
  [undefined, null],
])('country %p is %p', (text, name) => {
  expect(normalizeCountry(text)).toBe(name)
})

// Aliases work without a country, but listed names need one: «москва» gets its capital letter
// under «Россия» and stays as typed under null. «Київ» fails on its ї, which the Cyrillic pattern
// leaves out.
test.each([
  ['Россия', 'санкт петербург', 'Санкт-Петербург'],
  ['Россия', 'St. Petersburg', 'Санкт-Петербург'],
  ['Россия', 'питер', 'Санкт-Петербург'],
  [null, 'СПб.', 'Санкт-Петербург'],
  ['Россия', 'г. Казань', 'Казань'],
  ['Россия', 'г.Нижний Новгород', 'Нижний Новгород'],
  ['Беларусь', 'могилев', 'Могилёв'],
  ['Россия', 'москва', 'Москва'],
  [null, 'москва', 'москва'],
  [null, 'Moskva', 'Москва'],
  ['Россия', 'Krakow', null],
  ['Украина', 'Київ', null],
  ['Россия', 'constructor', null],
])('city of %p: %p is %p', (country, text, name) => {
  expect(normalizeCity(country, text)).toBe(name)
})

test('a country offers its cities under its exact name, long or short', () => {
  expect(citiesFor('США')).toEqual(citiesFor(USA))
  // Five listed cities and «Другой город», which closes the list for any country that is not
  // empty.
  expect(citiesFor('США')).toHaveLength(6)
  expect(citiesFor('Франция')).toEqual(['Другой город'])
  expect(citiesFor('россия')).toEqual(['Другой город'])
  expect(citiesFor('')).toEqual([])
})

// Part of a listed name is enough, but an alias must be typed whole: "moscow" finds the city and
// "mosc" nothing.
test.each([
  ['ru', ['Россия']],
  ['Germany', ['Германия']],
  ['moscow', ['Москва']],
  ['mosc', []],
  ['петер', ['Санкт-Петербург']],
  ['г. Казан', ['Казань']],
])('typing %p finds %p', (query, found) => {
  const options = [...COUNTRIES, ...citiesFor('Россия')]
  expect(options.filter(option => matchesPlace(option, query))).toEqual(found)
  // A blank query becomes an empty key, which every name includes, so the picker starts with its
  // full list.
  expect(options.every(option => matchesPlace(option, ' '))).toBe(true)
})

// The first usable name of city, subregion and region wins. "Bayern" is neither an alias nor
// Cyrillic, so the city stays empty for the user to pick; without a known country even «Москва» is
// dropped.
test.each([
  [
    { isoCountryCode: 'ru', city: 'Moscow' },
    { country: 'Россия', city: 'Москва' },
  ],
  [
    { country: 'Belarus', city: null, subregion: 'Брестский район' },
    { country: 'Беларусь', city: 'Брестский район' },
  ],
  [
    { isoCountryCode: 'de', city: null, region: 'Bayern' },
    { country: 'Германия', city: '' },
  ],
  [{ isoCountryCode: 'PL', country: 'Poland', city: 'Москва' }, null],
])('the geocoder’s %j', (area, place) => {
  expect(placeFromGeocode(area)).toEqual(place)
})

test('names typed outside the lists are Cyrillic', () => {
  expect(['Сергиев Посад', ' Ёлкино (дер.) ', 'Кот-д’Ивуар'].every(isCyrillicName)).toBe(true)
  // The pattern wants a Cyrillic letter first and allows no digits; the i in «Мiнск» lies outside
  // its letters.
  expect(['-Тула', 'Тула 2', 'Tula', 'Мiнск', ''].some(isCyrillicName)).toBe(false)
  expect(displayCity('Nur-Sultan')).toBe('Астана')
  expect(displayCity('Krakow')).toBe('Krakow')
})

/** South, north, west, east. */
const BOUNDS: Record<string, [number, number, number, number]> = {
  RU: [43, 60, 20, 136],
  BY: [51.2, 56.2, 23.1, 32.8],
  KZ: [40.5, 55.5, 46.4, 87.4],
  UA: [44.3, 52.4, 22.1, 40.3],
  AM: [38.8, 41.4, 43.4, 46.7],
  GE: [41, 43.6, 40, 46.8],
  DE: [47.2, 55.1, 5.8, 15.1],
  US: [25, 49, -125, -66],
  TR: [35.8, 42.2, 25.6, 44.9],
  AE: [22.6, 26.2, 51.5, 56.5],
  IL: [29.4, 33.4, 34.2, 35.9],
}

test('every city lies in its country', () => {
  const strays = LISTED_COUNTRIES.flatMap(({ iso, cities }) =>
    cities.filter(({ center }) => {
      // A listed country that has no bounds here stops the test with an error, so a new one needs
      // its entry above.
      const [south, north, west, east] = BOUNDS[iso]!
      // Negated as a whole, so that a coordinate that is NaN counts as a stray too.
      return !(center.lat > south && center.lat < north && center.lng > west && center.lng < east)
    }),
  )
  expect(strays).toEqual([])
  // The centers are keyed by name: two cities of the same name would leave one entry and a lower
  // count.
  expect(Object.keys(CITY_CENTERS)).toHaveLength(75)
})

test.each([
  ['Москва', 'Санкт-Петербург', 634],
  ['Москва', 'Тула', 174],
  ['Москва', 'Владивосток', 6420],
  ['Новосибирск', 'Томск', 205],
  ['Алматы', 'Астана', 970],
  ['Киев', 'Львов', 468],
  ['Берлин', 'Мюнхен', 504],
  ['Нью-Йорк', 'Лос-Анджелес', 3940],
  ['Тель-Авив', 'Иерусалим', 54],
])('%s and %s are %d km apart', (from, to, km) => {
  const meters = distanceMeters(CITY_CENTERS[from]!, CITY_CENTERS[to]!)
  // The distance may be off by less than 10 km either way: 634 accepts 625 but not 624.
  expect(Math.abs(meters / 1000 - km)).toBeLessThan(10)
})
