import { usePathname } from 'expo-router'

import { useWhileFocused } from '../async/focus'
import { watchRecords } from '../client/changes'

/** For a page that follows no changes by itself: calls back when a push was tapped that leads to it while it is open. */
export function useOnPush(listener: () => void): void {
  const pathname = usePathname()
  useWhileFocused(() => watchRecords(() => [pathname], listener), true, pathname)
}
