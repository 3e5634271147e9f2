import { NavigationContext } from 'expo-router/react-navigation'
import { type RefObject, use, useEffect, useRef } from 'react'

import { useOnReturn } from '../../async/focus'
import { useLatest } from '../../async/useLatest'
import { focusPlace, KEYBOARD_PLACE } from './focus.web'

/** A control and all that lies around it, from the inside out: what is left of it when the control has gone. */
type Place = HTMLElement[]

function placeOf(control: HTMLElement): Place {
  const around = control.parentElement
  return around ? [control, ...placeOf(around)] : [control]
}

/** Where the focus last was on the screen itself, if that matches; what lies over the page doesn't count. */
function useLastFocused(selector: string): RefObject<Place> {
  const screen = use(NavigationContext)
  const last = useRef<Place>([])
  useEffect(() => {
    const remember = ({ target }: FocusEvent) => {
      const isOnPage = target instanceof HTMLElement && !target.closest('[aria-modal], dialog')
      if (!isOnPage || !(screen?.isFocused() ?? true)) return
      last.current = target.matches(selector) ? placeOf(target) : []
    }
    document.addEventListener('focusin', remember)
    return () => document.removeEventListener('focusin', remember)
  }, [screen, selector])
  return last
}

/** Unless something else has the focus; a dialog that closes holds it until it has gone. */
function giveFocus(place: Place): void {
  if (!document.activeElement?.matches('body, dialog:not([open]) *')) return
  focusPlace(place.find(element => element.isConnected))
}

/**
 * What to call when a modal has gone: gives the focus back to the page. The modal tries that too, but remembers the wrong
 * element when a field in it takes the focus at once, or when it opens from another modal.
 */
export function useFocusReturn(): (() => void) | undefined {
  const last = useLastFocused('*')
  return () => giveFocus(last.current)
}

/** Lets the keyboard go on from its place when the user comes back to the screen, or has answered a question over it. */
export function useKeyboardPlace(): void {
  const place = useLastFocused(KEYBOARD_PLACE)
  const goOn = useLatest(() => giveFocus(place.current))
  useOnReturn(goOn)
  useEffect(() => {
    document.addEventListener('close', goOn, { capture: true })
    return () => document.removeEventListener('close', goOn, { capture: true })
  }, [goOn])
}
