/** Location updates that the system hands to a task, also while the app is closed. */
import { startActivityAsync } from 'expo-intent-launcher'
import * as Location from 'expo-location'
import { Linking, Platform } from 'react-native'

import { ANDROID_PACKAGE } from '../../client/config'
import { openAppSettings } from '../app/appSettings'
import { currentPosition } from './position'
import type { UpdateOptions } from './trackingTypes'

export const TRACKS_IN_BACKGROUND = true

/** The system may put the app to sleep to save the battery, unless it is told not to. */
export const HAS_BATTERY_EXEMPTION = Platform.OS === 'android'

/** Asks unless it is granted already. */
export const askForBackgroundPosition = async (): Promise<boolean> =>
  (await Location.getBackgroundPermissionsAsync()).granted ||
  (await Location.requestBackgroundPermissionsAsync()).granted

const isPrecise = ({ android, ios }: Location.LocationPermissionResponse): boolean =>
  android?.accuracy !== 'coarse' && ios?.accuracy !== 'reduced'

/** The user may allow a position that is kilometres off. Asks for the real one unless it is granted already. */
export const askForPrecisePosition = async (): Promise<boolean> =>
  isPrecise(await Location.getForegroundPermissionsAsync()) ||
  isPrecise(await Location.requestForegroundPermissionsAsync())

/**
 * Whether anything feeds the updates. They come from Google's services alone, and start without them, too. A weak signal
 * fails otherwise.
 */
export const hasPositionSource = (): Promise<boolean> =>
  currentPosition().then(
    () => true,
    error => (error as { code?: string }).code !== 'ERR_LOCATION_REQUEST_REJECTED',
  )

/** Takes the place of the updates that run. Android refuses while the app is in the background. */
export const startLocationUpdates = (taskName: string, { intervalMs, notice }: UpdateOptions): Promise<void> =>
  Location.startLocationUpdatesAsync(taskName, {
    accuracy: Location.Accuracy.High,
    distanceInterval: 0,
    timeInterval: intervalMs,
    pausesUpdatesAutomatically: false,
    showsBackgroundLocationIndicator: true,
    foregroundService: { notificationTitle: notice.title, notificationBody: notice.body, killServiceOnDestroy: false },
  })

/** Rejects when none run. */
export const stopLocationUpdates = (taskName: string): Promise<void> => Location.stopLocationUpdatesAsync(taskName)

export const hasLocationUpdates = (taskName: string): Promise<boolean> =>
  Location.hasStartedLocationUpdatesAsync(taskName)

/** Leads to the switch of the phone's location services, or as near to it as the system allows. */
export const openLocationSettings = (): Promise<void> =>
  Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS').catch(openAppSettings)

export async function requestBatteryExemption(): Promise<void> {
  await startActivityAsync('android.settings.REQUEST_IGNORE_BATTERY_OPTIMIZATIONS', {
    data: `package:${ANDROID_PACKAGE}`,
  })
}
