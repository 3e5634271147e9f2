import { useEffect, useEffectEvent, useRef } from 'react'

import { readClipboard, watchClipboard } from '@/lib/device/sharing/clipboard'

import { findCode } from './rules'

const copiedCode = (): Promise<string | undefined> => readClipboard().then(findCode, () => undefined)

/** Hands over each new code that is copied while it is enabled, as a rule from the letter that brought it. */
export function useOtpAutofill(enabled: boolean, onCode: (code: string) => void): void {
  const lastSeen = useRef<string>(undefined)
  const handOver = useEffectEvent(onCode)

  useEffect(() => {
    if (!enabled) return
    let watching = true
    // A code that was copied before the wait began is an old one.
    const firstLook = copiedCode().then(code => {
      if (watching && code) lastSeen.current = code
    })
    const look = async () => {
      await firstLook
      const code = await copiedCode()
      if (!watching || !code || code === lastSeen.current) return
      lastSeen.current = code
      handOver(code)
    }
    const stopWatching = watchClipboard(() => void look())
    return () => {
      watching = false
      stopWatching()
    }
  }, [enabled])
}
