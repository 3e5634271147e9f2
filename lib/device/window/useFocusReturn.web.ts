import { useEffect, useRef } from 'react'

/**
 * What to call when a modal has gone: gives the focus back to the page. The modal tries that too, but remembers the wrong
 * element when a field in it takes the focus at once, or when it opens from another modal.
 */
export function useFocusReturn(): (() => void) | undefined {
  const lastOnPage = useRef<HTMLElement>(null)

  useEffect(() => {
    const remember = ({ target }: FocusEvent) => {
      if (target instanceof HTMLElement && !target.closest('[aria-modal]')) lastOnPage.current = target
    }
    document.addEventListener('focusin', remember)
    return () => document.removeEventListener('focusin', remember)
  }, [])

  return () => {
    if (document.activeElement === document.body) lastOnPage.current?.focus({ preventScroll: true })
  }
}
