/** What the root layout sees to for as long as the app runs. Nothing here is worth a message when it fails. */
import { useEffect } from 'react'
import { AppState, Dimensions } from 'react-native'

import { parseAttribution, rememberAttribution } from '@/lib/account/attribution'
import { watchIncomingLinks } from '@/lib/device/links/incomingLinks'
import { lockUpright, styleNavigationBar, turnFreely } from '@/lib/device/window/screen'
import { systemBar } from '@/lib/device/window/statusBar'
import { trimMediaCache } from '@/lib/storage/mediaCache'
import { useLayout } from '@/ui/screen/layout'
import { reassertBar, scheduleReassert } from '@/ui/screen/statusBar'
import type { Theme } from '@/ui/theme'

const TABLET_FROM = 600
const TRIM_AFTER_MS = 10_000
/** Systems take a while to settle after a start or a resize, and lose the bar's style on the way. */
const SETTLING_MS = [0, 400, 1500]

/** Phones stay upright, tablets turn. */
export function useOrientation(): void {
  const { width, height } = useLayout()
  const isTablet = Math.min(width, height) >= TABLET_FROM
  useEffect(() => {
    const turn = isTablet ? turnFreely : lockUpright
    turn().catch(() => {})
  }, [isTablet])
}

/** Waits until the start is over. */
export function useCacheTrim(): void {
  useEffect(() => {
    let isLeft = false
    let timer: ReturnType<typeof setTimeout> | undefined
    const startTimer = () => {
      if (!isLeft) timer = setTimeout(trimMediaCache, TRIM_AFTER_MS)
    }
    // Safari can't tell when a page is at rest.
    const whenAtRest = globalThis.requestIdleCallback ?? setTimeout
    whenAtRest(startTimer)
    return () => {
      isLeft = true
      clearTimeout(timer)
    }
  }, [])
}

/** Remembers who brought a newcomer, from the link that opened the app and from later ones. */
export function useAttribution(): void {
  useEffect(
    () =>
      watchIncomingLinks(link => {
        const attribution = parseAttribution(link)
        if (attribution) void rememberAttribution(attribution)
      }),
    [],
  )
}

export function useNavigationBar(scheme: Theme['scheme']): void {
  useEffect(() => {
    const buttons = scheme === 'dark' ? 'light' : 'dark'
    try {
      styleNavigationBar(buttons)
    } catch {}
  }, [scheme])
}

export function useStatusBarUpkeep(): void {
  useEffect(() => {
    let cancel = scheduleReassert(systemBar, SETTLING_MS)
    const startOver = (delaysMs: number[]) => {
      cancel()
      cancel = scheduleReassert(systemBar, delaysMs)
    }
    const appState = AppState.addEventListener('change', state => {
      if (state !== 'active') return
      reassertBar(systemBar)
      startOver([400])
    })
    const window = Dimensions.addEventListener('change', () => startOver(SETTLING_MS))
    return () => {
      cancel()
      appState.remove()
      window.remove()
    }
  }, [])
}
