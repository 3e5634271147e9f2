/*
 * Explains why geolocation is wanted and asks for it, leaving the buttons and the outcome texts to
 * `PermissionStep`.
 */
import { locationPermission, requestLocationPermission } from '@/lib/geo/location'

import { PermissionStep } from '../answering/PermissionStep'

/**
 * Only the state 'ask' leads to the system dialog. An earlier grant gives true and an earlier
 * refusal gives false, both without asking again.
 */
async function askForLocation(): Promise<boolean> {
  const permission = await locationPermission()
  return (permission === 'ask' ? await requestLocationPermission() : permission) === 'granted'
}

export const GeoStep = () => (
  <PermissionStep
    step="geo"
    title="Разрешите геолокацию"
    subtitle="Без неё мы не покажем, что происходит рядом — только встречи по выбранному городу."
    allow="Разрешить"
    ask={askForLocation}
    granted="Геолокация включена ✓"
    denied="Ничего страшного: покажем встречи по городу. Включить можно позже в настройках."
  />
)
