import {
  Accuracy,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  getLastKnownPositionAsync,
  type LocationPermissionResponse,
  requestForegroundPermissionsAsync,
  watchHeadingAsync,
} from 'expo-location'

import { pointOf } from '../../geo/geometry'
import type { Coordinates } from '../../records'

/** What the last request of this process was told. */
let canAskAgain = true

/**
 * Android says only after a request whether it would ask again. Before that, a permission that was for one time, that the
 * system took back, or that a backup remembers looks like one that was refused for good.
 */
export const readPositionPermission = async (): Promise<LocationPermissionResponse> => ({
  ...(await getForegroundPermissionsAsync()),
  canAskAgain,
})

export async function askForPosition(): Promise<LocationPermissionResponse> {
  const answer = await requestForegroundPermissionsAsync()
  canAskAgain = answer.canAskAgain
  return answer
}

/** What the phone already knows, of any age. */
export const lastPosition = async (): Promise<Coordinates | null> => {
  const position = await getLastKnownPositionAsync()
  return position && pointOf(position.coords)
}

export async function currentPosition(): Promise<Coordinates> {
  const position = await getCurrentPositionAsync({ accuracy: Accuracy.Balanced, mayShowUserSettingsDialog: false })
  return pointOf(position.coords)
}

/** Tells every turn of the phone in degrees from the north; null while the compass can't say. */
export async function followCompass(onTurn: (degrees: number | null) => void): Promise<() => void> {
  const subscription = await watchHeadingAsync(({ trueHeading, magHeading }) =>
    onTurn([trueHeading, magHeading].find(degrees => degrees >= 0) ?? null),
  )
  return () => subscription.remove()
}
