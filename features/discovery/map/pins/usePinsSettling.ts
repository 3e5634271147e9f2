import { useEffect, useState } from 'react'

/** Long enough for a slow phone to have drawn every pin. */
const SETTLING_MS = 900

/**
 * Android draws each pin into an image, which is too costly to do all the time. This is true for a moment after any
 * of the things has changed that decide how the pins look.
 */
export function usePinsSettling(...causes: unknown[]): boolean {
  const [known, setKnown] = useState(causes)
  const [settled, setSettled] = useState<unknown[]>()
  if (causes.some((cause, index) => !Object.is(cause, known[index]))) setKnown(causes)

  useEffect(() => {
    const timer = setTimeout(() => setSettled(known), SETTLING_MS)
    return () => clearTimeout(timer)
  }, [known])
  return settled !== known
}
