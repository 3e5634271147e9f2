import { NavigationContext } from 'expo-router/react-navigation'
import { use, useEffect, useRef } from 'react'

/**
 * What to call when a modal has gone, or the screen that covered this one: gives the focus back to the page. A modal tries
 * that too, but remembers the wrong element when a field in it takes the focus at once, or when it opens from another one.
 */
export function useFocusReturn(): (() => void) | undefined {
  const screen = use(NavigationContext)
  const lastOnPage = useRef<HTMLElement>(null)

  useEffect(() => {
    const remember = ({ target }: FocusEvent) => {
      const isOnPage = target instanceof HTMLElement && !target.closest('[aria-modal]')
      if (isOnPage && (screen?.isFocused() ?? true)) lastOnPage.current = target
    }
    document.addEventListener('focusin', remember)
    return () => document.removeEventListener('focusin', remember)
  }, [screen])

  return () => {
    if (document.activeElement === document.body) lastOnPage.current?.focus({ preventScroll: true })
  }
}
