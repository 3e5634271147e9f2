/** Circles on the ground: the system wakes a task when the phone crosses one. */
import { GeofencingEventType, startGeofencingAsync } from 'expo-location'
import { unregisterTaskAsync } from 'expo-task-manager'

import type { GeofenceRegion } from './trackingTypes'

export const startGeofencing = (taskName: string, regions: GeofenceRegion[]): Promise<void> =>
  startGeofencingAsync(taskName, regions)

/**
 * Rejects when none runs. Android's own stop, and its check, also reject once the permission was taken back, and would
 * leave the regions to whoever grants it next.
 */
export const stopGeofencing = (taskName: string): Promise<void> => unregisterTaskAsync(taskName)

/** The identifier of the region that was entered; undefined for any other event. */
export function enteredRegion(data: unknown): string | undefined {
  const event = data as { eventType?: GeofencingEventType; region?: Partial<GeofenceRegion> } | null | undefined
  return event?.eventType === GeofencingEventType.Enter ? event.region?.identifier : undefined
}
