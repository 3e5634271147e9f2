import { setBadge } from '../device/notifications'

/** Writes the number on the app's icon; nothing else does. Never fails. */
export async function syncAppBadge(count: number): Promise<void> {
  try {
    await setBadge(Math.max(0, Math.floor(count)))
  } catch {}
}
