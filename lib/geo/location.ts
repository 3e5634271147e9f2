/** The one place that asks the device where it is, with a short memory of the answer. Nothing here fails. */
import { hasServicesEnabledAsync, type LocationPermissionResponse } from 'expo-location'

import { singleFlight } from '../async/singleFlight'
import { withinTime } from '../async/waiting'
import {
  askForPosition,
  currentPosition,
  followCompass,
  lastPosition,
  readPositionPermission,
} from '../device/location/position'
import type { Coordinates } from '../records'

/** Used wherever a position is needed and none is known: the centre of Moscow. */
export const DEFAULT_COORDS: Coordinates = { lat: 55.7558, lng: 37.6173 }

const FRESH_MS = 60_000
const READ_LIMIT_MS = 6000
const DIALOG_LIMIT_MS = 20_000

/** "blocked": the system won't ask the user again. */
export type LocationPermission = 'granted' | 'ask' | 'blocked' | 'unknown'

let last: { coords: Coordinates; readAt: number } | undefined

async function stateOf(answer: Promise<LocationPermissionResponse>): Promise<LocationPermission> {
  try {
    const { granted, canAskAgain } = await answer
    if (granted) return 'granted'
    return canAskAgain ? 'ask' : 'blocked'
  } catch {
    return 'unknown'
  }
}

/** Reads the permission; shows nothing. */
export const locationPermission = (): Promise<LocationPermission> =>
  withinTime(stateOf(readPositionPermission()), READ_LIMIT_MS, 'unknown')

/** Shows the system's dialog and waits for the user. Whoever asks meanwhile shares it: Android would show a second. */
export const requestLocationPermission = singleFlight(() => stateOf(askForPosition()))

/** The device's own switch, above all permissions. Counts as on when it can't be read. */
export const locationServicesEnabled = (): Promise<boolean> => hasServicesEnabledAsync().catch(() => true)

async function mayReadPosition(mayAsk: boolean): Promise<boolean> {
  let permission = await locationPermission()
  if (permission === 'ask' && mayAsk) {
    permission = await withinTime(requestLocationPermission(), DIALOG_LIMIT_MS, 'unknown')
  }
  return permission === 'granted' && (await locationServicesEnabled())
}

const readPosition = async (): Promise<Coordinates | null> =>
  (await withinTime(lastPosition(), READ_LIMIT_MS, null)) ?? withinTime(currentPosition(), READ_LIMIT_MS, null)

/**
 * The device's position, read again after a minute; shows the system's dialog while the permission is open.
 * On a return to the foreground pass `mayAsk: false`: on Android the end of that dialog is itself such a return.
 */
export async function getCoordsOrNull({ mayAsk = true } = {}): Promise<Coordinates | null> {
  if (last && Date.now() - last.readAt < FRESH_MS) return last.coords
  try {
    const coords = (await mayReadPosition(mayAsk)) ? await readPosition() : null
    if (coords) last = { coords, readAt: Date.now() }
    return coords
  } catch {
    return null
  }
}

/** The last position read here, however old. */
export const lastKnownCoords = (): Coordinates | null => last?.coords ?? null

/** Tells where the device points, in degrees from the north, null while unknown. Returns what stops it. */
export function watchHeading(onHeading: (degrees: number | null) => void): () => void {
  let stopped = false
  let stopCompass = () => {}

  const tell = (degrees: number | null) => {
    if (!stopped) onHeading(degrees)
  }
  const start = async () => {
    const { granted } = await readPositionPermission()
    if (!granted || stopped) return
    stopCompass = await followCompass(tell)
    if (stopped) stopCompass()
  }
  start().catch(() => tell(null))

  return () => {
    stopped = true
    stopCompass()
  }
}
