/** Keeps the system's bar readable over what a screen paints under it, and visible after the system forgot it. */
import { createContext, use } from 'react'

import { useWhileFocused } from '@/lib/async/focus'
import { type SystemBar, systemBar } from '@/lib/device/window/statusBar'

import { type Theme, useTheme } from '../theme'

type Scheme = Theme['scheme']

/** What lies under the bar: "ink" is painted in the theme's ink colour, everything else follows the scheme. */
type BarTone = 'ink' | 'tiles'

export const barStyleFor = (scheme: Scheme, tone: BarTone): 'light-content' | 'dark-content' =>
  (scheme === 'dark') === (tone === 'ink') ? 'dark-content' : 'light-content'

/** Whether a strip of ink above the screens lies under the bar, whatever they paint themselves. */
export const BarUnderInk = createContext(false)

/** Gives the bar the style that fits the tone while the screen has the focus. */
export function useScreenStatusBar(screenTone: BarTone): void {
  const { scheme } = useTheme()
  const barStyle = barStyleFor(scheme, use(BarUnderInk) ? 'ink' : screenTone)
  const dressBar = () => {
    const entry = systemBar.pushStackEntry({ barStyle, animated: true })
    return () => systemBar.popStackEntry(entry)
  }
  useWhileFocused(dressBar, true, barStyle)
}

/** Some systems hide the bar or lose its style on their own; an empty entry makes them apply the stack again. */
export function reassertBar(bar: SystemBar): void {
  bar.setHidden(false)
  bar.popStackEntry(bar.pushStackEntry({}))
}

type Timer = ReturnType<typeof setTimeout>

/** Re-asserts the bar after each delay; gives the function that cancels what is still pending. */
export function scheduleReassert(
  bar: SystemBar,
  delaysMs: number[],
  start: (work: () => void, ms: number) => Timer = setTimeout,
  clear: (timer: Timer) => void = clearTimeout,
): () => void {
  const timers = delaysMs.map(ms => start(() => reassertBar(bar), ms))
  return () => timers.forEach(clear)
}

/** Map views take the scheme as their interface style. */
export const mapColorScheme = (scheme: Scheme): Scheme => scheme
