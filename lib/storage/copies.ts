/** Which of the stored values are mere copies of the service's answers, and so can be had again. */
import { cacheKeys, cacheSet } from './cache'

/**
 * The week, the news, the list of chats and each chat's last messages; any further copy takes a key that starts with
 * "copy:". Whatever is not named here may exist on this device only, like unsent messages and preferences.
 */
const COPY_KEY = /^(feed|feedAt|news|chat\.v3|chat:.+|copy:.+)$/

/** A copy is drawn first at every start: one that can't be drawn would break its screen for good. */
export async function forgetCopies(): Promise<void> {
  const copies = (await cacheKeys()).filter(key => COPY_KEY.test(key))
  await Promise.all(copies.map(key => cacheSet(key, null)))
}
