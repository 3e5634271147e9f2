import { askForBackgroundPosition } from '@/lib/device/location/updates'
import { locationPermission, requestLocationPermission } from '@/lib/geo/location'

export type MissingPermission = 'need-foreground' | 'foreground-blocked' | 'need-background'

/** Asks for whatever it takes to know the position while the app is closed. Answers what is still missing. */
export async function askForPermissions(): Promise<MissingPermission | null> {
  const foreground = (await locationPermission()) === 'granted' ? 'granted' : await requestLocationPermission()
  if (foreground !== 'granted') return foreground === 'blocked' ? 'foreground-blocked' : 'need-foreground'
  return (await askForBackgroundPosition()) ? null : 'need-background'
}
