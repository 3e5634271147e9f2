/** Whether a component's screen is the one that the user looks at. What stands outside all screens always is. */
import { NavigationContext } from 'expo-router/react-navigation'
import { createContext, use, useEffect, useRef, useState } from 'react'

import { useBrowserBack } from '../device/window/pageHistory'
import { useLatest } from './useLatest'

/** Around a part of a screen that is kept for later: whether it is out of sight. What has been opened over it stays. */
export const PutAside = createContext(false)

/**
 * Runs `start` whenever the screen gains focus while `enabled`, and the function that it returns when either ends.
 * Unlike the router's `useFocusEffect` it needs no navigator, and no function that stays the same; `subject` tells
 * when to begin anew.
 */
export function useWhileFocused(start: () => (() => void) | void, enabled = true, subject?: string): void {
  const screen = use(NavigationContext)
  const isOn = !use(PutAside) && enabled
  const startLatest = useLatest(start)

  useEffect(() => {
    if (!isOn) return
    let running: { stop: (() => void) | void } | undefined
    const enter = () => {
      running ??= { stop: startLatest() }
    }
    const leave = () => {
      running?.stop?.()
      running = undefined
    }
    if (screen?.isFocused() ?? true) enter()
    const stops = [screen?.addListener('focus', enter), screen?.addListener('blur', leave), leave]
    return () => stops.forEach(stop => stop?.())
  }, [screen, isOn, subject, startLatest])
}

/** Gives the function that acts once its screen is in front: at once, or as soon as the user is back at it. */
export function useOnceFocused(): (act: () => void) => void {
  const [next, setNext] = useState<{ act: () => void }>()
  useWhileFocused(() => {
    next?.act()
    setNext(undefined)
  }, next !== undefined)
  return act => setNext({ act })
}

/** Calls back each time the screen gains focus, except when it opens with it. */
export function useOnReturn(listener: () => unknown): void {
  const hasOpened = useRef(false)
  const tell = useLatest(listener)
  useWhileFocused(() => {
    if (hasOpened.current) tell()
  })
  useEffect(() => void (hasOpened.current = true), [])
}

/** For what lies over a screen: closes it when another screen comes in front, and in place of the browser's Back. */
export function useOnLeave(close: () => unknown, isOpen = true): void {
  const screen = use(NavigationContext)
  const leave = useLatest(close)
  useEffect(() => (isOpen ? screen?.addListener('blur', () => void leave()) : undefined), [screen, isOpen, leave])
  useBrowserBack(close, isOpen)
}
