import { Platform } from 'react-native'

const isScrolled = (target: EventTarget): boolean => target instanceof Element && target.scrollTop > 0

function listen(element: HTMLElement): () => void {
  let touchY = 0
  const remember = ({ touches }: TouchEvent) => {
    touchY = touches[0]!.clientY
  }
  const keep = (event: TouchEvent) => {
    const isPull = event.touches[0]!.clientY > touchY && !event.composedPath().some(isScrolled)
    if (isPull && event.cancelable) event.preventDefault()
  }
  const listening = new AbortController()
  element.addEventListener('touchstart', remember, { passive: true, signal: listening.signal })
  element.addEventListener('touchmove', keep, { passive: false, signal: listening.signal })
  return () => listening.abort()
}

/**
 * The `ref` of a view that is dragged by the list inside it. Browsers take every finger on a list for scrolling and
 * end our gesture, also when it pulls down a list that is at its top already.
 */
export const keepPulls =
  Platform.OS === 'web'
    ? (element: unknown) => (element instanceof HTMLElement ? listen(element) : undefined)
    : undefined
