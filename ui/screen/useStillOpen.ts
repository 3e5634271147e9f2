import { useRef } from 'react'

import { useWhileFocused } from '@/lib/async/focus'

/**
 * Call the answered function before navigating after a slow answer: it says whether this is still the screen in front.
 * The router acts on whichever screen is, so a late `goBack` would close another one.
 */
export function useStillOpen(): () => boolean {
  const isOpen = useRef(false)
  useWhileFocused(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  })
  return () => isOpen.current
}
