import {
  getForegroundPermissionsAsync,
  type LocationPermissionResponse,
  requestForegroundPermissionsAsync,
} from 'expo-location'

import { pointOf } from '../../geo/geometry'
import type { Coordinates } from '../../records'

/** A browser that was told "no" never asks again, though the phone's module always says that it would. */
export async function readPositionPermission(): Promise<LocationPermissionResponse> {
  const permission = await getForegroundPermissionsAsync()
  return { ...permission, canAskAgain: permission.status !== 'denied' }
}

export async function askForPosition(): Promise<LocationPermissionResponse> {
  const answer = await requestForegroundPermissionsAsync()
  // A question that was only closed is answered like a refusal; what the browser has kept tells them apart.
  return answer.granted ? answer : readPositionPermission()
}

/** What each running watch was told last. */
const watched = new Map<number, Coordinates>()

/** Tells where the device is, and every move from then on. Returns what stops it. */
export function followPosition(
  onMove: (position: GeolocationPosition) => void,
  onError?: (error: GeolocationPositionError) => void,
  options?: PositionOptions,
): () => void {
  const watch = navigator.geolocation.watchPosition(
    position => {
      watched.set(watch, pointOf(position.coords))
      onMove(position)
    },
    error => {
      watched.delete(watch)
      onError?.(error)
    },
    options,
  )
  return () => {
    navigator.geolocation.clearWatch(watch)
    watched.delete(watch)
  }
}

/**
 * While a watch runs, Chrome answers a single question only after the next move. Without one, browsers know nothing until
 * they are asked; the phone's module would repeat its first answer for ever.
 */
export const lastPosition = async (): Promise<Coordinates | null> => [...watched.values()][0] ?? null

export const currentPosition = (): Promise<Coordinates> =>
  new Promise((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(position => resolve(pointOf(position.coords)), reject),
  )

/** Computers have no compass: they say nothing, or once that they don't know. */
export async function followCompass(onTurn: (degrees: number | null) => void): Promise<() => void> {
  // Browsers count the turn from the north to the left.
  const tell = ({ alpha }: DeviceOrientationEvent) => onTurn(alpha === null ? null : (360 - alpha) % 360)
  window.addEventListener('deviceorientationabsolute', tell)
  return () => window.removeEventListener('deviceorientationabsolute', tell)
}
