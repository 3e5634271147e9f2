/**
 * What people mean by a press that declares money: the sum that they saw before they left for their bank, though the
 * screen may have loaded another one since.
 */
import { useEffect, useRef, useState } from 'react'

import { useAppActive } from '@/lib/async/useAppActive'
import { useLatest } from '@/lib/async/useLatest'
import { hasWritten } from '@/lib/client/changes'

/** Too short for a transfer: the phone has asked for a permission, or people have looked at a message. */
const GLANCE_MS = 10_000

/** `askedAt` is the moment at which the load of what is shown began. */
export function useMeant<T>(shown: T, askedAt = 0) {
  const left = useRef<{ shown: T; askedAt: number }>(undefined)
  const [refusals, setRefusals] = useState(0)
  const isActive = useAppActive()
  const read = useLatest(() => (shown ? { shown, askedAt } : undefined))

  useEffect(() => {
    if (isActive) return
    const seen = read()
    const leftAt = Date.now()
    return () => {
      if (!left.current || Date.now() - leftAt >= GLANCE_MS) left.current = seen
    }
  }, [isActive, read])

  return {
    meant(): T {
      const seen = left.current
      // Whoever has paid a part of it here since, or entered an expense, knows of another sum.
      return seen && !hasWritten('bills', seen.askedAt) ? seen.shown : shown
    },
    /** After a press that has only named the new sum. */
    forget(): void {
      left.current = undefined
      setRefusals(count => count + 1)
    },
    /** For the button's key: the second half of a double tap must not be the next press. */
    refusals,
  }
}
