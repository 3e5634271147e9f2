/** The offer to let the app work on in the background. It is made once. */
import { HAS_BATTERY_EXEMPTION, requestBatteryExemption } from '@/lib/device/location/updates'

import { noteState, readState } from '../recording/tables'

export const shouldAskBatteryExemption = async (): Promise<boolean> =>
  HAS_BATTERY_EXEMPTION &&
  readState().then(
    state => state.battery_asked_at === undefined,
    () => false,
  )

/** Notes that the offer was made; `open` leads on to the system's question. */
export async function askBatteryExemption(open: boolean): Promise<void> {
  await noteState('battery_asked_at', Date.now())
  if (open) await requestBatteryExemption().catch(() => {})
}
