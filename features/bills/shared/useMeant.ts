/**
 * What people mean by a press that declares money: the sum that they saw before they left for their bank, though the
 * screen may have loaded another one since.
 */
import { useEffect, useRef } from 'react'

import { useAppActive } from '@/lib/async/useAppActive'
import { useLatest } from '@/lib/async/useLatest'
import { onWrite } from '@/lib/client/changes'

/** Too short for a transfer: the phone has asked for a permission, or people have looked at a message. */
const GLANCE_MS = 10_000

/** The news of what others do go by another path. */
const OWN_CHANGE = /^\/(activities\/[^/]+\/)?bills(\/|$)/

export function useMeant<T>(shown: T): { meant: () => T; forget: () => void } {
  const left = useRef<T>(undefined)
  const isActive = useAppActive()
  const read = useLatest(() => shown)

  useEffect(() => {
    if (isActive) return
    const before = left.current
    const leftAt = Date.now()
    left.current = read()
    return () => {
      if (before && Date.now() - leftAt < GLANCE_MS) left.current = before
    }
  }, [isActive, read])

  const forget = () => {
    left.current = undefined
  }
  // Whoever has paid a part of it here, or entered an expense, knows of another sum.
  useEffect(() => onWrite(({ path }) => void (OWN_CHANGE.test(path) && (left.current = undefined))), [])

  return { meant: () => left.current ?? shown, forget }
}
