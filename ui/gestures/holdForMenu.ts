import type { MouseEvent } from 'react'
import { Platform } from 'react-native'

/** The props of a `Pressable` whose long press opens a menu. In a browser the right button and the menu key do, too. */
export const holdForMenu = (open: () => void, delayMs = 280) => ({
  onLongPress: () => open(),
  delayLongPress: delayMs,
  ...(Platform.OS === 'web' && {
    onContextMenu: (event: MouseEvent) => {
      event.preventDefault()
      event.stopPropagation()
      open()
    },
  }),
})
