import { type RefAttributes, useEffect, useRef } from 'react'
import type { View, ViewProps } from 'react-native'

import { KEYBOARD_PLACE } from './focus.web'

/**
 * For the pane beside a list, with what it shows, if anything. Between an entry and what it has opened there may lie
 * hundreds of others: the keyboard goes over with Enter, and back with Escape.
 */
export function usePaneFocus(shown?: string | null): ViewProps & RefAttributes<View> {
  const view = useRef<View & HTMLElement>(null)

  useEffect(() => {
    const pane = view.current
    const entry = document.activeElement
    if (!shown || !pane || !(entry instanceof HTMLElement) || pane.contains(entry)) return
    const whileShown = new AbortController()
    const { signal } = whileShown
    const goOver = () => entry.matches(KEYBOARD_PLACE) && pane.focus({ preventScroll: true })
    goOver()
    entry.addEventListener('click', goOver, { signal })
    // What lies over the page is no part of the pane, and has an Escape of its own.
    pane.addEventListener('keydown', ({ key }) => key === 'Escape' && entry.focus(), { signal })
    return () => whileShown.abort()
  }, [shown])

  return { ref: view, tabIndex: -1, role: 'region', 'aria-label': 'Рядом со списком' }
}
