/** Browsers watch no regions. */
import type { GeofenceRegion } from './trackingTypes'

export const startGeofencing = async (_taskName: string, _regions: GeofenceRegion[]): Promise<void> => {}

export const stopGeofencing = async (_taskName: string): Promise<void> => {}

export const enteredRegion = (_data: unknown): string | undefined => undefined
