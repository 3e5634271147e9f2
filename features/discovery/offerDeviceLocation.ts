import { openAppSettings } from '@/lib/device/app/appSettings'
import { enableDeviceLocation, getLocationChoice } from '@/lib/geo/locationChoice'
import { notify } from '@/ui/toast/toast'

/** Helps a user whose position isn't used to give it: by the system's question, or else in its settings. */
export async function offerDeviceLocation(whenDenied: string): Promise<void> {
  const answer = getLocationChoice() === 'manual' ? await enableDeviceLocation() : 'blocked'
  if (answer === 'blocked') await openAppSettings()
  if (answer === 'denied') notify('Геолокация не включена', whenDenied)
}
