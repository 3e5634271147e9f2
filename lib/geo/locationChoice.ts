/**
 * Where "near me" is: the user's choice between the device's position and the area of the profile,
 * and the points that follow from it.
 */
import { useEffect, useSyncExternalStore } from 'react'

import { markFeedStale } from '../activities/feed/stale'
import { createStore } from '../async/store'
import { geocodeAddress } from '../places/api'
import type { Coordinates } from '../records'
import { cacheGet, cacheSet } from '../storage/cache'
import { CITY_CENTERS, normalizeCity } from './cities'
import { DEFAULT_COORDS, getCoordsOrNull, locationPermission, requestLocationPermission } from './location'

/** "manual" is the area of the profile; null, not chosen yet, works like "device". */
export type LocationChoice = 'device' | 'manual' | null

type Text = string | null | undefined

const CHOICE_KEY = 'location-choice'

const known = createStore<{ choice: LocationChoice; isLoaded: boolean }>({ choice: null, isLoaded: false })
let loading: Promise<LocationChoice> | undefined
/** Counts the changes: what was read from the cache before the latest one is out of date. */
let generation = 0

function change(choice: LocationChoice, isLoaded: boolean): void {
  generation += 1
  known.set({ choice, isLoaded })
}

async function readChoice(): Promise<LocationChoice> {
  const startedAt = generation
  const stored = await cacheGet<unknown>(CHOICE_KEY)
  if (generation === startedAt) change(stored === 'manual' || stored === 'device' ? stored : null, true)
  return getLocationChoice()
}

export const loadLocationChoice = (): Promise<LocationChoice> =>
  isLocationChoiceLoaded() ? Promise.resolve(getLocationChoice()) : (loading ??= readChoice())

export const getLocationChoice = (): LocationChoice => known.get().choice

export const isLocationChoiceLoaded = (): boolean => known.get().isLoaded

export async function setLocationChoice(next: 'device' | 'manual'): Promise<void> {
  if (next !== getLocationChoice()) markFeedStale()
  change(next, true)
  await cacheSet(CHOICE_KEY, next)
}

/** For the next user of the device; whoever signs out empties the cache. */
export function forgetLocationChoice(): void {
  loading = undefined
  change(null, false)
}

export const subscribeLocationChoice = known.watch

export function useLocationChoice(): LocationChoice {
  useEffect(() => void loadLocationChoice(), [])
  return useSyncExternalStore(subscribeLocationChoice, getLocationChoice)
}

export const useLocationChoiceLoaded = (): boolean =>
  useSyncExternalStore(subscribeLocationChoice, isLocationChoiceLoaded)

/** The position that counts as the user's; with `mayAsk`, it may show the system's permission dialog. */
export const userCoordsOrNull = async ({ mayAsk = true } = {}): Promise<Coordinates | null> =>
  (await loadLocationChoice()) === 'manual' ? null : getCoordsOrNull({ mayAsk })

export const showsUserDot = (current: LocationChoice, isLoaded: boolean): boolean => isLoaded && current !== 'manual'

/** Switches "near me" to the device's position, if the user lets it. */
export async function enableDeviceLocation(): Promise<'granted' | 'denied' | 'blocked'> {
  let permission = await locationPermission()
  if (permission === 'ask') permission = await requestLocationPermission()
  if (permission !== 'granted') return permission === 'blocked' ? 'blocked' : 'denied'
  await setLocationChoice('device')
  return 'granted'
}

interface CityCenter extends Coordinates {
  source: 'directory' | 'geocoder'
}

/** The geocoder is asked once for each city that the directory doesn't have. */
export async function cityCenter(country: Text, city: Text): Promise<CityCenter | null> {
  const land = country?.trim() ?? ''
  const town = city?.trim()
  if (!town) return null

  const name = normalizeCity(land, town)
  const listed = name && CITY_CENTERS[name]
  if (listed) return { ...listed, source: 'directory' }

  const startedAt = generation
  const key = `cityCoords:v3:${land}|${town}`
  const stored = await cacheGet<Coordinates>(key)
  if (stored) return { ...stored, source: 'geocoder' }

  const found = await geocodeAddress(land ? `${town}, ${land}` : town)
  if (!found) return null
  const point = { lat: found.lat, lng: found.lng }
  // A sign-out meanwhile has emptied the cache, and the key tells where the user lives.
  if (generation === startedAt) await cacheSet(key, point)
  return { ...point, source: 'geocoder' }
}

/** The user's position, else the centre of their city, else the default point. */
export async function homeOrDeviceCoords(country: Text, city: Text): Promise<Coordinates> {
  const { lat, lng } = (await userCoordsOrNull()) ?? (await cityCenter(country, city)) ?? DEFAULT_COORDS
  return { lat, lng }
}

/**
 * Tells which area the feed shows without the device's position; null before the first load, too.
 * Ends with a blank: an underlined action follows on the same line.
 */
export function feedGeoNotice(usedDevice: boolean | null, city: Text, cityFound: boolean): string | null {
  if (usedDevice !== false) return null
  const town = city?.trim()
  if (!town) return 'Мы не знаем, где вы, — показываем встречи в центре Москвы. '
  return cityFound
    ? `Показываем встречи по району из профиля — ${town}. `
    : `Не нашли «${town}» на карте — показываем встречи в центре Москвы. `
}
