import type { MouseEvent } from 'react'
import { Platform } from 'react-native'

/**
 * The props of a `Pressable` whose long press opens a menu. In a browser the right button and the menu key do, too; on a
 * phone screen readers, switches and keyboards offer it by its name, and never call `onLongPress`.
 */
export const holdForMenu = (open: () => void, delayMs = 280, name = 'Открыть действия') => ({
  onLongPress: () => open(),
  delayLongPress: delayMs,
  accessibilityActions: [{ name: 'longpress', label: name }],
  onAccessibilityAction: () => open(),
  ...(Platform.OS === 'web' && {
    onContextMenu: (event: MouseEvent) => {
      event.preventDefault()
      event.stopPropagation()
      open()
    },
  }),
})
