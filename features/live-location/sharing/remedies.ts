import { openAppSettings } from '@/lib/device/app/appSettings'
import { openLocationSettings } from '@/lib/device/location/updates'

import { askBatteryExemption } from './batteryOffer'
import type { Remedy } from './sheets'

const OPENERS: Record<Remedy, () => Promise<void>> = {
  battery: () => askBatteryExemption(true),
  'location-settings': openLocationSettings,
  'app-settings': openAppSettings,
}

/** Leads to the system's screen on which the user can help. */
export const openRemedy = (remedy: Remedy): void => void OPENERS[remedy]().catch(() => {})
