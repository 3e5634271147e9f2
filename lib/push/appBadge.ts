/** The number on the app's icon; nothing else writes it. Nothing here fails. */
import { clearBadge, setBadge } from '../device/background/notifications'

export const syncAppBadge = (count: number): Promise<void> => setBadge(Math.max(0, Math.floor(count))).catch(() => {})

/** For the next user of the device, whatever the icon shows. */
export const clearAppBadge = (): Promise<void> => clearBadge().catch(() => {})
