/** What the root layout sees to for as long as the app runs. Nothing here is worth a message when it fails. */
import { useEffect } from 'react'
import { Dimensions } from 'react-native'

import { parseAttribution, rememberAttribution } from '@/lib/account/attribution'
import { useEachMinute } from '@/lib/async/useNow'
import { onForeground, useRefetchOnResume } from '@/lib/client/network'
import { watchIncomingLinks } from '@/lib/device/links/incomingLinks'
import { lockUpright, styleNavigationBar, turnFreely } from '@/lib/device/window/screen'
import { systemBar } from '@/lib/device/window/statusBar'
import { DAY_MS } from '@/lib/durations'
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

/**
 * Hermes keeps the zone's offsets of up to 32 stretches of time, and nothing tells it that the phone has come into another
 * zone (https://github.com/facebook/hermes/issues/1751). Each of these moments takes the place of one, and the present is
 * worked out anew. They lie ahead: of long ago, two zones may have the same offset.
 */
function renewZone(): void {
  for (let step = 0; step < 40; step++) new Date(Date.UTC(2030, 0, 1) + step * 40 * DAY_MS).getHours()
}

/** Lets the hours on all screens follow the phone into another time zone. */
export function useTimeZone(): void {
  useEachMinute(renewZone)
  useRefetchOnResume(renewZone)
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
    const stopWatching = onForeground(() => {
      reassertBar(systemBar)
      startOver([400])
    })
    const window = Dimensions.addEventListener('change', () => startOver(SETTLING_MS))
    return () => {
      cancel()
      stopWatching()
      window.remove()
    }
  }, [])
}
