import { BatteryState, getPowerStateAsync } from 'expo-battery'
import Constants from 'expo-constants'

import type { BatteryInfo } from '../../records'

/** Goes with the points, to tell why a phone has fallen silent. Never fails. */
export async function readBattery(): Promise<BatteryInfo> {
  const device = { platform: 'android', model: Constants.deviceName ?? null } as const
  try {
    const { batteryLevel, batteryState, lowPowerMode } = await getPowerStateAsync()
    return {
      level: batteryLevel >= 0 ? Math.round(batteryLevel * 100) : null,
      charging: batteryState === BatteryState.CHARGING || batteryState === BatteryState.FULL,
      lowPower: lowPowerMode,
      ...device,
    }
  } catch {
    return { level: null, charging: null, lowPower: null, ...device }
  }
}
