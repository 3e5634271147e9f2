import { useNavigation } from 'expo-router'
import type { NavigationProp, ParamListBase } from 'expo-router/react-navigation'
import { useEffect } from 'react'

import { useLatest } from '../../async/useLatest'
import { withinTime } from '../../async/waiting'

interface HistoryEntry {
  url: string | null
  /** Going there loads no page. */
  sameDocument: boolean
}

interface NavigateEvent extends Event {
  navigationType: 'push' | 'replace' | 'reload' | 'traverse'
  userInitiated: boolean
  destination: HistoryEntry & { index: number }
}

/** What we use of the Navigation API, which TypeScript does not know yet. Older browsers don't have it. */
interface BrowserNavigation extends EventTarget {
  entries: () => HistoryEntry[]
  currentEntry: { index: number }
}

const { navigation }: { navigation?: BrowserNavigation } = window as object

/** The longest wait for a step back: where there is no page to go to, the browser says nothing. */
const GOING_BACK_MS = 2000

/** How many pages of the current one's folder lie right beneath it. */
function countPagesBelow(): number {
  const folder = new URL('.', location.href).href
  const below = navigation?.entries().slice(0, navigation.currentEntry.index) ?? []
  return below.length - 1 - below.findLastIndex(({ url, sameDocument }) => !sameDocument || !url?.startsWith(folder))
}

let onArrival: ((event: Event) => void) | undefined

// A window calls its listeners in the order in which they came: this one hears of a page before the router does.
window.addEventListener('popstate', event => onArrival?.(event))

/** Waits for the page that `go` leads back to. While `unseen`, the router is not told of it, and opens nothing there. */
async function goBack(go: () => void, unseen = false): Promise<void> {
  const arrival = new Promise<void>(resolve => {
    onArrival = event => {
      if (unseen) event.stopImmediatePropagation()
      resolve()
    }
  })
  go()
  await withinTime(arrival, GOING_BACK_MS, undefined)
  onArrival = undefined
}

/**
 * Takes the screens below the current one out of the browser's history. It would keep their pages when a whole
 * navigator is replaced, and its back button would lead into them.
 */
export function useForgetScreensBelow(): () => Promise<void> {
  const navigator = useNavigation<NavigationProp<ParamListBase>>()
  return async () => {
    const state = navigator.getState()
    const below = state.routes.length - 1
    // Those from before a reload, which the router has forgotten.
    const older = countPagesBelow() - below
    if (below > 0) await goBack(() => navigator.reset({ ...state, index: 0, routes: state.routes.slice(-1) }))
    if (older > 0) await goBack(() => history.go(-older), true)
  }
}

/** To the app's page before the current one, if the router has forgotten it by a reload. */
export function goBackBeforeReload(): boolean {
  const before = navigation?.entries()[navigation.currentEntry.index - 1]
  if (!before?.sameDocument) return false
  history.back()
  return true
}

/** What takes the browser's Back: what lies over a screen before what the screen holds, and of each the latest. */
const takers: Record<'screen' | 'above', (() => void)[]> = { screen: [], above: [] }

/** Where a page that a Back has left against our will has its place, and what takes that Back once we are there again. */
let returning: { to: number; take: () => void } | undefined

navigation?.addEventListener('navigate', event => {
  const { navigationType, userInitiated, destination, cancelable } = event as NavigateEvent
  const take = takers.above.at(-1) ?? takers.screen.at(-1)
  const { index } = navigation.currentEntry
  const isBack = navigationType === 'traverse' && destination.index < index
  // The router's own steps back must get through.
  if (!take || !isBack || !userInitiated) return
  if (cancelable) {
    event.preventDefault()
    // Not within the event: there the browser counts a step back from the page that it was about to open.
    setTimeout(take)
  } else if (destination.sameDocument) returning ??= { to: index, take }
})

// A page may stop Back only once per touch: after that it has to come back from there, unseen by the router.
window.addEventListener('popstate', event => {
  if (!navigation || !returning) return
  event.stopImmediatePropagation()
  // Whoever presses Back quickly is led further away meanwhile.
  const steps = returning.to - navigation.currentEntry.index
  if (steps !== 0) return history.go(steps)
  returning.take()
  returning = undefined
})

/** Until the answered function is called, the browser's Back calls `take` in place of leaving the page, as far as it can. */
export function takeBrowserBack(take: () => void, place: keyof typeof takers = 'screen'): () => void {
  takers[place].push(take)
  return () => void takers[place].splice(takers[place].indexOf(take), 1)
}

/** For what lies over a screen. */
export function useBrowserBack(onBack: () => unknown, enabled: boolean): void {
  const take = useLatest(() => void onBack())
  useEffect(() => (enabled ? takeBrowserBack(take, 'above') : undefined), [enabled, take])
}

let mayAsk = true

/** Lets the browser ask before a reload, or a step to another site, drops what was typed. */
export function useQuestionOnUnload(enabled: boolean): void {
  useEffect(() => {
    // Reading `enabled` makes it each form's own: the compiler shares one that reads nothing, and the first form to close
    // would take it from all.
    const ask = (event: Event) => enabled && mayAsk && event.preventDefault()
    window.addEventListener('beforeunload', ask)
    return () => window.removeEventListener('beforeunload', ask)
  }, [enabled])
}

/** For a call, a letter or an SMS: the browser would ask about them, too, although the page stays. */
export function openOtherProgram(url: string): void {
  mayAsk = false
  location.assign(url)
  mayAsk = true
}

export function reloadPage(): void {
  mayAsk = false
  location.reload()
}

// The router reads the address for its first render and listens only after it. It would miss a Back in between, and
// write the former address over the page that the user went to. The app's entry imports this module.
window.addEventListener('popstate', reloadPage)

/** The router has begun to listen. */
export const leaveHistoryToRouter = (): void => window.removeEventListener('popstate', reloadPage)
